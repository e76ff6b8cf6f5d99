using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>The layout of the settings popup.</summary>
public partial class SettingsPopupViewV2
{
    const float SliderWidth = 400;
    const float NameWidth = 320;

    const int MaxNameLength = 14;
    const int LinksPerRow = 3;

    static readonly Vector2 LinkSize = new(240, 70);

    static readonly TextStyle VersionStyle = TextStyles.BodyText with
    {
        Size = 28,
        Colour = Palette.Quiet,
    };

    public SettingsPopupViewV2()
    {
        var kit = new UiKit();
        Music = kit.Slider("MusicVolume", 0, OnMusicValueChanging, SliderWidth);
        Music.ChangeFinished += OnMusicValueChanged;
        Sounds = kit.Slider("SoundVolume", 0, OnSoundValueChanging, SliderWidth);
        Sounds.ChangeFinished += OnSoundValueChanged;
        Vibration = kit.ToggleSwitch("SwitchVibration", false, OnVibrationChanged);
        var vibration = kit.LabelledRow("Vibration", Vibration);
        vibration.Object.IsActive = Rumble.IsSupported;
        FullScreen = kit.ToggleSwitch("SwitchFullScreen", false, OnFullScreenChanged);
        MinimapOnTheLeft = kit.ToggleSwitch("SwitchMap", false, OnMinimapPositionValueChanged);
        PlayerName = kit.TextField("PlayerName", "", OnPlayerNameSet, NameWidth);
        PlayerName.MaxLength = MaxNameLength;
        PlayerName.Changed += static _ => Feedback.Tap();
        LanguageButton = kit.ValueButton("Languages", "", OnLanguageClicked);
        AccountButton = kit.ValueButton("OpenAccount", "", OnAccountClicked);
        var popup = kit.Popup(
            "Settings",
            Close,
            kit.Column(
                kit.LabelledRow("Music", Music),
                kit.LabelledRow("Sounds", Sounds),
                vibration,
                kit.LabelledRow("FullScreen", FullScreen),
                kit.LabelledRow("MapOnTheLeft", MinimapOnTheLeft),
                kit.LabelledRow("Language", LanguageButton),
                kit.LabelledRow(
                    "Name",
                    kit.Row(ProfilePicture = new WorldPlayerProfileView(kit), PlayerName)
                        .FollowTextDirection()
                ),
                _accountRow = kit.LabelledRow("Account", AccountButton)
            ),
            kit.Column([
                .. SettingsPopupViewV2
                    .WebLinks.Chunk(LinksPerRow)
                    .Select(row => kit.Row([.. row.Select(link => MakeLinkButton(kit, link))])),
            ]),
            kit.Column(
                InviteButton = kit.Button(
                    "InviteFriends",
                    Palette.Green,
                    OnInviteClicked,
                    480,
                    110
                ),
                QuitButton = kit.Button("Quit", Palette.Quiet, OnQuitClicked, 480, 110)
            ),
            kit.PlainText($"v{BuildInfo.Version} ({BuildInfo.Number})", VersionStyle)
                .ScaleUntilLegible(VersionStyle.Size)
        );
        SetContent(popup);
    }

    static Button MakeLinkButton(UiKit kit, (string Term, string Address) link)
    {
        var button = new Button(link.Term);
        var style = TextStyles.Strong with { Colour = Palette.PlayerBlue };
        button.Add(kit.Text(link.Term, style, LinkSize.X, LinkSize.Y));
        button.SetSize(LinkSize);
        button.Click += () => OpenLink(link);
        button.Object.Add(new UIButtonView());
        return button;
    }
}
