using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Progress bar at the top of the screen: the player's share of the arena, and the prizes for a larger share.</summary>
public sealed class GameplayMilestonesLevelProgressView : LevelProgressView
{
    const float DelayBetween = 0.15f;
    const float BlinkDelay = 0.08f;
    const float PulseScale = 1.06f;
    const float PulseSeconds = 0.3f;

    /// <summary>Smallest growth of the progress bar that makes its end glow, as a fraction of the bar's length.</summary>
    const float VisibleGrowth = 0.01f;

    readonly List<GameplayMilestonesPrizeView> _marks = [];

    readonly Image _glow;
    Sequence? _pulse;

    public GameplayMilestonesLevelProgressView(UiKit kit)
        : base(kit)
    {
        AddToBar(_glow = kit.Icon(Glow, Glow.Size.Y));
        _glow.Alpha = 0;
    }

    public bool HasUnreachedPrizes => _marks.Exists(mark => !mark.Prize.Reached);

    protected override bool HasBonusGameIcon =>
        base.HasBonusGameIcon && !_marks.Exists(mark => mark.Prize.IsBonusGame);

    /// <summary>Always false, because a small progress bar has no room for prizes.</summary>
    protected override bool IsBarNarrowInMatch => false;

    public void SetPrizes(IReadOnlyList<GameplayMilestonesPrize> prizes)
    {
        foreach (var old in _marks)
            old.Object.Destroy();
        _marks.Clear();
        foreach (var prize in prizes)
        {
            var mark = new GameplayMilestonesPrizeView(prize);
            AddToBar(mark);
            mark.SetHorizontalPosition(LandShareToX(prize.Position));
            mark.Appear(_marks.Count * DelayBetween);
            _marks.Add(mark);
        }
        UpdateBonusGameIcon(isInMatch: true);
        HighlightNextPrize();
    }

    public void PrizeReached(GameplayMilestonesPrize prize)
    {
        HighlightNextPrize();
        Find(prize)?.OnReach(used: prize.IsPowerup);
        _pulse?.Kill();
        _pulse = Tweens
            .Sequence()
            .Append(this.GrowTo(PulseScale, PulseSeconds, Ease.OutSine))
            .Append(this.GrowTo(1, PulseSeconds, Ease.InSine))
            .WithTarget(Object)
            .On(TimeSource.Unscaled);
    }

    public void PrizeLose(GameplayMilestonesPrize prize)
    {
        Find(prize)?.OnLost();
        HighlightNextPrize();
    }

    /// <summary>Makes the prizes that can still be won blink, one after another.</summary>
    public void BlinkPrizes()
    {
        var open = _marks.Where(mark => !mark.Prize.Reached).OrderBy(mark => mark.Prize.Position);
        foreach (var (i, mark) in open.Index())
            mark.Blink(i * BlinkDelay);
    }

    /// <summary>Hides all prizes except those that the player has won and will receive after the match.</summary>
    public void ShowOnlyWonPrizes()
    {
        foreach (var mark in _marks)
            mark.Object.IsActive =
                mark.Prize.Reached && mark.Prize.CurrencyAmount.Currency != Currency.None;
    }

    /// <summary>Removes the icon of a prize from the bar and returns the icon, or null if the prize has none.</summary>
    public Element? RemovePrizeIcon(GameplayMilestonesPrize prize)
    {
        var mark = Find(prize);
        mark?.ShrinkAndHide();
        return mark;
    }

    public override void SetRect(LevelProgressViewType type, Element? place = null)
    {
        base.SetRect(type, place);
        foreach (var mark in _marks)
            mark.SetHorizontalPosition(LandShareToX(mark.Prize.Position));
    }

    public override void SetValue(float share)
    {
        base.SetValue(share);
        _glow.LocalPosition = new(FillEndX, 0, 0);
    }

    public override async Task SetValueAsync(
        float share,
        float duration,
        bool isOverfill = false,
        Ease ease = Ease.OutQuad
    )
    {
        if (duration > 0 && share > GetValue() + VisibleGrowth)
            FadeGlowTo(1, 1);
        await base.SetValueAsync(share, duration, isOverfill, ease);
        if (!IsFillAnimating)
            FadeGlowTo(0, 0.25f);
    }

    void FadeGlowTo(float alpha, float seconds)
    {
        Tweens.Kill(_glow);
        _glow.FadeTo(alpha, seconds);
    }

    GameplayMilestonesPrizeView? Find(GameplayMilestonesPrize prize) =>
        _marks.Find(mark => mark.Prize == prize);

    /// <summary>Makes the nearest prize that the player has not reached yet bob up and down.</summary>
    void HighlightNextPrize()
    {
        var next = _marks
            .Where(mark => !mark.Prize.Reached)
            .MinBy(mark => Math.Abs(mark.Prize.Position - GetValue()));
        foreach (var mark in _marks)
            mark.SetBobbing(mark == next);
    }

    static Picture Glow => Picture.GetOrMake("Bar Glow", 100, 100, drawing =>
        {
            drawing.FillRadialGradient(
                Shape.Circle(50, 50, 50),
                Colour.White.WithAlpha(0.9f),
                Colour.Clear
            );
        });
}
