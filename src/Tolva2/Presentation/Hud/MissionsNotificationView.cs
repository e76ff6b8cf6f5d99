using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Says that a mission is done.</summary>
public sealed class MissionsNotificationView : GameplayNotificationView
{
    const float PanelWidth = 560;
    const float PanelHeight = 116;
    const float IconSize = 72;
    const float IconBackgroundSize = 92;

    /// <summary>In a narrow window, the ranks of the match stand above it.</summary>
    const float TopMargin = 200;

    /// <summary>Until the next one may come.</summary>
    public const float Seconds = 2;

    const float IconBackgroundCorner = 24;

    Element _panel = null!;
    Image _ground = null!;
    Image _icon = null!;
    Label _text = null!;

    public static MissionsNotificationView Make(UiKit kit)
    {
        var view = New<MissionsNotificationView>("Mission Done");
        var words = TextStyles.Strong with { Size = 32, Align = TextAlign.Start };
        view._panel = kit.HorizontalPanel(
            PanelWidth,
            view._ground = kit.Icon(Icons.CheckMark, IconBackgroundSize),
            view._text = kit.Text(
                "",
                words,
                PanelWidth - IconBackgroundSize - IconSize - 110,
                IconSize
            ),
            kit.Icon(Icons.CheckMark, IconSize)
        );
        view._ground.Add(view._icon = kit.Icon(Icons.CheckMark, IconSize));
        view._icon.AnchoredPosition = new(0, ControlPictures.ButtonDepth / 2);
        view.SetSize(new(PanelWidth, TopMargin + PanelHeight));
        view.Add(view._panel.On(ElementLayout.Bottom, y: PanelHeight / 2));
        return view.ScaleInWideWindow(WideWindowScaler.MaxScaleInMatch);
    }

    /// <param name="iconBackgroundColour">What the icon stands on, for missions that belong to something with a colour.</param>
    public void SetContent(Picture icon, string text, Colour? iconBackgroundColour = null)
    {
        (_icon.Picture, _text.Text) = (icon, text);
        _ground.Picture = ControlPictures.ThickPanel(
            iconBackgroundColour ?? Colour.White,
            IconBackgroundCorner
        );
    }

    public override void Play()
    {
        base.Play();
        ShowPanelFor(Seconds, _panel);
    }

    /// <summary>Something else needs its place.</summary>
    public void StopAndHide()
    {
        Deactivate();
        Hide();
    }
}
