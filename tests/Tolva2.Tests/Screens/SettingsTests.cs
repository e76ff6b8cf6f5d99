using Tolva2.Audio;
using Tolva2.Profiles;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class SettingsTests : FullGameTest
{
    static SettingsDataModel Model => SettingsDataModel.Instance;

    [Fact]
    public void Escape_opens_and_closes_the_settings_and_the_game_is_paused_meanwhile()
    {
        PressEscape();
        RunFrames(40);
        Assert.IsType<SettingsPopupViewV2>(Ui!.CurrentPopup);
        Assert.True(Clock.IsPaused);

        Tap("Languages");
        RunFrames(40);
        Assert.True(Clock.IsPaused);
        PressEscape();
        RunFrames(40);

        PressEscape();
        Assert.Null(Ui.CurrentPopup);
        Assert.False(Clock.IsPaused);
    }

    [Fact]
    public void Opening_and_closing_the_settings_does_not_change_the_music_settings()
    {
        ServiceController.Get<SettingsController>().SetMusicVolume(0.5f);
        ServiceController.Get<SettingsController>().SetMusic(false);

        PressEscape();
        RunFrames(40);
        PressEscape();

        Assert.Equal((0.5f, false), (Model.MusicVolume, Model.IsMusicActive));
    }

    [Fact]
    public void Each_switch_in_the_settings_keeps_its_new_state_and_changes_no_other_switch()
    {
        var switches = ReadSwitches();
        Assert.NotEmpty(switches);
        foreach (var name in switches.Keys)
        {
            PressEscape();
            RunFrames(40);
            Tap(name);
            PressEscape();
            RunFrames(40);

            switches[name] = !switches[name];
            Assert.Equal(switches, ReadSwitches());
        }
    }

    [Fact]
    public void The_settings_keep_a_changed_switch_and_a_player_name_of_up_to_14_characters()
    {
        PressEscape();
        RunFrames(40);

        Tap("SwitchMap");
        Tap("SwitchMap"); // the second press of a double click is ignored
        Tap("PlayerName");
        Input.FeedText("  ");
        RunFrames();
        Input.FeedText("Ada\nLovelace the first");
        RunFrames();
        PressEscape();
        RunFrames(40);

        Assert.True(Model.IsMinimapOnRight);
        Assert.Equal("  AdaLovelace ", ProfileController.GetPlayerName());
    }

    [Fact]
    public void The_default_player_name_is_translated_when_the_language_changes()
    {
        ProfileController.SetPlayerName("Ada");
        ProfileController.SetPlayerName("");
        PressEscape();
        RunFrames(40);
        Tap("PlayerName");
        PressEscape();
        RunFrames(40);

        LocalizationManager.SetLanguage(SupportedLanguage.German);
        var name = ProfileController.GetPlayerName();
        LocalizationManager.SetLanguage(SupportedLanguage.English);

        Assert.Equal("Du", name);
    }

    [Fact]
    public void The_player_can_use_an_image_file_as_profile_picture_and_remove_it_from_their_profile()
    {
        PictureGalleryPopupView.PicturesFolder = Path.Combine(TestFolder, "pictures");
        Directory.CreateDirectory(PictureGalleryPopupView.PicturesFolder);
        ProfilePictures
            .All[0]
            .SavePng(Path.Combine(PictureGalleryPopupView.PicturesFolder, "me.png"));
        File.WriteAllText(
            Path.Combine(PictureGalleryPopupView.PicturesFolder, "broken.png"),
            "no image"
        );
        // As in the running game. Otherwise, the game would continue on the thread that has read the picture.
        var previousContext = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);
        PressEscape();
        RunFrames(40);

        Tap("ProfilePicture");
        RunUntilElementExists("me.png");
        Assert.Null(UserInterface.Find("broken.png"));
        Tap("me.png");
        RunUntilElementExists("DeletePicture");
        Assert.True(ProfileController.HasUserProfilePicture());

        Tap("DeletePicture");
        Assert.False(ProfileController.HasUserProfilePicture());
        SynchronizationContext.SetSynchronizationContext(previousContext);
    }

    [Fact]
    public void Entering_a_secret_player_name_on_the_home_screen_unlocks_and_selects_a_skin()
    {
        PressEscape();
        RunFrames(40);

        ((SettingsPopupViewV2)Ui!.CurrentPopup!).OnPlayerNameSet("Lady Pickle");
        RunFrames(40);

        Assert.Equal("Lady Pickle", ProfileController.GetPlayerName());
        var skins = ServiceController.Get<SkinController>();
        Assert.Equal("PICKLE", skins.GetCurrentSkin().Id);
        Assert.Contains(
            skins.GetCurrentSkin(),
            skins.GetShopSkinsByCategory(SkinShopCategories.Special)
        );
        Assert.IsType<SkinUnlockedPopupView>(Ui.CurrentPopup);
    }

    [Fact]
    public void A_secret_player_name_entered_during_a_match_unlocks_its_skin_without_a_popup()
    {
        Tap("Play");
        RunFrames(90);
        PressEscape();
        RunFrames(40);

        ((SettingsPopupViewV2)Ui!.CurrentPopup!).OnPlayerNameSet("Lady Pickle");
        RunFrames(40);

        Assert.True(ServiceController.Get<SkinController>().IsSkinUnlocked("PICKLE"));
        Assert.IsType<SettingsPopupViewV2>(Ui.CurrentPopup);
        Assert.True(Clock.IsPaused);
    }

    [Theory]
    [InlineData("Lady-Pickle", "PICKLE")]
    [InlineData("PICKLE", "PICKLE")]
    [InlineData("Picklet", null)]
    public void Secret_player_names_are_recognised_regardless_of_capital_letters_and_dashes(
        string name,
        string? expectedSkinId
    ) => Assert.Equal(expectedSkinId, SecretPlayerNames.FindSecretSkinId(name));

    /// <summary>Waits for real time too, because another thread reads the files.</summary>
    void RunUntilElementExists(string elementName)
    {
        for (var i = 0; i < 2000 && UserInterface.Find(elementName) is null; i++)
        {
            RunFrames();
            Thread.Sleep(1);
        }
        RunFrames(40);
    }

    /// <summary>
    /// Opens the settings and returns which switches are on. Leaves out the full-screen switch, because there is no window.
    /// </summary>
    Dictionary<string, bool> ReadSwitches()
    {
        PressEscape();
        RunFrames(40);
        var found = Scenes
            .FindComponents<ToggleSwitch>()
            .Where(found => found is { IsActiveAndEnabled: true, Name: not "SwitchFullScreen" })
            .ToDictionary(found => found.Name, found => found.IsOn);
        PressEscape();
        RunFrames(40);
        return found;
    }
}
