using Tolva2.Audio;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Screen of the event in which the player collects objects. It shows the progress and the rewards.</summary>
public sealed class CollectToWinScreenView : EventScreenView
{
    const float BubbleDistance = 214;
    const float ListWidth = 984;
    const float IconSize = 240;
    const float BubbleDelay = 0.06f;
    const float FillSeconds = 0.5f;

    readonly List<CollectToWinPrizeBubbleView> _bubbles = [];

    readonly CollectToWinModel _model;
    readonly CollectToWinFillbarView _bar;
    readonly Image _icon;

    public CollectToWinScreenView()
    {
        var kit = new UiKit();
        _model = ServiceController.Get<CollectToWinController>().Model;
        var height =
            (_model.Goals.Length - 1) * BubbleDistance + CollectToWinPrizeBubbleView.PanelHeight;
        MainContent = kit.Layers(
            _bar = new CollectToWinFillbarView(kit, height).At(Vector2.Zero, x: 60)
        );
        MainContent.SetSize(new(ListWidth, height));
        for (var i = 0; i < _model.Goals.Length; i++)
        {
            var bubble = new CollectToWinPrizeBubbleView(kit);
            MainContent.Add(
                bubble.On(BottomRight, -bubble.Width / 2, i * BubbleDistance + bubble.Height / 2)
            );
            _bubbles.Add(bubble);
        }
        MainContent.FollowTextDirection();
        var picture = kit.Layers(
            _icon = kit.Icon(Icons.Gift, IconSize).At(Top),
            kit.Text("Collecting/Hint", TextStyles.OnPicture(40), 900, 60).At(Bottom)
        );
        picture.SetSize(new(900, 330));
        _icon.Object.Add(new UIBumpAnimation { Height = 16, Duration = 0.5f });
        SetContent(BuildSplitLayout(kit, picture));
    }

    protected override Element MainContent { get; }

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
        SetEventDetails(theme.Title, collecting.EndDate);
        Background.Theme = ScreenTheme.Make(theme.Colour);
        _icon.Picture = theme.CollectibleIcon;
        _bar.SetFillColour(theme.Colour);
        _bar.SetValue(_model.CalculateProgress(seenCount), seenCount);
        for (var i = 0; i < _bubbles.Count; i++)
            _bubbles[i]
                .SetContent(
                    theme.CollectibleIcon,
                    _model.Goals[i],
                    i >= firstNewGoal && i < firstNewGoal + rewards.Count
                        ? rewards[i - firstNewGoal].All
                        : CollectToWinController.GetGoalRewards(i),
                    isClaimed: i < firstNewGoal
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
        foreach (var bubble in _bubbles)
        {
            _ = bubble.PopIn();
            await Pause(BubbleDelay);
        }
        if (count > seenCount)
        {
            Feedback.Vibrate(FillSeconds);
            await WaitFor(_bar.AnimateValue(_model.CalculateProgress(count), count, FillSeconds));
        }
        for (var i = 0; i < rewards.Count; i++)
            await AnimatePrizeClaim(rewards[i], _bubbles[firstNewGoal + i].PrizeViews);
    }
}
