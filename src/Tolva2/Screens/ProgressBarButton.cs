using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>
/// Base class for buttons on the home screen with a progress bar at the bottom, such as that of the season road.
/// </summary>
public abstract class ProgressBarButton : RaisedButton
{
    public const float ButtonWidth = 204;

    /// <summary>Width of the texts, with room for their outlines.</summary>
    protected const float TextWidth = ButtonWidth - 30;

    // From the top to the bottom of the button, nothing overlaps. The icon rises above the button.
    const float MinHeight = 244;
    const float CaptionHeight = 30;
    const float CaptionFontSize = 26;
    const float TitleHeight = 44;
    const float TitleFontSize = 38;
    const float BarHeight = 46;
    const float BarWidth = ButtonWidth - 32;

    /// <summary>Distance between the progress bar and the lower edge of the button, whose side is there.</summary>
    const float BarY = 26;

    /// <summary>Free space between the title and the progress bar.</summary>
    const float TitleDistance = 4;

    readonly Label _caption;
    readonly Label? _lastLine;

    /// <summary>Makes a button with an icon, two lines of text and a progress bar.</summary>
    /// <param name="captionKey">Translation key of the small upper line, which says what the title is: a season or a rank.</param>
    /// <param name="lastLine">Text below the progress bar, or null.</param>
    protected ProgressBarButton(
        UiKit kit,
        string name,
        string captionKey,
        float iconSize,
        Colour barColour,
        Action click,
        Label? lastLine = null
    )
        : base(
            name,
            new(ButtonWidth, MinHeight + (lastLine?.Height ?? 0)),
            Palette.PlayerBlue,
            click
        )
    {
        var barY = BarY + (lastLine?.Height ?? 0);
        var titleY = barY + BarHeight + TitleDistance;
        var captionY = titleY + TitleHeight;
        // The panel is centred, so its padding moves the icon up by half of this.
        ContentPanel.Padding = new(0, 0, 0, 2 * (captionY + CaptionHeight) + iconSize - Height);
        With(Icon = kit.Icon(Icons.Star, iconSize));
        Add(
            Title = kit.Text(
                    "",
                    TextStyles.OutlinedOn(Colour, TitleFontSize),
                    TextWidth,
                    TitleHeight
                )
                .At(Bottom, y: titleY)
        );
        Add(
            _caption = kit.Text(
                    captionKey,
                    TextStyles.OutlinedOn(Colour, CaptionFontSize),
                    TextWidth,
                    CaptionHeight
                )
                .At(Bottom, y: captionY)
        );
        if (lastLine is not null)
            Add(_lastLine = lastLine.At(Bottom, y: BarY));
        Add(
            Progress = kit.ProgressBar("Progress", barColour, BarWidth, BarHeight)
                .At(Bottom, y: barY)
        );
    }

    protected Image Icon { get; }

    protected ProgressBar Progress { get; }

    protected Label Title { get; }

    /// <summary>Also adapts the outlines of the texts to the colour of the button.</summary>
    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        // The constructor of the base class calls this before the texts exist.
        if (Title is null)
            return;
        Title.Style = TextStyles.OutlinedOn(Colour, TitleFontSize);
        _caption.Style = TextStyles.OutlinedOn(Colour, CaptionFontSize);
        _lastLine?.Style = _caption.Style;
    }

    /// <summary>Does nothing. Other buttons shrink their content here until it fits, but this icon always fits.</summary>
    protected override void OnLayout() { }
}
