using Tolva2.Audio;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>How much was collected, and what that brings.</summary>
public sealed class CollectToWinScreenView : EventScreenView
{
    const float BubbleDistance = 214;
    const float ThingSize = 240;
    const float BubbleDelay = 0.06f;
    const float FillSeconds = 0.6f;

    readonly List<CollectToWinPrizeBubbleView> _bubbles = [];

    CollectToWinModel _model = null!;
    CollectToWinFillbarView _bar = null!;
    Image _thing = null!;

    protected internal override Element Build(Kit kit)
    {
        _model = ServiceController.Get<CollectToWinController>().Model;
        var height = _model.Goals.Length * BubbleDistance;
        var list = kit.Layers(
            _bar = CollectToWinFillbarView.Make(kit, height).At(Vector2.Zero, x: 60)
        );
        list.SetSize(new(984, height + BubbleDistance / 2));
        for (var i = 0; i < _model.Goals.Length; i++)
        {
            var bubble = CollectToWinPrizeBubbleView.Make(kit);
            list.Add(bubble.On(BottomRight, -bubble.Width / 2, (i + 1) * BubbleDistance));
            _bubbles.Add(bubble);
        }
        var picture = kit.Layers(
            _thing = kit.Icon(Icons.Gift, ThingSize).At(Top),
            kit.Text("Collecting/Hint", TextStyles.Caption with { Size = 40 }, 900, 60).At(Bottom)
        );
        picture.SetSize(new(900, 330));
        _thing.Object.Add(new UIBumpAnimation { Height = 16, Duration = 0.5f });
        return Arrange(kit, picture, list.FollowTextDirection());
    }

    /// <param name="seen">The count when the player was here last.</param>
    /// <param name="firstNew">The first goal that was not claimed before.</param>
    /// <param name="rewards">Of this goal and those after it; paid already.</param>
    internal void Show(
        CollectToWinController collecting,
        CollectToWinThemeModel theme,
        int seen,
        int firstNew,
        IReadOnlyList<PaidPrizes> rewards
    )
    {
        Present(theme.Title, collecting.EndDate, theme.Light, theme.Foot, theme.Thing);
        _thing.Picture = theme.Thing;
        _bar.SetColour(theme.Colour);
        _bar.SetValue(_model.CalculateProgress(seen), seen);
        for (var i = 0; i < _bubbles.Count; i++)
            _bubbles[i]
                .SetContent(
                    theme.Thing,
                    _model.Goals[i],
                    i >= firstNew && i < firstNew + rewards.Count
                        ? rewards[i - firstNew].All
                        : CollectToWinController.RewardsOf(i),
                    isClaimed: i < firstNew
                );
        Play(() => Tell(seen, collecting.Count, firstNew, rewards));
    }

    async Task Tell(int seen, int count, int firstNew, IReadOnlyList<PaidPrizes> rewards)
    {
        foreach (var bubble in _bubbles)
        {
            _ = bubble.PopIn();
            await Pause(BubbleDelay);
        }
        if (count > seen)
        {
            Feedback.Vibrate(FillSeconds);
            await See(_bar.AnimateValue(_model.CalculateProgress(count), count, FillSeconds));
        }
        for (var i = 0; i < rewards.Count; i++)
            await HandOver(rewards[i], _bubbles[firstNew + i].PrizeViews);
    }
}
