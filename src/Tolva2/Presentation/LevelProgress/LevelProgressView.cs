using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Progress bar for the player's share of the arena, with a percentage and a mark at the player's best score.</summary>
public class LevelProgressView : Element, ILevelProgressView
{
    const float FullWidth = 868;
    const float SmallWidth = 174.82f;
    const float BarHeight = 66;

    const float SlideSeconds = 0.2f;
    const float TextWidth = 150;
    const float BonusSize = 84;
    const float BonusSeconds = 0.5f;
    const float CheckSeconds = 0.3f;
    const float BumpSize = 0.45f;
    const float BumpSeconds = 0.4f;

    /// <summary>How far the bar moves up while it fades out, in canvas units.</summary>
    const float HiddenOffset = 200;

    static readonly Vector2 GameplayPlace = new(0, -66);

    /// <summary>Centre of the bar during a match, from (0, 0) at the lower left of the canvas to (1, 1).</summary>
    internal static readonly Vector2 MiddleInMatch = new(
        0.5f,
        1 + (GameplayPlace.Y - BarHeight / 2) / Camera.CanvasSize.Y
    );

    /// <summary>The outline keeps the text legible on the filled part of the bar.</summary>
    static readonly TextStyle PercentageStyle = TextStyles.Strong with
    {
        Size = 44,
        OutlineColour = Colour.White,
        OutlineWidth = 10,
    };

    readonly ProgressBar _bar;
    readonly Element _content;
    readonly Image _bestScoreMark;

    /// <summary>Gift icon at the end of the bar, which announces the bonus game after a victory.</summary>
    readonly Image _bonus;
    readonly Image _bonusCheck;
    readonly PercentageTextView _percentage;

    /// <summary>Parent of the bar during a match. Null until the bar moves to another screen for the first time.</summary>
    Element? _matchParent;
    bool _isShowing;
    float _bestPercent;
    Tween? _filling;

    public LevelProgressView(UiKit kit)
        : base("Level Progress Bar")
    {
        SetSize(new(FullWidth, BarHeight));
        AnchorToParent(new(0.5f, 1), GameplayPlace);
        Add(_content = new Element("Content"));
        _content.FillParent();
        _content.Add(_bar = kit.ProgressBar("Share", Palette.PlayerBlue, FullWidth, BarHeight));
        _bar.Add(_bestScoreMark = kit.Icon(BestScoreMark, BarHeight));
        _bestScoreMark.Object.IsActive = false;
        _bar.Add(_bonus = kit.Icon(Icons.Gift, BonusSize).On(new(1, 0.5f), x: 56));
        _bonus.Add(_bonusCheck = kit.Icon(Icons.CheckMark, BonusSize * 0.6f).On(new(0.8f, 0.2f)));
        _bonus.Object.IsActive = _bonusCheck.Object.IsActive = false;
        var text = kit.Text("", PercentageStyle, TextWidth, BarHeight);
        // The percentage stands beside the end of the fill, so it is not the label in the middle of the bar.
        _content.Add(text);
        _percentage = text.Object.Add(new PercentageTextView());
        _content.Object.IsActive = false;
    }

    public (int Min, int Max) BestMinMaxVisibleRange => (5, 100);

    public Vector3 PostFillPosition => _bar.Object.LocalToWorld(new(FillEndX, 0, 0));

    public Vector3 PostTextPosition => _percentage.Position;

    /// <summary>Returns the share that the bar shows now, from 0 to 1, even in the middle of an animation.</summary>
    public float GetValue() => _bar.FillFraction;

    /// <summary>Horizontal position of the end of the filled part, measured from the centre of the bar.</summary>
    protected float FillEndX => LandShareToX(_bar.FillFraction);

    protected virtual bool IsBarNarrowInMatch =>
        FeatureManager.Configuration.LevelProgressBar.Config.PositionB;

    public void Show(bool instantly)
    {
        if (_isShowing)
            return;
        _isShowing = true;
        _content.Object.IsActive = true;
        SlideContentTo(0, instantly ? 0 : SlideSeconds, onArrived: null);
    }

    public void Hide(bool instantly)
    {
        if (!_isShowing)
            return;
        _isShowing = false;
        SlideContentTo(HiddenOffset, instantly ? 0 : SlideSeconds, () =>
            _content.Object.IsActive = false
        );
    }

    /// <summary>Whether the bar shows the icon that announces the bonus game after a victory.</summary>
    protected virtual bool HasBonusGameIcon => FeatureManager.Configuration.BonusGame.IsEnabled;

    protected bool IsFillAnimating => _filling is { IsOver: false };

    /// <summary>Returns the horizontal position of a share (from 0 to 1) on the bar, measured from the bar's centre.</summary>
    protected float LandShareToX(float landShare) =>
        _bar.LocalArea.X + ProgressBar.FrameWidth + _bar.GetFillWidth(landShare);

    protected void AddToBar(Element element) => _bar.Add(element);

    public virtual void SetRect(LevelProgressViewType type, Element? place = null)
    {
        var isGameplay = type == LevelProgressViewType.Gameplay;
        _matchParent ??= ParentElement;
        (place ?? _matchParent)?.Add(this);
        if (place is not null)
            AnchorToParent(ElementLayout.Middle);
        else
            AnchorToParent(ElementLayout.Top, GameplayPlace);
        _bar.SetSize(new(isGameplay && IsBarNarrowInMatch ? SmallWidth : FullWidth, BarHeight));
        SetValue(GetValue());
        MoveBestScoreMark(_bestPercent);
        UpdateBonusGameIcon(isGameplay);
    }

    protected void UpdateBonusGameIcon(bool isInMatch) =>
        SetIconVisible(_bonus, isInMatch && HasBonusGameIcon, BonusSeconds);

    public virtual void SetValue(float share)
    {
        _bar.SetFillFraction(share);
        SetIconVisible(_bonusCheck, share >= 1, CheckSeconds);
        _percentage.Value = Maths.Round(share * 100);
        PlacePercentage();
    }

    public void SetValue(float share, float duration, Ease ease = Ease.OutQuad)
    {
        if (Maths.Round(share * 100) > _percentage.Value)
            PunchPercentageText();
        SetValueAsync(share, duration, isOverfill: false, ease)
            .Forget("Filling the progress bar of the match");
    }

    public virtual async Task SetValueAsync(
        float share,
        float duration,
        bool isOverfill = false,
        Ease ease = Ease.OutQuad
    )
    {
        _filling?.Kill();
        if (duration <= 0)
        {
            SetValue(share);
            return;
        }
        await (
            _filling = Tweens
                .To(GetValue, SetValue, share, duration)
                .Ease(ease)
                .WithTarget(this)
                .On(TimeSource.Unscaled)
        );
    }

    public void SetBest(float percent, float duration)
    {
        var (min, max) = BestMinMaxVisibleRange;
        _bestScoreMark.Object.IsActive = percent > min && percent < max;
        Tweens.Kill(_bestScoreMark);
        if (duration <= 0)
            MoveBestScoreMark(percent);
        else
            Tweens
                .FromTo(_bestPercent, percent, duration, MoveBestScoreMark)
                .WithTarget(_bestScoreMark)
                .On(TimeSource.Unscaled);
    }

    public void SetFillColour(Colour colour) => _bar.SetFillColour(colour);

    public void SetSortingOrder(int? order) => Order = order;

    /// <summary>Arrow that points down at the bar from above, so that it does not cover the percentage.</summary>
    static Picture BestScoreMark =>
        Picture.GetOrMake(
            "Best Mark",
            66,
            66,
            drawing =>
            {
                var head = Shape.Polygon(new(16, -24), new(50, -24), new(33, 4));
                drawing.Stroke(head, Palette.Ink, 8);
                drawing.Fill(head, Palette.Gold);
            },
            overhang: 32
        );

    void MoveBestScoreMark(float percent)
    {
        _bestPercent = percent;
        _bestScoreMark.LocalPosition = new(LandShareToX(percent / 100), 0, 0);
    }

    static void SetIconVisible(Image icon, bool isVisible, float seconds)
    {
        if (isVisible == icon.Object.IsActive)
            return;
        icon.Object.IsActive = isVisible;
        if (isVisible)
            icon.PopIn(seconds);
    }

    /// <summary>Puts the percentage behind the filled part, or inside its end if there is not enough room behind it.</summary>
    void PlacePercentage()
    {
        var beside = FillEndX + TextWidth / 2;
        var last = _bar.LocalArea.Right - TextWidth / 2 - ProgressBar.FrameWidth;
        var closest = FillEndX + _percentage.Text.TextSize.X / 2;
        var x = closest <= last ? Math.Min(beside, last) : FillEndX - TextWidth / 2;
        _percentage.Text.LocalPosition = new(x, 0, 0);
    }

    void PunchPercentageText()
    {
        Tweens.Kill(_percentage.Text, complete: true);
        _percentage
            .Text.PunchScale(BumpSize, BumpSeconds, elasticity: 0.2f)
            .On(TimeSource.Unscaled);
    }

    void SlideContentTo(float offsetY, float seconds, Action? onArrived)
    {
        Tweens.Kill(_content);
        var slide = Tweens
            .FromTo(_content.AnchoredPosition.Y, offsetY, seconds, SetContentOffset)
            .WithTarget(_content)
            .On(TimeSource.Unscaled)
            .OnComplete(() => onArrived?.Invoke());
        if (seconds <= 0)
            slide.Kill(complete: true);
    }

    void SetContentOffset(float offsetY)
    {
        _content.AnchoredPosition = new(0, offsetY);
        _content.Alpha = 1 - offsetY / HiddenOffset;
    }
}
