using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Screen of the event in which the player collects objects. It shows the progress and the rewards.</summary>
public sealed class CollectToWinScreenView : EventScreenView
{
    const float BubbleDelay = 0.06f;
    const float WalkSeconds = 0.8f;

    readonly CollectToWinModel _model;
    readonly CollectToWinPathView _path;

    public CollectToWinScreenView()
    {
        var kit = new UiKit();
        _model = ServiceController.Get<CollectToWinController>().Model;
        _path = new CollectToWinPathView(kit, IslandView, MakeHeading(kit), _model.Goals.Length);
        SubtitleKey = "EventButton/Collecting";
        SetContent(AddFrame(kit, _path));
    }

    protected override Element MainContent => _path;

    /// <summary>Shows the event, and animates what the player has collected and won since the last time.</summary>
    /// <param name="seenCount">How many objects the player had collected when they last opened this screen.</param>
    /// <param name="firstNewGoal">Index of the first goal whose reward the player had not received before.</param>
    /// <param name="rewards">
    /// New rewards, one entry per goal from <paramref name="firstNewGoal"/>. The player already owns them.
    /// </param>
    internal void Show(
        CollectToWinController collecting,
        CollectToWinThemeModel theme,
        int seenCount,
        int firstNewGoal,
        IReadOnlyList<GrantedPrizes> rewards
    )
    {
        SetEventDetails(
            theme.Title,
            collecting.EndDate,
            theme.Id switch
            {
                "Winter" => SkyColours.Aurora,
                "Autumn" => SkyColours.Sunset,
                _ => SkyColours.Noon,
            }
        );
        _path.Show(theme);
        _path.SetProgress(_model.CalculateProgress(seenCount), seenCount);
        for (var i = 0; i < _path.Bubbles.Count; i++)
            _path
                .Bubbles[i]
                .SetContent(
                    theme.CollectibleIcon,
                    _model.Goals[i],
                    i >= firstNewGoal && i < firstNewGoal + rewards.Count
                        ? rewards[i - firstNewGoal].All
                        : CollectToWinController.GetGoalRewards(i),
                    isClaimed: i < firstNewGoal,
                    isNext: i <= firstNewGoal + rewards.Count
                );
        Play(() => AnimateProgressAndRewards(seenCount, collecting.Count, firstNewGoal, rewards));
    }

    async Task AnimateProgressAndRewards(
        int seenCount,
        int count,
        int firstNewGoal,
        IReadOnlyList<GrantedPrizes> rewards
    )
    {
        foreach (var bubble in _path.Bubbles)
        {
            _ = bubble.PopIn();
            await Pause(BubbleDelay);
        }
        if (count > seenCount)
        {
            Feedback.Vibrate(WalkSeconds);
            var progress = _model.CalculateProgress(count);
            await WaitFor(_path.AnimateProgress(progress, count, WalkSeconds));
        }
        for (var i = 0; i < rewards.Count; i++)
            await AnimatePrizeClaim(rewards[i], _path.Bubbles[firstNewGoal + i].PrizeViews);
    }
}
