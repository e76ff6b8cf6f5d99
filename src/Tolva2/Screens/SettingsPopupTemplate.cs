using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Screens;

static class SettingsPopupTemplate
{
    const float SliderWidth = 450;
    const int LongestName = 14;
    const int LinksInRow = 3;

    static readonly Vector2 LinkSize = new(240, 70);

    static readonly TextStyle VersionStyle = Lettering.Reading with
    {
        Size = 28,
        Colour = "#93A3CC",
    };

    public static Element Build(SettingsPopupViewV2 view, Kit kit)
    {
        view.Music = kit.Slider("MusicVolume", 0, view.OnMusicValueChanging, SliderWidth);
        view.Music.Chosen += view.OnMusicValueChanged;
        view.Sounds = kit.Slider("SoundVolume", 0, view.OnSoundValueChanging, SliderWidth);
        view.Sounds.Chosen += view.OnSoundValueChanged;
        view.Vibration = kit.Switch("SwitchVibration", false, view.OnVibrationChanged);
        var vibration = kit.Entry("Vibration", view.Vibration);
        vibration.Object.IsActive = Rumble.IsOffered;
        view.FullScreen = kit.Switch("SwitchFullScreen", false, view.OnFullScreenChanged);
        view.MapOnTheLeft = kit.Switch("SwitchMap", false, view.OnMinimapPositionValueChanged);
        view.PlayerName = kit.TextField("PlayerName", "", view.OnPlayerNameSet);
        view.PlayerName.LongestText = LongestName;
        view.PlayerName.Changed += static _ => Feedback.Tap();
        view.Language = kit.Choice("Languages", "", view.OnLanguageClicked);
        return kit.Popup(
            "Settings",
            view.Close,
            kit.Column(
                kit.Entry("Music", view.Music),
                kit.Entry("Sounds", view.Sounds),
                vibration,
                kit.Entry("FullScreen", view.FullScreen),
                kit.Entry("MapOnTheLeft", view.MapOnTheLeft),
                kit.Entry("Language", view.Language),
                kit.Entry("Name", view.PlayerName)
            ),
            kit.Column([
                .. SettingsPopupViewV2
                    .Pages.Chunk(LinksInRow)
                    .Select(row => kit.Row([.. row.Select(link => LinkButton(kit, link))])),
            ]),
            kit.Button("Quit", "#93A3CC", App.Quit, 360, 110),
            kit.Plain($"v{BuildInfo.Version} ({BuildInfo.Number})", VersionStyle)
        );
    }

    static Button LinkButton(Kit kit, (string Term, string Address) link)
    {
        var button = Element.New<Button>(link.Term);
        var style = Lettering.Strong with { Colour = Palette.You };
        button.Add(kit.Text(link.Term, style, LinkSize.X, LinkSize.Y));
        button.SetSize(LinkSize);
        button.Click += () => SettingsPopupViewV2.OpenLink(link);
        return button;
    }
}
