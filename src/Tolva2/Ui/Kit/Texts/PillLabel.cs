namespace Tolva2.Ui;

/// <summary>
/// A text on a coloured pill, which is as wide as the text needs. The text is dark on light colours and white on dark ones.
/// </summary>
public sealed class PillLabel : StackPanel
{
    readonly Image _background;
    readonly float _cornerRadius;

    internal PillLabel(UiKit kit, string translationKey, Colour colour, float height)
        : base(translationKey)
    {
        IsHorizontal = true;
        ResizesToChildren = (true, false);
        Padding = new(height * 0.45f, 0, height * 0.45f, 0);
        SetSize(new(0, height));
        _cornerRadius = height / 2;
        _background = this.AddBackground(ControlPictures.RoundedBox(colour, _cornerRadius));
        Add(
            Label = kit.Text(
                translationKey,
                TextStyles.Numbers with
                {
                    Size = height * 0.4f,
                    Colour = TextStyles.GetPlainTextColour(colour),
                }
            )
        );
    }

    public Label Label { get; }

    public void SetColour(Colour colour)
    {
        _background.Picture = ControlPictures.RoundedBox(colour, _cornerRadius);
        Label.Style = Label.Style with { Colour = TextStyles.GetPlainTextColour(colour) };
    }

    /// <summary>Shows the time until a local date, and updates it every second.</summary>
    /// <param name="showsEndedText">Whether the pill says that the time has ended. Otherwise, it keeps its last text.</param>
    public void StartCountdown(DateTime end, Action? onEnd = null, bool showsEndedText = false) =>
        Label
            .Object.GetOrAdd<TimerView>()
            .Initialize(end, onEnd, pulse: false, setTextOnExpiration: showsEndedText);

    /// <summary>Fits the pill to its current text, and wraps the text if it is wider than this, in canvas units.</summary>
    public void WrapText(float maxLineWidth)
    {
        ResizesToChildren = (true, true);
        // The style of pills does not wrap. Long texts would shrink instead.
        if (!Label.Style.Wraps)
            Label.Style = Label.Style with { Wraps = true };
        Label.ResizesToText = true;
        Label.ResizesHeightToText = false;
        if (Label.TextSize.X <= maxLineWidth)
            return;
        Label.ResizesToText = false;
        Label.ResizesHeightToText = true;
        Label.SetSize(new(maxLineWidth, 0));
        // The lines are about equally long, and so usually shorter than allowed.
        Label.Width = MathF.Ceiling(Label.TextSize.X);
    }
}
