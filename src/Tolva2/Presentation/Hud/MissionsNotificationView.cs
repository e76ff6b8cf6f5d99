using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Notification for a completed mission or an unlocked skin.</summary>
public sealed class MissionsNotificationView : GameplayNotificationView
{
    const float PanelWidth = 560;
    const float PanelHeight = 116;
    const float IconSize = 72;
    const float IconBackgroundSize = 92;

    /// <summary>Empty space above the panel, so that it does not cover other elements at the top of the screen.</summary>
    const float TopMargin = 200;

    /// <summary>How long the notification is shown.</summary>
    public const float Seconds = 2;

    const float IconBackgroundCorner = 24;

    readonly Element _panel;
    readonly Image _iconBackground;
    readonly Image _icon;
    readonly Label _text;

    /// <param name="maxScale">How much the notification is enlarged at most in a wide window.</param>
    public MissionsNotificationView(UiKit kit, float maxScale = WideWindowScaler.MaxScaleInMatch)
        : base("Mission Done")
    {
        var textStyle = TextStyles.Strong with { Size = 32, Align = TextAlign.Start };
        _panel = kit.HorizontalPanel(
            PanelWidth,
            _iconBackground = kit.Icon(Icons.CheckMark, IconBackgroundSize),
            _text = kit.Text(
                "",
                textStyle,
                PanelWidth - IconBackgroundSize - IconSize - 110,
                IconSize
            ),
            kit.Icon(Icons.CheckMark, IconSize)
        );
        _iconBackground.Add(_icon = kit.Icon(Icons.CheckMark, IconSize));
        _icon.AnchoredPosition = new(0, ControlPictures.ThickPanelDepth / 2);
        SetSize(new(PanelWidth, TopMargin + PanelHeight));
        Add(_panel.On(ElementLayout.Bottom, y: PanelHeight / 2));
        this.ScaleInWideWindow(maxScale);
    }

    /// <summary>Sets what the notification shows.</summary>
    /// <param name="iconBackgroundColour">Colour of the square behind the icon, or null for white.</param>
    public void SetContent(Picture icon, string text, Colour? iconBackgroundColour = null)
    {
        _icon.Picture = icon;
        _text.Text = text;
        _iconBackground.Picture = ControlPictures.ThickPanel(
            iconBackgroundColour ?? Colour.White,
            IconBackgroundCorner
        );
    }

    public override void Play()
    {
        base.Play();
        ShowPanelFor(Seconds, _panel);
    }

    /// <summary>Hides the notification before its time is up, for example because a popup opens over it.</summary>
    public void StopAndHide()
    {
        Deactivate();
        Hide();
    }
}
