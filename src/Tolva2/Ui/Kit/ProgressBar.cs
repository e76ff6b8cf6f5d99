namespace Tolva2.Ui;

/// <summary>A progress bar in a dark frame. It can also show a text.</summary>
public sealed class ProgressBar : Element
{
    internal const float FrameWidth = 7;

    /// <summary>Width of the lines between the steps of a divided bar.</summary>
    const float LineWidth = 5;

    /// <summary>A fill with a smaller distance to the dark frame is too dark to look like a colour.</summary>
    const float MinDistanceToFrame = 0.9f;

    /// <summary>Height of the text as a fraction of the fill's height.</summary>
    const float TextHeightFraction = 0.86f;

    /// <summary>Distance between the text and the end of the fill or of the bar, as a fraction of the bar's height.</summary>
    const float TextMargin = 0.15f;

    /// <summary>Size of an icon at the start of the bar, as a fraction of the bar's height.</summary>
    const float IconScale = 1.3f;

    /// <summary>Distance between the start of the bar and the middle of the icon, as a fraction of the bar's height.</summary>
    const float IconOffset = 0.25f;

    /// <summary>Width of the least fill, as a fraction of the bar's width, unless a full circle is narrower.</summary>
    const float MinFillWidthFraction = 0.06f;

    /// <summary>Blue enough that an empty bar does not look grey on a white card, and dark enough for the sea.</summary>
    static readonly Colour FrameColour = "#2C4A9B8C";

    /// <summary>Colour of the empty part. It is slightly blue, so that the bar looks hollow on a white card.</summary>
    static readonly Colour DefaultTrackColour = "#EAF0FC";

    /// <summary>Styles for a dark text on both parts of the bar. A white outline keeps its letters clear of the fill's end.</summary>
    static readonly Memoizer<float, TextStyle> StylesOnFillEnd = new(static size =>
        TextStyles.PlainOn(DefaultTrackColour, size) with
        {
            OutlineColour = Colour.White,
            OutlineWidth = size * 0.2f,
        }
    );

    /// <summary>Parent of the label. The bar moves and shrinks it, and others can animate the label itself.</summary>
    readonly Element _labelParent;
    readonly Image _frame;
    readonly Image _track;
    Colour _fillColour;
    Colour _trackColour = DefaultTrackColour;
    ValueTween<float>? _filling;
    Image? _icon;

    internal ProgressBar(UiKit kit, string name, Colour colour, Vector2 size)
        : base(name)
    {
        var fillHeight = size.Y - FrameWidth * 2;
        SetSize(size);
        _frame = this.AddBackground(ControlPictures.Pill(FrameColour, size.Y));
        _track = this.AddBackground(
            ControlPictures.Pill(DefaultTrackColour, fillHeight),
            FrameWidth
        );
        Add(Fill = new Image("Fill"));
        Fill.AnchorToParent(new(0, 0.5f), new(FrameWidth, 0));
        Add(_labelParent = new Element("Text"));
        var style = TextStyles.PlainOn(DefaultTrackColour, fillHeight * TextHeightFraction);
        _labelParent.Add(Label = kit.PlainText("", style));
        SetFillColour(colour);
        SetFillFraction(0);
    }

    public Image Fill { get; }

    public Label Label { get; }

    public float FillFraction { get; private set; }

    /// <summary>
    /// Width at the start of the bar that something else covers, such as an icon. The text stays clear of it, and the fill grows
    /// beside it.
    /// </summary>
    public float CoveredWidth
    {
        get;
        set
        {
            field = value;
            SetFillFraction(FillFraction);
        }
    }

    /// <summary>Shows at the start of the bar what its number counts. The icon is larger than the bar.</summary>
    public void ShowIcon(Picture picture)
    {
        if (_icon is null)
        {
            Add(_icon = new Image("Icon").On(new(0, 0.5f), Height * IconOffset));
            _icon.SetSize(new(Height * IconScale));
            CoveredWidth = Height * (IconOffset + IconScale / 2);
        }
        _icon.Picture = picture;
    }

    /// <summary>Divides the bar with thin lines into this many steps, for example one for each upgrade.</summary>
    public ProgressBar DivideInto(int stepCount)
    {
        for (var i = 1; i < stepCount; i++)
        {
            var line = new Image("Line");
            line.Picture = ControlPictures.RoundedBox(FrameColour, 0);
            line.SetSize(new(LineWidth, Height - 2 * FrameWidth));
            Add(line.On(new(0, 0.5f), FrameWidth + GetFillWidth(i / (float)stepCount)));
        }
        return this;
    }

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
        var (width, height) = (GetFillWidth(FillFraction), Height - 2 * FrameWidth);
        // A fill that is narrower than a circle is also lower, so that it stays inside the round end of the bar.
        Fill.SetSize(new(width, MathF.Sqrt(Math.Min(width, height) * height)));
        PlaceText();
    }

    /// <summary>
    /// Returns how wide the fill is at a fraction above 0. It starts as a full circle, or as less than that in a short bar, so
    /// that the least progress is visible and each further bit makes it wider.
    /// </summary>
    public float GetFillWidth(float fraction) =>
        Maths.Lerp(
            Math.Max(
                Math.Min(Height - 2 * FrameWidth, Width * MinFillWidthFraction),
                CoveredWidth - FrameWidth
            ),
            Width - 2 * FrameWidth,
            fraction
        );

    /// <summary>Changes the colour of the filled part. Dark colours are shown lighter.</summary>
    public void SetFillColour(Colour colour)
    {
        _fillColour =
            colour.DistanceTo(Palette.Ink) < MinDistanceToFrame ? colour.Lighter() : colour;
        Fill.Picture = ControlPictures.ProgressBarFill(_fillColour, Height - FrameWidth * 2);
        PlaceText();
    }

    /// <summary>Colours both parts of the bar, for example to compare the scores of two teams.</summary>
    public void SetColours(Colour fillColour, Colour trackColour)
    {
        _trackColour = trackColour;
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

    /// <summary>1 if the bar fills from the left, or -1 if it is mirrored for a language that is read from the right.</summary>
    int GrowthDirection => Fill.Pivot.X < 0.5f ? 1 : -1;

    protected override void OnLayout() => PlaceText();

    /// <summary>
    /// Puts the text in the middle of the bar. If the fill ends there, the text moves to the side of that end with more room. Its
    /// colour suits the part of the bar on which it is then. A dark text that would have to shrink for that stays in the middle,
    /// if it is readable on both parts.
    /// </summary>
    void PlaceText()
    {
        var margin = Height * TextMargin;
        var textWidth = Label.TextSize.X;
        var middle = CoveredWidth / 2;
        // Distance between the middle of the room for the text and the end of the fill.
        var fillEnd = (Fill.Object.IsActive ? FrameWidth + Fill.Width : 0) - Width / 2 - middle;
        var side = fillEnd <= 0 ? 1 : -1;
        var room = Width / 2 - middle - FrameWidth + Math.Abs(fillEnd) - 2 * margin;
        var crossesFillEnd =
            textWidth > room
            && TextStyles.SuitsDarkText(_fillColour)
            && TextStyles.SuitsDarkText(_trackColour);
        if (crossesFillEnd)
            room = Width - CoveredWidth - 2 * (FrameWidth + margin);
        var scale = textWidth > room ? room / textWidth : 1;
        var distance = textWidth * scale / 2 + margin;
        var isOnFillEnd = !crossesFillEnd && Math.Abs(fillEnd) < distance;
        _labelParent.Object.LocalScale = new(scale);
        _labelParent.AnchoredPosition = new(
            GrowthDirection * (middle + (isOnFillEnd ? fillEnd + side * distance : 0)),
            0
        );
        Label.Style =
            crossesFillEnd && Math.Abs(fillEnd) < distance
                ? StylesOnFillEnd[Label.Style.Size]
                : TextStyles.PlainOn(fillEnd > 0 ? _fillColour : _trackColour, Label.Style.Size);
    }

    protected override void OnResized()
    {
        if (Label is not null)
            SetFillFraction(FillFraction);
    }
}
