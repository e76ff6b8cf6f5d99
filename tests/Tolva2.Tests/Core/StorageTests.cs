namespace Tolva2.Tests.Core;

public class StorageTests : GameTest
{
    [Fact]
    public void Stored_values_are_written_to_the_disk_at_the_end_of_the_frame()
    {
        List<string> saved = [];
        TolvaStorage.OnKeySaved += saved.Add;
        TolvaStorage.SetInt("coins", 5);
        TolvaStorage.SetInt("coins", 6);
        TolvaStorage.OnKeySaved -= saved.Add;
        RunFrames();
        ReloadStorageFromDisk();

        Assert.Equal(6, TolvaStorage.GetInt("coins"));
        Assert.Equal(["coins", "coins"], saved);
    }

    [Fact]
    public void A_value_that_changes_when_the_window_loses_the_focus_survives_a_power_loss()
    {
        App.FocusChanged += hasFocus => TolvaStorage.SetInt("focus", hasFocus ? 1 : 2);

        App.SetFocus(false);
        GameLoop.RunBackgroundFrame(FrameSeconds);
        RestartAfterPowerLoss();

        Assert.Equal(2, TolvaStorage.GetInt("focus"));
    }

    [Fact]
    public void A_deleted_value_stays_on_the_disk_until_the_next_save()
    {
        TolvaStorage.SetInt("coins", 5);
        RunFrames();
        TolvaStorage.DeleteKey("coins");
        RunFrames();
        ReloadStorageFromDisk();
        Assert.True(TolvaStorage.HasKey("coins"));

        TolvaStorage.DeleteKey("coins");
        TolvaStorage.Save();
        RunFrames();
        ReloadStorageFromDisk();
        Assert.False(TolvaStorage.HasKey("coins"));
    }

    [Fact]
    public void Deleting_the_storage_removes_its_values_from_earlier_runs_but_no_other_preferences()
    {
        TolvaStorage.SetString("name", "Ada");
        Preferences.Set("volume", 3);
        RestartProgram();
        TolvaStorage.SetFloat("share", 0.5f);

        TolvaStorage.DeleteStorage();

        Assert.Equal(["volume"], Preferences.Keys);
    }

    [Fact]
    public void Storing_a_value_under_a_name_with_a_comma_throws_an_exception()
    {
        Assert.Throws<ArgumentException>(() => TolvaStorage.SetInt("a,b", 1));
        Assert.Empty(Preferences.Keys);
    }

    [Fact]
    public void A_data_model_returns_the_bool_and_long_and_date_that_were_stored_in_it()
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
    [InlineData("9223372036854775807")] // a valid number, but too large for a date
    public void A_damaged_date_in_the_storage_is_logged_once_and_deleted(string stored)
    {
        TolvaStorage.SetString("Zandor_Diary_Born", stored);

        Assert.Equal((DateTime.MinValue, DateTime.MinValue), (Diary.Born, Diary.Born));
        ExpectError("Zandor_Diary_Born");
    }

    void ReloadStorageFromDisk()
    {
        Preferences.Close();
        Preferences.Open(TestFolder);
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
