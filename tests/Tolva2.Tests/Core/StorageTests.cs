namespace Tolva2.Tests.Core;

public class StorageTests : GameTest
{
    [Fact]
    public void What_one_frame_wrote_is_on_disk_at_its_end()
    {
        List<string> saved = [];
        TolvaStorage.OnKeySaved += saved.Add;
        TolvaStorage.SetInt("coins", 5);
        TolvaStorage.SetInt("coins", 6);
        TolvaStorage.OnKeySaved -= saved.Add;
        Run();
        LoseWhatIsNotOnDisk();

        Assert.Equal(6, TolvaStorage.GetInt("coins"));
        Assert.Equal(["coins", "coins"], saved);
    }

    [Fact]
    public void Deleting_waits_for_the_next_request_to_save()
    {
        TolvaStorage.SetInt("coins", 5);
        Run();
        TolvaStorage.DeleteKey("coins");
        Run();
        LoseWhatIsNotOnDisk();
        Assert.True(TolvaStorage.HasKey("coins"));

        TolvaStorage.DeleteKey("coins");
        TolvaStorage.Save();
        Run();
        LoseWhatIsNotOnDisk();
        Assert.False(TolvaStorage.HasKey("coins"));
    }

    [Fact]
    public void The_storage_deletes_everything_that_it_wrote_also_in_earlier_runs()
    {
        TolvaStorage.SetString("name", "Ada");
        Preferences.Set("volume", 3);
        Relaunch();
        TolvaStorage.SetFloat("share", 0.5f);

        TolvaStorage.DeleteStorage();

        Assert.Equal(["volume"], Preferences.Keys);
    }

    [Fact]
    public void A_key_with_a_comma_is_refused()
    {
        Assert.Throws<ArgumentException>(() => TolvaStorage.SetInt("a,b", 1));
        Assert.Empty(Preferences.Keys);
    }

    [Fact]
    public void A_model_keeps_each_kind_of_value()
    {
        var born = new DateTime(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
        Assert.Equal((true, -7L, DateTime.MinValue), (Diary.Open, Diary.Steps, Diary.Born));

        (Diary.Open, Diary.Steps, Diary.Born) = (false, long.MinValue, born);

        Assert.Equal((false, long.MinValue, born), (Diary.Open, Diary.Steps, Diary.Born));
        Assert.Equal(DateTimeKind.Utc, Diary.Born.Kind);
        TolvaStorage.SetInt("Zandor_Diary_Open", 2);
        Assert.False(Diary.Open);
    }

    [Theory]
    [InlineData("yesterday")]
    [InlineData("9223372036854775807")] // a number, but no date
    public void A_damaged_value_is_told_once_and_forgotten(string stored)
    {
        TolvaStorage.SetString("Zandor_Diary_Born", stored);

        Assert.Equal((DateTime.MinValue, DateTime.MinValue), (Diary.Born, Diary.Born));
        ExpectError("Zandor_Diary_Born");
    }

    void LoseWhatIsNotOnDisk()
    {
        Preferences.Close();
        Preferences.Open(Folder);
    }

    sealed class Diary : AbstractDataModel<Diary>
    {
        protected override string KeyPrefix => "Diary";

        public static bool Open
        {
            get => GetBool("Open", true);
            set => SetBool("Open", value);
        }

        public static long Steps
        {
            get => GetLong("Steps", -7);
            set => SetLong("Steps", value);
        }

        public static DateTime Born
        {
            get => GetDateTime("Born");
            set => SetDateTime("Born", value);
        }
    }
}
