using Tolva2.Characters;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Bar with the level of a power. A light marks the segment of the next level.</summary>
public sealed class PowerLevelBar : Element
{
    const float BarHeight = 38;

    /// <summary>How much wider the light around the next segment is than the segment, both sides together.</summary>
    const float HighlightMargin = 36;

    const float FillSeconds = 0.3f;
    const float BlinkSeconds = 0.1f;

    static readonly Colour ReachedColour = Palette.PlayerBlue;
    static readonly Colour NextColour = "#A9E88A";

    readonly List<Image> _separators = [];

    readonly Image _mask;
    readonly Image _reached;
    readonly Image _next;
    readonly Image _highlight;

    public PowerLevelBar()
        : base("Ranks")
    {
        var inner = BarHeight - 2 * PowerLevelBarLayout.Margin;
        SetSize(new(PowerLevelBarLayout.Width + 2 * PowerLevelBarLayout.Margin, BarHeight));
        AddImage("Frame", ControlPictures.Pill(Palette.Ink.WithAlpha(0.5f), BarHeight), Size);
        _highlight = AddImage("Highlight", Highlight, new(0, BarHeight + 26));
        _mask = AddImage(
            "Mask",
            ControlPictures.Pill(Colour.White, inner),
            new(PowerLevelBarLayout.Width, inner)
        );
        var ground = AddImage("Ground", ControlPictures.Pill("#EEF2FB", inner), _mask.Size);
        ground.Object.SiblingIndex = _mask.Object.SiblingIndex;
        _mask.MasksChildren = true;
        _next = AddFill(NextColour, inner);
        _reached = AddFill(ReachedColour, inner);
    }

    public void Show(CharacterPowerModel power)
    {
        Stop();
        var layout = new PowerLevelBarLayout(power.Level, power.MaxLevel);
        SetWidth(_reached, layout.Reached);
        SetWidth(_next, layout.Next);
        SetUpSeparators(layout.Count);
        ShowNextLevel(power, layout);
    }

    /// <summary>Fills the bar up to the power's new level in an animation, then highlights the next segment.</summary>
    public void AnimateLevelUp(CharacterPowerModel power)
    {
        Stop();
        var layout = new PowerLevelBarLayout(power.Level, power.MaxLevel);
        SetUpSeparators(layout.Count);
        AnimateWidth(_reached, layout.Reached);
        _highlight.FadeTo(0, BlinkSeconds);
        Tweens
            .Sequence()
            .AppendInterval(FillSeconds)
            .AppendCallback(() =>
            {
                ShowNextLevel(power, layout);
                AnimateWidth(_next, layout.Next);
            })
            .On(TimeSource.Unscaled)
            .WithTarget(this);
    }

    protected override void OnUpdate() =>
        _highlight.Tint = Colour.White.WithAlpha(0.65f + 0.35f * MathF.Sin(Clock.UnscaledTime * 4));

    void Stop()
    {
        foreach (var element in (Element[])[this, _reached, _next, _highlight])
            Tweens.Kill(element);
        _highlight.Alpha = 1;
    }

    void ShowNextLevel(CharacterPowerModel power, PowerLevelBarLayout layout)
    {
        _highlight.Object.IsActive = !power.IsMaxLevel;
        _highlight.Alpha = 1;
        _highlight.SetSize(new(layout.LevelSegmentWidth + HighlightMargin, _highlight.Height));
        _highlight.On(new(0, 0.5f), layout.NextLevelCentreX - 0.5f);
    }

    void SetUpSeparators(int segmentCount)
    {
        while (_separators.Count < segmentCount - 1)
        {
            var line = new Image("Separator");
            line.Picture = ControlPictures.RoundedBox(Palette.Ink.WithAlpha(0.28f), 0);
            line.SetSize(new(3, BarHeight));
            _separators.Add(line);
            _mask.Add(line);
        }
        for (var i = 0; i < _separators.Count; i++)
        {
            _separators[i].Object.IsActive = i < segmentCount - 1;
            if (i < segmentCount - 1)
                _separators[i].On(new(0, 0.5f), PowerLevelBarLayout.Width / segmentCount * (i + 1));
        }
    }

    Image AddImage(string name, Picture picture, Vector2 size)
    {
        var image = new Image(name);
        image.Picture = picture;
        image.SetSize(size);
        Add(image);
        return image;
    }

    Image AddFill(Colour colour, float height)
    {
        var fill = new Image("Fill");
        fill.Picture = ControlPictures.RoundedBox(colour, 0);
        fill.SetSize(new(0, height));
        _mask.Add(fill);
        fill.AnchorToParent(new(0, 0.5f));
        return fill;
    }

    static void SetWidth(Element fill, float width) => fill.SetSize(fill.Size with { X = width });

    static void AnimateWidth(Element fill, float width) =>
        Tweens
            .To(() => fill.Width, value => SetWidth(fill, value), width, FillSeconds)
            .WithTarget(fill)
            .On(TimeSource.Unscaled);

    static Picture Highlight =>
        Picture.GetOrMake(
            "Light of a rank",
            60,
            64,
            drawing =>
                drawing.DrawShadow(
                    Shape.Box(12, 12, 36, 40, 14),
                    Palette.Green.WithAlpha(0.9f),
                    6,
                    0
                ),
            sliceBorder: new(28, 0, 28, 0)
        );
}
