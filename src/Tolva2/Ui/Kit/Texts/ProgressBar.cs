namespace Tolva2.Ui;

/// <summary>A progress bar in a dark frame. It can also show a text.</summary>
public sealed class ProgressBar : Element
{
    internal const float FrameWidth = 7;

    /// <summary>Height of the text as a fraction of the bar's height.</summary>
    const float TextHeightFraction = 0.62f;

    /// <summary>Blue enough that an empty bar does not look grey on a white card, and dark enough for the sea.</summary>
    static readonly Colour FrameColour = "#2C4A9B8C";
    static readonly Colour DefaultTrackColour = "#EAF0FC";

    readonly Image _track;
    ValueTween<float>? _filling;

    internal ProgressBar(UiKit kit, string name, Colour colour, Vector2 size)
        : base(name)
    {
        SetSize(size);
        this.AddBackground(ControlPictures.Pill(FrameColour, size.Y));
        _track = this.AddBackground(
            ControlPictures.Pill(DefaultTrackColour, size.Y - FrameWidth * 2),
            FrameWidth
        );
        Add(Fill = new Image("Fill"));
        Fill.AnchorToParent(new(0, 0.5f), new(FrameWidth, 0));
        // The white outline keeps the letters clear of the fill, which ends behind them.
        var style = TextStyles.Strong with
        {
            Size = size.Y * TextHeightFraction,
            OutlineColour = Colour.White,
            OutlineWidth = size.Y * TextHeightFraction * 0.2f,
            Wraps = false,
        };
        Add(Label = kit.PlainText("", style, size.X - size.Y));
        SetFillColour(colour);
        SetFillFraction(0);
    }

    public Image Fill { get; }

    public Label Label { get; }

    public float FillFraction { get; private set; }

    public void SetFillFraction(float fraction)
    {
        FillFraction = Math.Clamp(fraction, 0, 1);
        Fill.Object.IsActive = FillFraction > 0;
        Fill.SetSize(new(GetFillWidth(FillFraction), Height - 2 * FrameWidth));
    }

    /// <summary>Returns how wide the fill is at a fraction above 0. It starts as a full circle, so that it is always visible.</summary>
    public float GetFillWidth(float fraction) =>
        Maths.Lerp(Height - 2 * FrameWidth, Width - 2 * FrameWidth, fraction);

    public void SetFillColour(Colour colour) =>
        Fill.Picture = ControlPictures.ProgressBarFill(colour, Height - FrameWidth * 2);

    /// <summary>Colours both parts of the bar, for example to compare the scores of two teams.</summary>
    public void SetColours(Colour fillColour, Colour trackColour)
    {
        _track.Picture = ControlPictures.ProgressBarFill(trackColour, Height - FrameWidth * 2);
        SetFillColour(fillColour);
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
        if (Label is not null)
            SetFillFraction(FillFraction);
    }
}
