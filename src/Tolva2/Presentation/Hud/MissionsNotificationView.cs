using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Says that a mission is done.</summary>
public sealed class MissionsNotificationView : GameplayNotificationView
{
    const float PanelWidth = 560;
    const float PanelHeight = 116;
    const float IconSize = 72;
    const float GroundSize = 92;

    /// <summary>In a narrow window, the ranks of the match stand above it.</summary>
    const float Drop = 200;

    /// <summary>Until the next one may come.</summary>
    public const float Seconds = 2;

    const float GroundCorner = 24;

    Element _panel = null!;
    Image _ground = null!;
    Image _icon = null!;
    Label _words = null!;

    public static MissionsNotificationView Make(Kit kit)
    {
        var view = New<MissionsNotificationView>("Mission Done");
        var words = TextStyles.Strong with { Size = 32, Align = TextAlign.Start };
        view._panel = kit.HorizontalPanel(
            PanelWidth,
            view._ground = kit.Icon(Icons.CheckMark, GroundSize),
            view._words = kit.Text("", words, PanelWidth - GroundSize - IconSize - 110, IconSize),
            kit.Icon(Icons.CheckMark, IconSize)
        );
        view._ground.Add(view._icon = kit.Icon(Icons.CheckMark, IconSize));
        view._icon.AnchoredPosition = new(0, ControlPictures.ButtonDepth / 2);
        view.SetSize(new(PanelWidth, Drop + PanelHeight));
        view.Add(view._panel.On(ElementLayout.Bottom, y: PanelHeight / 2));
        return view.ScaleInWideWindow(WideWindowScaler.MaxScaleInMatch);
    }

    /// <param name="ground">What the icon stands on, for missions that belong to something with a colour.</param>
    public void Tell(Picture icon, string words, Colour? ground = null)
    {
        (_icon.Picture, _words.Text) = (icon, words);
        _ground.Picture = ControlPictures.Frame(ground ?? Colour.White, GroundCorner);
    }

    public override void Play()
    {
        base.Play();
        ShowFor(Seconds, _panel);
    }

    /// <summary>Something else needs its place.</summary>
    public void Withdraw()
    {
        Deactivate();
        Hide();
    }
}
