using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A needle that moves to and fro over several multipliers. The player stops it to win one of them.</summary>
public sealed class RvMultiplierView : Element
{
    const float SegmentWidth = 172;
    const float SegmentHeight = 110;
    const float SegmentGap = 8;
    const float NeedleSize = 60;

    /// <summary>Width of the white edge around the multipliers. Some have nearly the same colour as the screen.</summary>
    const float TrayMargin = 10;
    const float DimmedAlpha = 0.35f;

    /// <summary>Colours of the multipliers, from the two outer ones to the middle.</summary>
    static readonly Colour[] SegmentColours = ["#19B5D8", "#A65BFF", "#FF5B6E"];

    static readonly TextStyle ValueStyle = new()
    {
        Size = 54,
        OutlineColour = Palette.Ink,
        OutlineWidth = 12,
    };

    /// <summary>How much a number grows for a moment when the needle reaches it, as a fraction of its size.</summary>
    const float ValueGrowth = 0.5f;
    const float ValueSeconds = 0.2f;

    const float SecondsBeforeRetry = 0.6f;

    readonly List<Element> _segments = [];
    readonly List<Element> _values = [];
    readonly UiKit _kit = new();
    readonly Image _tray;
    readonly Element _row;
    readonly Element _needle;
    readonly Element _button;
    Tween? _sweep;
    float _sweepSeconds;
    int _currentIndex;

    public RvMultiplierView(UiKit kit)
        : base("Multiplier")
    {
        SetSize(new(900, 320));
        Add(_tray = new Image("Tray").On(ElementLayout.Middle, y: 46));
        _tray.Picture = ControlPictures.Panel(Colour.White, 34);
        Add(_row = new Element("Segments").On(ElementLayout.Middle, y: 50));
        Add(_needle = kit.Icon(NeedlePicture, NeedleSize).On(ElementLayout.Middle, y: 139));
        Add(
            _button = kit.Button("Multiply", Palette.Green, OnClicked, 470, 118)
                .With(RvOrSkipitIconView.MakeIcon(kit, 72))
                .On(ElementLayout.Middle, y: -92)
        );
        Object.IsActive = false;
    }

    /// <summary>Raised when the player stops the needle, with the index of the multiplier below it.</summary>
    public event Action<int>? Click;

    public bool IsActive => Object.IsActive;

    /// <summary>Position of the multiplier below the needle.</summary>
    public Vector3 ChosenSegmentPosition => _segments[_currentIndex].Position;

    /// <summary>Shows the multipliers and starts the needle.</summary>
    /// <param name="sweepSeconds">How long the needle takes from one side to the other.</param>
    /// <param name="delay">Seconds until the multipliers appear.</param>
    public void Show(IReadOnlyList<float> multipliers, float sweepSeconds, float delay)
    {
        foreach (var segment in _segments)
            segment.Object.Destroy();
        _segments.Clear();
        _values.Clear();
        for (var i = 0; i < multipliers.Count; i++)
            AddSegment(i, multipliers);
        _tray.SetSize(
            new(
                multipliers.Count * SegmentWidth - SegmentGap + 2 * TrayMargin,
                SegmentHeight + 2 * TrayMargin + ControlPictures.PanelDepth
            )
        );
        _sweepSeconds = sweepSeconds;
        this.PopIn().Delay(delay);
        StartNeedle();
    }

    public void StartNeedle()
    {
        TrackingHelper.TrackShow("level_end_rv_multiplier");
        _button.IsInteractive = true;
        foreach (var segment in _segments)
            segment.Alpha = 1;
        var reach = _segments.Count * SegmentWidth / 2 - 1;
        _sweep?.Kill();
        _sweep = Tweens
            .FromTo(-reach, reach, _sweepSeconds, MoveNeedle)
            .Ease(Ease.InOutSine)
            .Loops(Tween.Endless, LoopKind.BackAndForth)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Stops the needle, and dims all multipliers except the one below it.</summary>
    public void SelectCurrent()
    {
        _sweep?.Kill();
        _button.IsInteractive = false;
        for (var i = 0; i < _segments.Count; i++)
            if (i != _currentIndex)
                _ = _segments[i].FadeTo(DimmedAlpha, 0.1f);
        _ = _segments[_currentIndex].PunchScale(0.25f, 0.4f).On(TimeSource.Unscaled);
    }

    /// <summary>Starts the needle again after a moment, in which the player sees which multiplier it has hit.</summary>
    public void StartNeedleAfterDelay() =>
        DelayedCall.After(
            SecondsBeforeRetry,
            () =>
            {
                if (IsActive)
                    StartNeedle();
            },
            TimeSource.Unscaled,
            owner: this
        );

    public void Hide()
    {
        _sweep?.Kill();
        _button.IsInteractive = false;
        _ = this.ShrinkAndHide();
    }

    protected override void OnDisabled()
    {
        _sweep?.Kill();
        base.OnDisabled();
    }

    void AddSegment(int index, IReadOnlyList<float> multipliers)
    {
        var fromSide = Math.Min(index, multipliers.Count - 1 - index);
        var segment = new Image($"Segment {index}");
        segment.Picture = ControlPictures.Panel(
            SegmentColours[Math.Min(fromSide, SegmentColours.Length - 1)],
            24
        );
        segment.SetSize(new(SegmentWidth - SegmentGap, SegmentHeight));
        var value = _kit.PlainText(
            string.Create(Localization.NumberFormat, $"x{multipliers[index]:0.#}"),
            ValueStyle,
            SegmentWidth
        );
        segment.Add(value);
        _row.Add(segment);
        segment.AnchoredPosition = new((index - (multipliers.Count - 1) / 2f) * SegmentWidth, 0);
        _segments.Add(segment);
        _values.Add(value);
    }

    void MoveNeedle(float x)
    {
        _needle.AnchoredPosition = _needle.AnchoredPosition with { X = x };
        var index = Math.Clamp(
            (int)(x / SegmentWidth + _segments.Count / 2f),
            0,
            _segments.Count - 1
        );
        if (index == _currentIndex)
            return;
        _currentIndex = index;
        _ = _values[index]
            .PunchScale(ValueGrowth, ValueSeconds, swingsPerSecond: 1, elasticity: 0)
            .On(TimeSource.Unscaled);
        Feedback.Play(HapticGroups.UiSmallImpact);
    }

    void OnClicked() => Safely.Raise(Click, _currentIndex);

    static Picture NeedlePicture => Picture.GetOrMake("Needle", 100, 100, drawing =>
        {
            var needle = Shape.Parse("M 14 16 L 86 16 L 50 88 Z");
            drawing.Stroke(needle, Palette.Ink, 16);
            drawing.Fill(needle, Colour.White);
        });
}
