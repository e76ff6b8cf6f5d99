using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Presentation;

/// <summary>Notification that shows the progress of the current quest during the whole match.</summary>
public sealed class GameplayQuestView : GameplayNotificationView
{
    const float PanelWidth = 380;

    /// <summary>
    /// How far the panel moves to the right in a narrow window, to fit between the leaderboard and the counters.
    /// </summary>
    const float OffsetX = 49;

    /// <summary>Seconds from the end of the task until the headline appears. By then, the check mark has landed.</summary>
    const float SecondsToHeadline = 0.4f;
    const float HeadlineSeconds = 2;
    const float HeadlineStrength = 0.3f;

    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly CachedService<WorldMapQuestTaskManager> _tasks = new();
    readonly CachedService<WorldQuestController> _quests = new();

    readonly QuestProgressView _task;
    bool _isWon;

    public GameplayQuestView(UiKit kit)
        : base("QuestBanner")
    {
        ShouldStayOnScreen = true;
        Add(_task = new QuestProgressView(kit, PanelWidth).On(ElementLayout.Middle));
        SetSize(_task.Size);
    }

    public override void Activate()
    {
        if (
            _quests.Get()
            is not {
                IsQuestBeingPlayedNow: true,
                LatestQuest: { TaskModel.IsVisibleDuringGameplay: true } quest
            }
        )
            return;
        _isWon = quest.TaskInstance.IsCompleted;
        _task.Show(quest, QuestIcons.Find(quest.TaskModel.Task));
        Object.GetInParents<GameplayNotificationController>()?.Enqueue(this);
    }

    public override void Play()
    {
        base.Play();
        _tasks.Get().OnWorldMapQuestTaskProgressUpdated += Refresh;
        Localization.Changed += Refresh;
        _task.PopIn();
    }

    public override void Deactivate()
    {
        _tasks.Get().OnWorldMapQuestTaskProgressUpdated -= Refresh;
        Localization.Changed -= Refresh;
        Hide();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var beside = (FullWidthElement.WindowWidth - Camera.CanvasSize.X) / 2;
        _task.AnchoredPosition = new(MathF.Max(0, OffsetX - beside), 0);
    }

    void Refresh()
    {
        _task.Refresh();
        if (_isWon || _tasks.Get().ActiveTask is not { IsCompleted: true })
            return;
        _isWon = true;
        DelayedCall.After(SecondsToHeadline, CelebrateVictory, TimeSource.Unscaled, owner: this);
    }

    /// <summary>Says that the country is won, because the match goes on. A full country has a celebration of its own.</summary>
    void CelebrateVictory()
    {
        if (
            !Object.IsActiveInHierarchy
            || _quests.Get().LatestQuest is not { IsInstantWin: false } quest
            || IGameModeController.Current is { MainPlayer.IsDead: true }
        )
            return;
        _headlines
            .Get()
            .ShowTextEffect(
                new(
                    quest.VictoryText,
                    Palette.Gold,
                    HeadlineStrength,
                    HeadlineSeconds,
                    IsInterruptable: false
                )
            );
    }
}
