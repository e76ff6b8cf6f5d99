namespace Tolva2.Tests.Engine;

public class PreferencesTests : EngineTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("tolva-preferences").FullName;

    string SaveFilePath => Path.Combine(_folder, "preferences");

    [Fact]
    public void Saved_numbers_and_texts_keep_their_values_and_types()
    {
        Preferences.Open(_folder);
        Preferences.Set("whole", int.MinValue);
        Preferences.Set("part", 1f);
        Preferences.Set("text", "2026-05-04T12:00:00Z ß „\n");
        Assert.True(Preferences.SaveAndWait());

        Preferences.Open(_folder);
        Assert.Equal(int.MinValue, Preferences.GetInt("whole"));
        Assert.Equal(1f, Preferences.GetFloat("part"));
        Assert.Equal("2026-05-04T12:00:00Z ß „\n", Preferences.GetString("text"));
        Assert.Equal(7, Preferences.GetInt("text", 7));
    }

    [Theory]
    [InlineData("300", "", "200", 300)] // crash after the old file was renamed, but before the new one was
    [InlineData("30", "200", "100", 200)] // crash while the new file was being written
    [InlineData("0", "200", "100", 200)]
    public void A_crash_while_saving_loses_at_most_the_newest_save(
        string next,
        string current,
        string previous,
        int coins
    )
    {
        WriteSaveFile("preferences.next", next);
        WriteSaveFile("preferences", current);
        WriteSaveFile("preferences.previous", previous);

        Preferences.Open(_folder);
        Assert.Equal(coins, Preferences.GetInt("coins"));
        Preferences.Set("coins", 400);
        Preferences.SaveAndWait();

        Assert.Contains("400", File.ReadAllText(SaveFilePath));
        Assert.Contains($"{coins}", File.ReadAllText(SaveFilePath + ".previous"));
    }

    [Theory]
    [InlineData("20", "100", 100)]
    [InlineData("0", "100", 100)]
    [InlineData("20", "10", 0)]
    public void A_damaged_save_is_moved_aside_and_the_previous_save_is_loaded(
        string current,
        string previous,
        int coins
    )
    {
        WriteSaveFile("preferences", current);
        WriteSaveFile("preferences.previous", previous);

        Preferences.Open(_folder);
        Assert.Equal(coins, Preferences.GetInt("coins"));
        Preferences.SaveAndWait();

        ExpectError("damaged");
        Assert.True(File.Exists(Path.Combine(Preferences.QuarantineFolder!, "preferences")));
    }

    [Theory]
    [InlineData(300, 200)] // a virus scanner locks the file for a moment, and the game waits for it
    [InlineData(3000, 100)]
    public void A_locked_save_file_is_never_overwritten_even_if_the_game_loads_the_previous_one(
        int lockMilliseconds,
        int coins
    )
    {
        WriteSaveFile("preferences", "200");
        WriteSaveFile("preferences.previous", "100");

        using (
            var other = new FileStream(SaveFilePath, FileMode.Open, FileAccess.Read, FileShare.None)
        )
        {
            using var leaves = new Timer(
                _ => other.Dispose(),
                null,
                lockMilliseconds,
                Timeout.Infinite
            );
            Preferences.Open(_folder);
        }
        Assert.Equal(coins, Preferences.GetInt("coins"));
        if (coins == 200)
            return;
        Preferences.SaveAndWait();
        ExpectError("is kept in");
        Preferences.Open(Preferences.QuarantineFolder!);
        Assert.Equal(200, Preferences.GetInt("coins"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // as if the folder was not accessible when the game started
    public void A_save_file_that_appears_after_the_game_start_is_moved_aside_and_not_overwritten(
        bool hasSaved
    )
    {
        Preferences.Open(_folder);
        if (hasSaved)
            Preferences.SaveAndWait();
        WriteSaveFile("preferences", "200");
        WriteSaveFile("preferences.previous", "100");

        for (var coins = 1; coins < 4; coins++)
        {
            Preferences.Set("coins", coins);
            Assert.True(Preferences.SaveAndWait());
        }

        ExpectError("is kept in");
        Assert.Contains("3", File.ReadAllText(SaveFilePath));
        var kept = Preferences.QuarantineFolder!;
        Assert.Contains("100", File.ReadAllText(Path.Combine(kept, "preferences.previous")));
        Preferences.Open(_folder);
        Assert.Equal(kept, Preferences.QuarantineFolder);
        Preferences.AcknowledgeQuarantine();
        Preferences.SaveAndWait();
        Preferences.Open(_folder);
        Assert.Null(Preferences.QuarantineFolder);
        Preferences.Open(kept);
        Assert.Equal(200, Preferences.GetInt("coins"));
    }

    [Theory]
    [InlineData(100, 200)] // the interrupted save is newer than the current file
    [InlineData(400, 400)] // the current file is newer, because another computer has saved it since
    public void A_save_interrupted_before_its_file_was_renamed_is_loaded_unless_a_newer_one_exists(
        int current,
        int coins
    )
    {
        Preferences.Open(_folder);
        var saved = new Dictionary<int, byte[]>();
        foreach (var number in new[] { 100, 200, 300, 400 })
        {
            Preferences.Set("coins", number);
            Preferences.SaveAndWait();
            saved[number] = File.ReadAllBytes(SaveFilePath);
        }
        File.WriteAllBytes(SaveFilePath + ".next", saved[200]);
        File.WriteAllBytes(SaveFilePath, saved[current]);

        Preferences.Open(_folder);
        Assert.Equal(coins, Preferences.GetInt("coins"));
        Preferences.SaveAndWait();
        if (coins == 200)
            return;
        ExpectError("is kept in");
        // Simulates a player who copies the quarantined files back.
        foreach (var path in Directory.GetFiles(Preferences.QuarantineFolder!))
            File.Copy(path, Path.Combine(_folder, Path.GetFileName(path)), overwrite: true);
        Preferences.Open(_folder);
        Assert.Equal(200, Preferences.GetInt("coins"));
    }

    [Theory]
    [InlineData(-1, 300)]
    [InlineData(1, 200)]
    public void The_newer_of_two_save_files_from_an_old_game_version_is_loaded(
        int minutesNewer,
        int coins
    )
    {
        WriteSaveFile("preferences.next", "300");
        WriteSaveFile("preferences", "200");
        File.SetLastWriteTimeUtc(SaveFilePath, DateTime.UtcNow.AddMinutes(minutesNewer));

        Preferences.Open(_folder);

        Assert.Equal(coins, Preferences.GetInt("coins"));
    }

    [Fact]
    public void A_save_found_on_a_reconnected_disk_is_not_moved_aside_if_this_game_wrote_it()
    {
        Preferences.Open(_folder);
        Preferences.SaveAndWait();
        var pulledOut = File.ReadAllBytes(SaveFilePath);
        Preferences.Set("coins", 100);
        Preferences.SaveAndWait();
        File.WriteAllBytes(SaveFilePath, pulledOut);

        Preferences.SaveAndWait();

        Assert.Null(Preferences.QuarantineFolder);
    }

    [Fact]
    public void Values_saved_by_a_newer_game_version_are_preserved_by_an_older_one()
    {
        var newer = new PreferencesFile(_folder);
        newer.QueueWrite(
            new()
            {
                ["far"] = 1L << 40,
                ["exact"] = 0.1234567890123,
                ["many"] = new[] { 1, 2 },
                ["none"] = null!,
            }
        );
        newer.WaitForPendingWrites();
        Preferences.Open(_folder);
        Preferences.Set("none", 1);
        Preferences.SaveAndWait();

        Assert.Equal(7, Preferences.GetInt("far", 7));
        var text = File.ReadAllText(SaveFilePath);
        Assert.All(["1099511627776", "0.1234567890123", "[1,2]"], value =>
            Assert.Contains(value, text)
        );
    }

    [Fact]
    public void Secrets_are_stored_in_a_separate_file_that_only_its_owner_can_read()
    {
        Preferences.Open(_folder);
        Secrets.Set("token", "open sesame");
        Secrets.Set("other", "gone");
        Secrets.Delete("other");
        Preferences.Set("coins", 100);
        Preferences.SaveAndWait();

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

    /// <summary>
    /// Writes a save file with the given number of coins. "" writes no file, "0" an empty file, and a number with two digits a
    /// file without its end.
    /// </summary>
    void WriteSaveFile(string fileName, string coins)
    {
        if (coins == "")
            return;
        var file = ChecksummedValues.Serialize(new() { ["coins"] = int.Parse(coins) });
        File.WriteAllBytes(
            Path.Combine(_folder, fileName),
            coins is "0" ? []
                : coins.Length < 3 ? file[..^3]
                : file
        );
    }

    public override void Dispose()
    {
        Preferences.Close();
        Directory.Delete(_folder, recursive: true);
        base.Dispose();
    }
}
