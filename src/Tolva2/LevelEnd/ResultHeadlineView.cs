using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>
/// The result of a match on a splat of the player's paint: how much is painted, or the title after a conquest. The progress bar
/// of the match is below the splat, until a subtitle replaces it.
/// </summary>
sealed class ResultHeadlineView : Element
{
    /// <summary>Painted share of a country for which the splat has its full size, from 0 to 1.</summary>
    const float ShareForFullSize = 0.3f;

    /// <summary>Scale of the splat for a result near 0 %. It grows with the paint that flows into the country.</summary>
    const float MinScale = 0.7f;

    /// <summary>Scale of the splat after a conquest. It is the greatest result of all.</summary>
    const float ConquestScale = 1.05f;

    /// <summary>How much wider the splat is after a conquest, so that the large title has paint on all sides.</summary>
    const float ConquestStretch = 1.12f;

    /// <summary>Lower edge of the splat relative to its middle.</summary>
    const float SplatBottom = -222;

    /// <summary>Distance between the splat and the middle of the subtitle. Like the subtitle, it does not shrink with the headline.</summary>
    const float SubtitleDepth = 76;

    /// <summary>Height of the progress bar relative to the middle of the splat. The mark of the best score is between them.</summary>
    const float BarY = -306;

    const float RecordFontSize = 60;

    /// <summary>Smallest scale of the ribbon, which must fit into a tall window with any text.</summary>
    const float MinRibbonScale = 0.84f;

    /// <summary>Enough for one line.</summary>
    const float RecordHeight = 64;

    /// <summary>How far the middle of the ribbon is below that of its text, because the ribbon's tails hang down.</summary>
    const float RibbonDrop = 8;

    const float TitleFontSize = 100;
    const float NumberFontSize = 200;
    const float NumberWidth = 820;

    /// <summary>Distance of the painted percentage from the middle of the splat.</summary>
    const float NumberY = 46;

    /// <summary>Distance of the words about the painted percentage from the middle of the splat.</summary>
    const float WordsY = 88;

    /// <summary>How much the painted percentage grows for a moment when the paint stops.</summary>
    const float NumberPunch = 0.25f;
    const float NumberPunchSeconds = 0.4f;

    /// <summary>Largest font size of the title after a conquest, which fills the splat.</summary>
    const float ConquestFontSize = 170;
    const float ConquestTitleY = -32;

    /// <summary>Seconds until the title falls onto the splat after a conquest. The splat is large enough for it by then.</summary>
    const float ConquestTitleDelay = 0.12f;

    /// <summary>Font size and place of a conquered country's name, which stands above the title.</summary>
    const float CountryFontSize = 64;
    const float CountryY = 92;

    const float RaysSize = 2300;
    const float RaysTurnSeconds = 60;
    const float RaysAlpha = 0.45f;
    const float LightUpSeconds = 0.4f;

    static readonly Vector2 TitleSize = new(760, 270);
    static readonly Vector2 ConquestTitleSize = new(700, 184);
    static readonly Vector2 CountrySize = new(640, 80);

    readonly Label _title;
    readonly Label _subtitle;

    /// <summary>Holds the subtitle and its ribbon, and keeps them large while the headline makes room for prizes.</summary>
    readonly Element _record;

    readonly Element _paint;
    readonly TextStyle _subtitleStyle;

    /// <summary>The splat with the title on it.</summary>
    readonly Element _result;
    readonly PaintSplatView _splat = new();
    readonly RecordRibbonView _ribbon = new();

    /// <summary>The painted percentage or the conquered country's name, which stands above or below the title.</summary>
    readonly Label _secondLine;

    readonly Element _rays;

    /// <summary>The percentage that the title shows, or null if it has not shown one since the match.</summary>
    int? _shownPercent;

    /// <param name="paint">Place of the progress bar of the match.</param>
    public ResultHeadlineView(UiKit kit, Label title, Label subtitle, Element paint)
        : base("Headline")
    {
        (_title, _subtitle, _paint, _subtitleStyle) = (title, subtitle, paint, subtitle.Style);
        title.Style = title.Style with { Wraps = true };
        _secondLine = kit.PlainText("", title.Style, NumberWidth);
        _result = kit.Layers(_splat, _secondLine, title);
        _result.Pivot = new(0.5f, 0.1f);
        Rays.Add(_rays = kit.TurningLightRays(RaysSize, RaysTurnSeconds));
        subtitle.Height = RecordHeight;
        _record = kit.Layers(_ribbon, subtitle).On(Middle);
        foreach (var layer in (Element[])[_result, _record, paint])
            Add(layer);
        SetSize(_splat.Size);
        _ribbon.At(Middle, y: -RibbonDrop);
    }

    /// <summary>
    /// Layer with the light behind the splat, which a good result deserves. The screen puts it behind the country.
    /// </summary>
    public FullWidthElement Rays { get; } = new("Rays");

    /// <summary>Lower edge of the splat relative to its middle, where a small result has a small splat.</summary>
    float CurrentSplatBottom => SplatBottom * Math.Min(1, _result.Object.LocalScale.X);

    float MinRecordScale => _ribbon.Object.IsActive ? MinRibbonScale : 1;

    /// <summary>Returns the height of the splat and all texts below it, if the headline has this scale.</summary>
    public float GetHeightWithTexts(float scale)
    {
        var textHeight = _ribbon.Object.IsActive ? _ribbon.Height + 2 * RibbonDrop : RecordHeight;
        return (Height / 2 - CurrentSplatBottom) * scale
            + (SubtitleDepth + textHeight / 2) * Math.Max(scale, MinRecordScale);
    }

    /// <summary>Removes the last result. The next one appears when paint flows into the country.</summary>
    public void Clear(Colour paintColour)
    {
        _splat.Object.IsActive = false;
        HideRays();
        _splat.Object.LocalScale = Vector3.One;
        _splat.SetColour(paintColour);
        Tweens.Kill(_result);
        var textColour = paintColour.IsWarm() ? Colour.White : Palette.Gold;
        _title.Style = _title.Style with { Size = TitleFontSize, Colour = textColour };
        _title.SetSize(TitleSize);
        _secondLine.Style = _secondLine.Style with { Size = NumberFontSize, Colour = textColour };
        _secondLine.SetSize(new(NumberWidth, NumberFontSize));
        _title.Text = _secondLine.Text = "";
        _shownPercent = null;
        _paint.At(Middle, y: BarY);
        _subtitle.At(Middle);
        _subtitle.Style = _subtitleStyle;
        _ribbon.Object.IsActive = false;
    }

    /// <summary>
    /// Shows how much paint of the match is in the country, from 0 to 1, and fits the splat to it. Counts from 1 percent on, because
    /// "+0%" would look like a failure. Each match paints at least that much.
    /// </summary>
    public void ShowPaintedShare(float share)
    {
        var growth = MathF.Sqrt(Math.Clamp(share / ShareForFullSize, 0, 1));
        _result.Object.LocalScale = new(Maths.Lerp(MinScale, 1, growth));
        var percent = Math.Max(1, AbstractLevelEndScreenView.Percent(share));
        if (_shownPercent == percent)
            return;
        if (_shownPercent is null)
            ThrowSplat();
        _shownPercent = percent;
        _title.Text = AbstractLevelEndScreenView.GetPaintedTitle(percent);
        _title.At(Middle);
        EnlargeNumberInTitle();
    }

    /// <summary>Lets rays of light appear behind the splat.</summary>
    public void LightUp() => _ = _rays.FadeTo(RaysAlpha, LightUpSeconds);

    public void PunchNumber()
    {
        // If the player has skipped the paint, the number has only just appeared. It would stay as small as it is now.
        Tweens.Kill(_secondLine, complete: true);
        _secondLine
            .PunchScale(NumberPunch, NumberPunchSeconds, swingsPerSecond: 2)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Lets the splat with its title vanish. The next result has its normal size again.</summary>
    public void ShrinkResult(float seconds) => _ = _result.GrowTo(0, seconds, Ease.InBack);

    /// <summary>Throws another splat with the title after a conquest. The country's name has a small line of its own.</summary>
    public void ShowConquest(string title, string countryName)
    {
        _title.Style = _title.Style with { Size = ConquestFontSize };
        _title.Text = title;
        _title.SetSize(ConquestTitleSize);
        _title.At(Middle, y: ConquestTitleY);
        _secondLine.Style = _secondLine.Style with
        {
            Size = CountryFontSize,
            Colour = Colour.White,
        };
        _secondLine.Text = countryName;
        _secondLine.SetSize(CountrySize);
        _secondLine.On(Middle, y: CountryY);
        _subtitle.Text = "";
        HideRays();
        _ribbon.Object.IsActive = false;
        Tweens.Kill(_result);
        Tweens.Kill(_secondLine, complete: true);
        _result.Object.LocalScale = new(ConquestScale);
        _splat.Object.LocalScale = new(ConquestStretch, 1, 1);
        _splat.Splash();
        _ = _secondLine.PopIn();
        _ = _title.SlamIn(delay: ConquestTitleDelay);
    }

    /// <summary>Lets the splat wobble when the whole result is known.</summary>
    public void Celebrate() => _splat.Wobble();

    /// <summary>Puts the subtitle on a ribbon, because it tells of a new record.</summary>
    public void ShowRibbon(float delay)
    {
        if (_subtitle.Text == "" || _ribbon.Object.IsActive)
            return;
        _subtitle.Style = TextStyles.OnPicture(RecordFontSize) with { Wraps = true };
        _ribbon.Show(_subtitle.TextSize.X, delay);
    }

    /// <summary>
    /// Hides the record below the title. Call this before the title counts extra paint, with which it could look like a new record.
    /// </summary>
    public void HideRecord(float seconds)
    {
        foreach (var element in (Element[])[_subtitle, _ribbon])
            if (element.Object.IsActive)
                _ = element.ShrinkAndHide(seconds);
    }

    protected override void OnUpdate()
    {
        _rays.Object.Position = _result.Object.Position;
        var scale = Math.Max(1, MinRecordScale / Object.LocalScale.X);
        _record.Object.LocalScale = new(scale);
        _record.AnchoredPosition = new(0, CurrentSplatBottom - SubtitleDepth * scale);
    }

    void HideRays()
    {
        Tweens.Kill(_rays);
        _rays.Alpha = 0;
    }

    void ThrowSplat()
    {
        _ = _secondLine.PopIn();
        _ = _title.PopIn();
        _splat.Splash();
    }

    /// <summary>Takes the number out of a title such as "+40% painted!", and shows it much larger.</summary>
    void EnlargeNumberInTitle()
    {
        if (SplitTitle.TryMake(_title.Text) is not var (number, words, isNumberFirst))
            return;
        var side = isNumberFirst ? 1 : -1;
        (_secondLine.Text, _title.Text) = (number, words);
        _secondLine.On(Middle, y: side * NumberY);
        _title.At(Middle, y: -side * WordsY);
    }
}
