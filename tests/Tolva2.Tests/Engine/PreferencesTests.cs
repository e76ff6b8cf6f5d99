namespace Tolva2.Tests.Engine;

public class PreferencesTests : EngineTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("tolva-preferences").FullName;

    string Current => Path.Combine(_folder, "preferences");

    [Fact]
    public void Values_come_back_with_their_kind()
    {
        Preferences.Open(_folder);
        Preferences.Set("whole", int.MinValue);
        Preferences.Set("part", 1f);
        Preferences.Set("text", "2026-05-04T12:00:00Z ß „\n");
        Assert.True(Preferences.SaveNow());

        Preferences.Open(_folder);
        Assert.Equal(int.MinValue, Preferences.GetInt("whole"));
        Assert.Equal(1f, Preferences.GetFloat("part"));
        Assert.Equal("2026-05-04T12:00:00Z ß „\n", Preferences.GetText("text"));
        Assert.Equal(7, Preferences.GetInt("text", 7));
    }

    [Theory]
    [InlineData("cut off")]
    [InlineData("one letter changed")]
    [InlineData("empty")]
    public void A_damaged_file_falls_back_to_the_one_before_it(string damage)
    {
        Preferences.Open(_folder);
        Preferences.Set("coins", 100);
        Preferences.SaveNow();
        Preferences.Set("coins", 200);
        Preferences.SaveNow();
        var text = File.ReadAllText(Current);
        File.WriteAllText(
            Current,
            damage switch
            {
                "cut off" => text[..^3],
                "one letter changed" => text.Replace("200", "900"),
                _ => "",
            }
        );

        Preferences.Open(_folder);
        Assert.Equal(100, Preferences.GetInt("coins"));
        ExpectError("was damaged");
        Assert.True(File.Exists(Current + ".damaged"));
    }

    [Fact]
    public void A_crash_between_the_two_renames_loses_nothing()
    {
        Preferences.Open(_folder);
        Preferences.Set("coins", 100);
        Preferences.SaveNow();
        File.Move(Current, Path.Combine(_folder, "preferences.next"));

        Preferences.Open(_folder);
        Assert.Equal(100, Preferences.GetInt("coins"));
    }

    [Theory]
    [InlineData(300, 200)] // a scanner looks at it for a moment
    [InlineData(3000, 100)]
    public void A_file_that_cannot_be_read_is_never_replaced(int milliseconds, int coins)
    {
        Preferences.Open(_folder);
        Preferences.Set("coins", 100);
        Preferences.SaveNow();
        Preferences.Set("coins", 200);
        Preferences.SaveNow();
        var saved = File.ReadAllText(Current);

        using (var other = new FileStream(Current, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            using var leaves = new Timer(
                _ => other.Dispose(),
                null,
                milliseconds,
                Timeout.Infinite
            );
            Preferences.Open(_folder);
        }
        Assert.Equal(coins, Preferences.GetInt("coins"));
        if (coins == 200)
            return;
        ExpectError("cannot be read");
        Preferences.SaveNow();
        Preferences.SaveNow();
        Assert.Contains(saved, Directory.GetFiles(_folder).Select(File.ReadAllText));
    }

    [Fact]
    public void What_a_newer_version_wrote_stays()
    {
        var newer = new PreferencesFile(_folder);
        newer.Write(
            new()
            {
                ["far"] = 1L << 40,
                ["exact"] = 0.1234567890123,
                ["many"] = new[] { 1, 2 },
                ["none"] = null!,
            }
        );
        newer.WaitForDisk();
        Preferences.Open(_folder);
        Preferences.Set("none", 1);
        Preferences.SaveNow();

        Assert.Equal(7, Preferences.GetInt("far", 7));
        var text = File.ReadAllText(Current);
        Assert.All(["1099511627776", "0.1234567890123", "[1,2]"], value =>
            Assert.Contains(value, text)
        );
    }

    [Fact]
    public void Secrets_are_kept_apart_for_their_owner_alone()
    {
        Preferences.Open(_folder);
        Secrets.Set("token", "open sesame");
        Secrets.Set("other", "gone");
        Secrets.Delete("other");
        Preferences.Set("coins", 100);
        Preferences.SaveNow();

        Preferences.Open(_folder);

        Assert.Equal(("open sesame", ""), (Secrets.Get("token"), Secrets.Get("other")));
        var file = Assert.Single(Directory.GetFiles(_folder), path =>
            File.ReadAllText(path).Contains("sesame")
        );
        if (!OperatingSystem.IsWindows())
            Assert.Equal(
                UnixFileMode.UserRead | UnixFileMode.UserWrite,
                File.GetUnixFileMode(file)
            );
    }

    public override void Dispose()
    {
        Preferences.Close();
        Directory.Delete(_folder, recursive: true);
        base.Dispose();
    }
}
