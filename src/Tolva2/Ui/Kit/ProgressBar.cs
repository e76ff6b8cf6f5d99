namespace Tolva2.Ui;

/// <summary>A progress bar in a dark frame. It can also show a text.</summary>
public sealed class ProgressBar : Element
{
    internal const float FrameWidth = 7;

    /// <summary>A fill with a smaller distance to the colour of the text makes the text hard to read.</summary>
    const float MinDistanceToText = 0.9f;

    readonly Image _frame;
    readonly Image _track;
    ValueTween<float>? _filling;

    internal ProgressBar(UiKit kit, string name, Colour colour, Vector2 size)
        : base(name)
    {
        var fillHeight = size.Y - FrameWidth * 2;
        SetSize(size);
        _frame = this.AddBackground(ControlPictures.Pill(Palette.Ink.WithAlpha(0.5f), size.Y));
        _track = this.AddBackground(ControlPictures.Pill(Colour.White, fillHeight), FrameWidth);
        Add(Fill = new Image("Fill"));
        Fill.Picture = ControlPictures.ProgressBarFill(colour, fillHeight);
        Fill.AnchorToParent(new(0, 0.5f), new(FrameWidth, 0));
        var style = TextStyles.Strong with { Size = fillHeight * 0.86f };
        Add(Label = kit.PlainText("", style, size.X));
        SetFillFraction(0);
    }

    public Image Fill { get; }

    public Label Label { get; }

    public float FillFraction { get; private set; }

    /// <summary>Gives the bar an opaque frame with a white rim, so that it stands out from land of any colour.</summary>
    public ProgressBar OnHudPlate()
    {
        const float rim = ControlPictures.HudRimWidth;
        _frame.Picture = ControlPictures.HudPlate(Height / 2 + rim);
        _frame.FillParent(-rim);
        return this;
    }

    public void SetFillFraction(float fraction)
    {
        FillFraction = Math.Clamp(fraction, 0, 1);
        Fill.Object.IsActive = FillFraction > 0;
        // The fill must not be narrower than it is high, or it would lose its round ends.
        var room = Size - new Vector2(FrameWidth * 2);
        Fill.SetSize(new(Math.Max(room.Y, room.X * FillFraction), room.Y));
    }

    /// <summary>Changes the colour of the filled part. Dark colours are shown lighter, because the text is dark.</summary>
    public void SetFillColour(Colour colour) =>
        Fill.Picture = ControlPictures.ProgressBarFill(
            colour.DistanceTo(Label.Style.Colour) < MinDistanceToText ? colour.Lighter() : colour,
            Height - FrameWidth * 2
        );

    /// <summary>Colours both parts of the bar, for example to compare the scores of two teams.</summary>
    public void SetColours(Colour fillColour, Colour trackColour)
    {
        SetFillColour(fillColour);
        _track.Picture = ControlPictures.ProgressBarFill(trackColour, Height - FrameWidth * 2);
    }

    public ValueTween<float> FillTo(float fraction, float seconds)
    {
        _filling?.Kill();
        return _filling = Tweens
            .To(() => FillFraction, SetFillFraction, fraction, seconds)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Lets a light run over the bar once.</summary>
    public void Shine() => this.Shine(ControlPictures.Pill(Colour.White, Height));

    protected override void OnResized()
    {
        if (Fill is not null)
            SetFillFraction(FillFraction);
    }
}
