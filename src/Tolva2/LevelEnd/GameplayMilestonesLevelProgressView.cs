using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The bar of the painted share, with the prizes of the match at their places.</summary>
public sealed class GameplayMilestonesLevelProgressView : LevelProgressView
{
    const float DelayBetween = 0.15f;
    const float BlinkDelay = 0.08f;

    readonly List<GameplayMilestonesPrizeView> _marks = [];

    public bool HasOpenPrizes => _marks.Exists(mark => !mark.Prize.Reached);

    public static GameplayMilestonesLevelProgressView Make(Element holder)
    {
        var view = Make<GameplayMilestonesLevelProgressView>(new Kit());
        holder.Add(view);
        return view;
    }

    public void SetPrizes(IReadOnlyList<GameplayMilestonesPrize> prizes)
    {
        foreach (var old in _marks)
            old.Object.Destroy();
        _marks.Clear();
        foreach (var prize in prizes)
        {
            var mark = GameplayMilestonesPrizeView.Make(prize);
            AddToBar(mark);
            mark.PlaceAt(PlaceOf(prize.Position));
            mark.Appear(_marks.Count * DelayBetween);
            _marks.Add(mark);
        }
        PointAtNext();
    }

    /// <summary>The prize was reached, or lost again.</summary>
    public void ShowReached(GameplayMilestonesPrize prize)
    {
        PointAtNext();
        _marks.Find(mark => mark.Prize == prize)?.ShowReached();
    }

    /// <summary>Reminds the player of what is still to be won.</summary>
    public void BlinkPrizes()
    {
        var delay = 0f;
        foreach (var mark in _marks)
            if (!mark.Prize.Reached)
                mark.Blink(delay += BlinkDelay);
    }

    public override void SetRect(LevelProgressViewType type)
    {
        base.SetRect(type);
        foreach (var mark in _marks)
            mark.PlaceAt(PlaceOf(mark.Prize.Position));
    }

    /// <summary>The nearest prize that is still to be won bobs.</summary>
    void PointAtNext()
    {
        var next = _marks
            .Where(mark => !mark.Prize.Reached)
            .MinBy(mark => Math.Abs(mark.Prize.Position - GetValue()));
        foreach (var mark in _marks)
            mark.Bob(mark == next);
    }
}
