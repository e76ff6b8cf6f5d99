using Tolva2.Audio;
using Tolva2.Cloud;
using Tolva2.EconomyUi;
using Tolva2.Friends;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Popup with the player's settings. It pauses the game.</summary>
public partial class SettingsPopupViewV2 : UIPopupView
{
    const int VolumePreviewSteps = 20;

    private protected readonly CachedService<SettingsController> _settings = new();

    readonly Element _accountRow;

    internal Slider Music { get; }

    internal Slider Sounds { get; }

    internal ToggleSwitch Vibration { get; }

    internal ToggleSwitch FullScreen { get; }

    internal ToggleSwitch MinimapOnTheLeft { get; }

    internal Button LanguageButton { get; }

    internal WorldPlayerProfileView ProfilePicture { get; }

    internal TextField PlayerName { get; }

    /// <summary>Opens the account popup. The text of the button says whether the player is signed in.</summary>
    internal Button AccountButton { get; }

    /// <summary>Opens the popup that offers a reward for inviting friends.</summary>
    internal RaisedButton InviteButton { get; }

    internal RaisedButton QuitButton { get; }

    /// <summary>The links at the bottom of the popup. Links without a configured address are left out.</summary>
    internal static IEnumerable<(string Term, string Address)> WebLinks
    {
        get
        {
            var pages = FeatureManager.Configuration.DiscordConfig.Config;
            (string Term, string Address)[] all =
            [
                ("Help", pages.HelpLink),
                ("Discord", pages.DiscordLink),
                ("TikTok", pages.TikTokLink),
                ("Youtube", pages.YoutubeLink),
                ("Facebook", pages.FacebookLink),
                ("Instagram", pages.InstagramLink),
            ];
            return all.Where(link => link.Address != "");
        }
    }

    protected override bool ClosesOnOutsideClick => true;

    protected override bool PausesGame => true;

    protected override Element DefaultFocus => Music;

    /// <summary>Opens the settings when the player returns from a popup that was opened there.</summary>
    /// <param name="getFocusedControl">
    /// Returns the control that gets the focus: the one that opened the popup from which the player returns.
    /// </param>
    internal static void ReopenWithFocus(
        UIController ui,
        Func<SettingsPopupViewV2, Element> getFocusedControl
    )
    {
        if (ui.OpenPopup<SettingsPopupViewV2>() is { } settings)
            MenuFocus.SetDefaultFocus(getFocusedControl(settings));
    }

    public override void PreOpen()
    {
        var model = _settings.Get().Model;
        ShowVolumes(model);
        Vibration.Show(model.IsVibrationActive);
        FullScreen.Show(GameWindow.IsFullScreen);
        MinimapOnTheLeft.Show(!model.IsMinimapOnRight);
        LanguageButton.Object.GetInChildren<Label>(includeInactive: true)!.Text =
            LocalizationManager.CurrentLanguage.NativeName;
        PlayerName.SetText(ProfileController.GetPlayerName());
        UpdateAccountRow(ServiceController.Get<DataSavingController>());
        InviteButton.Object.IsActive = FakeInviteController.IsRewardAvailable && !IsInMatch;
        QuitLabel.TranslationKey = "Quit";
        ServiceController.Get<HeaderView>().RotateSettingsIcon(areSettingsOpen: true);
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.Get<HeaderView>().RotateSettingsIcon(areSettingsOpen: false);
        base.Close(useTransition, transitionParams);
    }

    private protected virtual void ShowVolumes(SettingsDataModel model)
    {
        Music.Value = model.IsMusicActive ? model.MusicVolume : 0;
        Sounds.Value = model.SoundVolume;
    }

    /// <summary>Keeps the full-screen switch up to date, because a key can change the mode too.</summary>
    protected override void OnUpdate()
    {
        if (FullScreen.IsOn != GameWindow.IsFullScreen)
            FullScreen.Show(GameWindow.IsFullScreen);
    }

    internal void OnMusicValueChanging(float volume) => _settings.Get().SetMusicVolume(volume);

    internal void OnMusicValueChanged(float volume) => OnVolumeChosen("music_volume", volume);

    /// <summary>
    /// Changes the volume while the slider moves. A click plays at intervals, so that the player hears the volume.
    /// </summary>
    internal void OnSoundValueChanging(float volume)
    {
        var before = _settings.Get().Model.SoundVolume;
        _settings.Get().SetSoundVolume(volume);
        if ((int)(before * VolumePreviewSteps) != (int)(volume * VolumePreviewSteps))
            Feedback.Play("Tap");
    }

    internal void OnSoundValueChanged(float volume) => OnVolumeChosen("sound_volume", volume);

    /// <summary>Turns vibration on or off. When it is turned on, the gamepad vibrates once.</summary>
    internal void OnVibrationChanged(bool isOn)
    {
        _settings.Get().SetVibration(isOn);
        Feedback.Play(HapticGroups.Impact);
        TrackSwitchClick("haptic_button", isOn);
    }

    internal void OnMinimapPositionValueChanged(bool isOnTheLeft)
    {
        _settings.Get().SetMinimapPosition(!isOnTheLeft);
        TrackSwitchClick("minimap_button", !isOnTheLeft);
    }

    internal void OnFullScreenChanged(bool isOn)
    {
        if (isOn != GameWindow.IsFullScreen)
            GameWindow.ToggleFullScreen();
    }

    internal static void OpenLink((string Term, string Address) link)
    {
        ExternalLinks.Open(link.Address).Forget("Opening a page");
        TrackingHelper.TrackClick($"{link.Term}_button");
    }

    static bool IsInMatch => IGameModeController.Current is { IsInGame: true };

    Label QuitLabel => QuitButton.Object.GetInChildren<Label>(includeInactive: true)!;

    /// <summary>
    /// Quits the game. During a match, the first click only asks for confirmation, because the player may have wanted to leave
    /// just the match.
    /// </summary>
    void OnQuitClicked()
    {
        const string question = "QuitInMatch";
        if (!IsInMatch || QuitLabel.TranslationKey == question)
        {
            App.Quit();
            return;
        }
        QuitLabel.TranslationKey = question;
        Tweens.Kill(QuitButton, complete: true);
        QuitButton.PunchScale(0.08f, 0.3f).On(TimeSource.Unscaled);
    }

    static void OnInviteClicked() =>
        ServiceController.Get<FakeInviteController>().ShowInvitePopup(autoOpened: false);

    /// <summary>Shows the row for the account, but not during a match, because signing in can replace the progress.</summary>
    void UpdateAccountRow(DataSavingController saving)
    {
        _accountRow.Object.IsActive =
            saving.IsEnabled && (saving.IsLoggedIn || saving.CanLogIn) && !IsInMatch;
        AccountButton
            .Object.GetInChildren<Button>(includeInactive: true)!
            .Object.GetInChildren<Label>(includeInactive: true)!
            .TranslationKey = saving.IsLoggedIn ? "SignedIn" : "SignIn";
    }

    internal void OnAccountClicked() => UIController.OpenPopup<AccountPopupView>();

    internal void OnLanguageClicked() => UIController.OpenPopup<LanguagePopupView>();

    /// <summary>
    /// Saves the name only if the player has changed it, because the default name depends on the language. If the player clears
    /// the name, the field shows the default name again.
    /// </summary>
    internal void OnPlayerNameSet(string name)
    {
        if (name != ProfileController.GetPlayerName())
            ProfileController.SetPlayerName(name);
        PlayerName.SetText(ProfileController.GetPlayerName());
        Tweens.Kill(PlayerName, complete: true);
        PlayerName.PunchScale(0.05f, 0.5f).On(TimeSource.Unscaled);
        SecretPlayerNames.UnlockSkinBySecretName(name);
    }

    static void OnVolumeChosen(string controlId, float volume)
    {
        Feedback.Play(HapticGroups.UiDefaultClick);
        TrackClick(controlId, $"{Maths.Round(volume * 100)}%");
    }

    private protected static void TrackSwitchClick(string controlId, bool isOn) =>
        TrackClick(controlId, isOn ? "on" : "off");

    static void TrackClick(string controlId, string value) =>
        TrackingHelper.TrackClick(
            controlId,
            parameters: new Dictionary<string, object> { ["value"] = value }
        );
}
