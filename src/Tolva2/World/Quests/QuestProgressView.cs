using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.World;

/// <summary>Panel that shows the task of a quest and the player's progress.</summary>
public sealed class QuestProgressView : Element
{
    const float PanelHeight = 152;
    const float Margin = 24;
    const float BarHeight = 46;
    const float CheckSize = 74;
    const float FillSeconds = 0.5f;
    const float CheckSeconds = 0.3f;
    const float CheckScale = 4;
    const float SecondsToConfetti = 0.2f;

    WorldV3ActiveQuestModel _quest = null!;
    readonly Label _taskText;
    readonly ProgressBar _bar;
    readonly Image _emptyRing;
    readonly Image _check;

    public QuestProgressView(UiKit kit, float width)
        : base("Quest")
    {
        SetSize(new(width, PanelHeight));
        this.AddBackground(ControlPictures.Panel(Colour.White, 32));
        var words = TextStyles.Strong with { Size = 31, MinFontSize = 20 };
        Add(_taskText = kit.Text("", words, width - 2 * Margin, 76).At(ElementLayout.Top, y: -10));
        _bar = kit.ProgressBar("Quest progress", Palette.Green, width - 2 * Margin, BarHeight);
        Add(_bar.At(ElementLayout.Bottom, y: 18));
        Add(_emptyRing = kit.Icon(Icons.EmptyRing, CheckSize).On(ElementLayout.Bottom, y: 42));
        Add(_check = kit.Icon(Icons.CheckMark, CheckSize));
    }

    public void Show(WorldV3ActiveQuestModel quest)
    {
        _quest = quest;
        // A task with a single step has a ring for the check mark instead of a progress bar.
        var isOneStep = quest.TaskInstance.RequiredCount == 1;
        _bar.Object.IsActive = !isOneStep;
        _emptyRing.Object.IsActive = isOneStep;
        if (isOneStep)
            _check.On(ElementLayout.Bottom, y: 42);
        else
            _check.On(ElementLayout.BottomRight, -24, 42);
        _check.Object.IsActive = false;
        Refresh(isAnimated: false);
    }

    /// <summary>Shows the current progress. When the task is done, a check mark appears.</summary>
    public void Refresh(bool isAnimated = true)
    {
        _taskText.Text = _quest.Description;
        var task = _quest.TaskInstance;
        _bar.FillTo(task.CompletedFraction, isAnimated ? FillSeconds : 0);
        var count = task.IsCompleted ? task.RequiredCount : task.CurrentCount;
        _bar.Label.Text = _quest.TaskModel.IsMeasuredInPercent
            ? $"{Math.Max(1, count)}%"
            : $"{count} / {task.RequiredCount}";
        if (task.IsCompleted && !_check.Object.IsActive)
            ShowCheckmark(isAnimated);
    }

    void ShowCheckmark(bool isAnimated)
    {
        _check.Object.IsActive = true;
        if (!isAnimated)
            return;
        Feedback.Play(HapticGroups.Unlock);
        Feedback.Play("LandCompleted");
        _check.Object.LocalScale = new(CheckScale);
        _check.Alpha = 0;
        _check.FadeTo(1, CheckSeconds);
        _check.GrowTo(1, CheckSeconds, Ease.OutBounce);
        DelayedCall.After(
            SecondsToConfetti,
            _check.ThrowConfetti,
            TimeSource.Unscaled,
            owner: this
        );
    }
}
