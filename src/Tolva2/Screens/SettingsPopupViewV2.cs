using Tolva2.Audio;
using Tolva2.Cloud;
using Tolva2.EconomyUi;
using Tolva2.Friends;
using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>What the player can choose for himself. The game stands still while it is open.</summary>
public partial class SettingsPopupViewV2 : UIPopupView
{
    const int AudibleSteps = 20;

    private protected readonly CachedService<SettingsController> _settings = new();

    Element _accountEntry = null!;

    internal Slider Music { get; set; } = null!;

    internal Slider Sounds { get; set; } = null!;

    internal ToggleSwitch Vibration { get; set; } = null!;

    internal ToggleSwitch FullScreen { get; set; } = null!;

    internal ToggleSwitch MapOnTheLeft { get; set; } = null!;

    internal Button Language { get; set; } = null!;

    internal WorldPlayerProfileView Picture { get; set; } = null!;

    internal TextField PlayerName { get; set; } = null!;

    /// <summary>The way to the account, which says whether there is one.</summary>
    internal Button Account { get; set; } = null!;

    /// <summary>The way to the prize for invitations.</summary>
    internal RaisedButton Inviting { get; set; } = null!;

    /// <summary>Closes the program.</summary>
    internal RaisedButton Leaving { get; set; } = null!;

    /// <summary>The pages that have an address.</summary>
    internal static IEnumerable<(string Term, string Address)> Pages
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

    /// <param name="line">The one that led to the page which the player leaves.</param>
    internal static void ComeBack(UIController ui, Func<SettingsPopupViewV2, Element> line)
    {
        if (ui.OpenPopup<SettingsPopupViewV2>() is { } settings)
            MenuFocus.SetDefaultFocus(line(settings));
    }

    public override void PreOpen()
    {
        var model = _settings.Get().Model;
        ShowVolumes(model);
        Vibration.Show(model.IsVibrationActive);
        FullScreen.Show(GameWindow.IsFullScreen);
        MapOnTheLeft.Show(!model.IsMinimapOnRight);
        Language.Object.GetInChildren<Label>(includeInactive: true)!.Text = LocalizationManager
            .CurrentLanguage
            .OwnName;
        PlayerName.SetText(ProfileController.GetPlayerName());
        ShowAccount(ServiceController.Get<DataSavingController>());
        Inviting.Object.IsActive = FakeInviteController.IsOffered && !IsInMatch;
        QuitLabel.TranslationKey = "Quit";
        ServiceController.TryGet<HeaderView>()?.TurnGear(isOpen: true);
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.TryGet<HeaderView>()?.TurnGear(isOpen: false);
        base.Close(useTransition, transitionParams);
    }

    private protected virtual void ShowVolumes(SettingsDataModel model)
    {
        Music.Value = model.IsMusicActive ? model.MusicVolume : 0;
        Sounds.Value = model.SoundVolume;
    }

    /// <summary>A key changes it too.</summary>
    protected override void OnUpdate()
    {
        if (FullScreen.IsOn != GameWindow.IsFullScreen)
            FullScreen.Show(GameWindow.IsFullScreen);
    }

    internal void OnMusicValueChanging(float volume) => _settings.Get().SetMusicVolume(volume);

    internal void OnMusicValueChanged(float volume) => NoteVolume("music_volume", volume);

    /// <summary>Each step lets the new volume be heard.</summary>
    internal void OnSoundValueChanging(float volume)
    {
        var before = _settings.Get().Model.SoundVolume;
        _settings.Get().SetSoundVolume(volume);
        if ((int)(before * AudibleSteps) != (int)(volume * AudibleSteps))
            Feedback.Play("Tap");
    }

    internal void OnSoundValueChanged(float volume) => NoteVolume("sound_volume", volume);

    /// <summary>Who switches it on feels that it works.</summary>
    internal void OnVibrationChanged(bool isOn)
    {
        _settings.Get().SetVibration(isOn);
        Feedback.Play(HapticGroups.Impact);
        NoteSwitch("haptic_button", isOn);
    }

    internal void OnMinimapPositionValueChanged(bool isOnTheLeft)
    {
        _settings.Get().SetMinimapPosition(!isOnTheLeft);
        NoteSwitch("minimap_button", !isOnTheLeft);
    }

    internal void OnFullScreenChanged(bool isOn)
    {
        if (isOn != GameWindow.IsFullScreen)
            GameWindow.ToggleFullScreen();
    }

    internal static void OpenLink((string Term, string Address) link)
    {
        Links.Open(link.Address).Forget("Opening a page");
        TrackingHelper.TrackClick($"{link.Term}_button");
    }

    static bool IsInMatch => IGameModeController.Current is { IsInGame: true };

    Label QuitLabel => Leaving.Object.GetInChildren<Label>(includeInactive: true)!;

    /// <summary>Whoever only wants to leave the match learns in time that this closes the whole game.</summary>
    void OnQuitClicked()
    {
        const string question = "QuitInMatch";
        if (!IsInMatch || QuitLabel.TranslationKey == question)
        {
            App.Quit();
            return;
        }
        QuitLabel.TranslationKey = question;
        Tweens.Kill(Leaving, complete: true);
        Leaving.PunchScale(0.08f, 0.3f).On(TimeSource.Unscaled);
    }

    static void OnInviteClicked() =>
        ServiceController.Get<FakeInviteController>().ShowInvitePopup(autoOpened: false);

    /// <summary>Another progress could take the place of this one, so a match comes to its end first.</summary>
    void ShowAccount(DataSavingController saving)
    {
        _accountEntry.Object.IsActive =
            saving.IsEnabled && (saving.IsLoggedIn || saving.CanLogIn) && !IsInMatch;
        Account
            .Object.GetInChildren<Button>(includeInactive: true)!
            .Object.GetInChildren<Label>(includeInactive: true)!
            .TranslationKey = saving.IsLoggedIn ? "SignedIn" : "SignIn";
    }

    internal void OnAccountClicked() => UIController.OpenPopup<AccountPopupView>();

    internal void OnLanguageClicked() => UIController.OpenPopup<LanguagePopupView>();

    /// <summary>
    /// Who gives no name keeps the usual one, so the field shows what was stored. What nobody changed is not stored: the usual
    /// name follows the language.
    /// </summary>
    internal void OnPlayerNameSet(string name)
    {
        if (name != ProfileController.GetPlayerName())
            ProfileController.SetPlayerName(name);
        PlayerName.SetText(ProfileController.GetPlayerName());
        Tweens.Kill(PlayerName, complete: true);
        PlayerName.PunchScale(0.05f, 0.5f).On(TimeSource.Unscaled);
        SecretNames.Try(name);
    }

    static void NoteVolume(string item, float volume)
    {
        Feedback.Play(HapticGroups.UiDefaultClick);
        NoteClick(item, $"{Maths.Round(volume * 100)}%");
    }

    private protected static void NoteSwitch(string item, bool isOn) =>
        NoteClick(item, isOn ? "on" : "off");

    static void NoteClick(string item, string value) =>
        TrackingHelper.TrackClick(
            item,
            parameters: new Dictionary<string, object> { ["value"] = value }
        );
}
