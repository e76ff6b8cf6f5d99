using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Presentation;

/// <summary>Notification that shows the progress of the current quest during the whole match.</summary>
public sealed class GameplayQuestView : GameplayNotificationView
{
    const float PanelWidth = 380;

    readonly CachedService<WorldMapQuestTaskManager> _tasks = new();
    readonly CachedService<WorldQuestController> _quests = new();

    readonly QuestProgressView _task;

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
        _task.Show(quest);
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

    void Refresh() => _task.Refresh();
}
