using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>
/// Base class for buttons on the home screen with a progress bar at the bottom, such as that of the season road.
/// </summary>
public abstract class ProgressBarButton : RaisedButton
{
    /// <summary>Width of the button, its progress bar and the element below that.</summary>
    public const float ButtonWidth = 204;

    /// <summary>Width of the texts, with room for their outlines.</summary>
    const float TextWidth = ButtonWidth - 30;

    const float BodyHeight = 216;
    const float BarHeight = 50;

    /// <summary>Free space between the progress bar and the element below it, in canvas units.</summary>
    const float ElementBelowDistance = 6;
    const float TitleHeight = 50;

    /// <summary>Free space between the title and the progress bar.</summary>
    const float TitleDistance = 3;
    const float CaptionHeight = 36;

    /// <summary>Space below the icon. It is smaller than both lines of text, so that these overlap the icon.</summary>
    const float TitlePadding = 70;

    /// <summary>Makes a button with an icon, two lines of text and a progress bar.</summary>
    /// <param name="captionKey">Translation key of the small upper line, which says what the title is: a season or a rank.</param>
    /// <param name="elementBelow">Element that hangs below the progress bar, or null.</param>
    protected ProgressBarButton(
        UiKit kit,
        string name,
        string captionKey,
        float iconSize,
        Colour barColour,
        Action click,
        Element? elementBelow = null
    )
        : base(
            name,
            new(ButtonWidth, BodyHeight + BarHeight / 2 + GetHeightBelowBar(elementBelow)),
            Palette.PlayerBlue,
            click
        )
    {
        var heightBelowBar = GetHeightBelowBar(elementBelow);
        BackgroundImage.FillParent(new(0, 0, 0, BarHeight / 2 + heightBelowBar));
        ContentPanel.Padding = new(0, 0, 0, BarHeight + heightBelowBar + TitlePadding);
        With(Icon = kit.Icon(Icons.Star, iconSize));
        var style = TextStyles.On(Palette.Ink, 40);
        Add(
            Title = kit.Text("", style, TextWidth, TitleHeight)
                .At(Bottom, y: heightBelowBar + BarHeight + TitleDistance)
        );
        Add(
            kit.Text(captionKey, TextStyles.On(Palette.Ink, 26), TextWidth, CaptionHeight)
                .At(Bottom, y: heightBelowBar + BarHeight + TitleDistance + TitleHeight - 8)
        );
        if (elementBelow is not null)
            Add(elementBelow.At(Bottom));
        Add(
            Progress = kit.ProgressBar("Progress", barColour, ButtonWidth, BarHeight)
                .At(Bottom, y: heightBelowBar)
        );
    }

    protected Image Icon { get; }

    protected ProgressBar Progress { get; }

    protected Label Title { get; }

    protected override Picture BackgroundPicture =>
        ControlPictures.Button(CurrentColour, BodyHeight, IsPressed);

    /// <summary>Does nothing. Other buttons shrink their content here until it fits, but this icon always fits.</summary>
    protected override void OnLayout() { }

    static float GetHeightBelowBar(Element? elementBelow) =>
        elementBelow is null ? 0 : elementBelow.Height + ElementBelowDistance;
}
