using Tolva2.Audio;
using Tolva2.Profiles;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class SettingsTests : MenuTest
{
    static SettingsDataModel Model => SettingsDataModel.Instance;

    [Fact]
    public void Escape_opens_the_settings_holds_the_time_and_closes_them()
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
    public void Looking_at_the_settings_changes_none()
    {
        ServiceController.Get<SettingsController>().SetMusicVolume(0.5f);
        ServiceController.Get<SettingsController>().SetMusic(false);

        PressEscape();
        RunFrames(40);
        PressEscape();

        Assert.Equal((0.5f, false), (Model.MusicVolume, Model.IsMusicActive));
    }

    [Fact]
    public void Each_switch_moves_no_other_and_is_found_as_it_was_left()
    {
        var switches = LookAtSwitches();
        Assert.NotEmpty(switches);
        foreach (var name in switches.Keys)
        {
            PressEscape();
            RunFrames(40);
            Tap(name);
            PressEscape();
            RunFrames(40);

            switches[name] = !switches[name];
            Assert.Equal(switches, LookAtSwitches());
        }
    }

    [Fact]
    public void Switches_and_names_are_kept()
    {
        PressEscape();
        RunFrames(40);

        Tap("SwitchMap");
        Tap("SwitchMap"); // a double press does not switch back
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
    public void A_name_that_nobody_gave_follows_the_language()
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
    public void A_picture_from_the_players_folder_becomes_his_own_until_he_deletes_it()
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
        PressEscape();
        RunFrames(40);

        Tap("ProfilePicture");
        RunUntilThere("me.png");
        Assert.Null(UserInterface.Find("broken.png"));
        Tap("me.png");
        RunUntilThere("DeletePicture");
        Assert.True(ProfileController.HasUserProfilePicture());

        Tap("DeletePicture");
        Assert.False(ProfileController.HasUserProfilePicture());
    }

    [Fact]
    public void A_secret_name_brings_a_skin_that_is_worn_at_home()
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
    public void A_secret_name_in_a_match_leaves_the_match_alone()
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
    public void Secret_names(string name, string? skin) =>
        Assert.Equal(skin, SecretSkinNames.FindSkinId(name));

    /// <summary>Files are read beside the game.</summary>
    void RunUntilThere(string name)
    {
        for (var i = 0; i < 2000 && UserInterface.Find(name) is null; i++)
        {
            RunFrames();
            Thread.Sleep(1);
        }
        RunFrames(40);
    }

    /// <summary>All but that of the window, which there is none of here.</summary>
    Dictionary<string, bool> LookAtSwitches()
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
