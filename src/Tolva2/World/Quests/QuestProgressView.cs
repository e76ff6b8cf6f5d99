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
    const float IconSize = 80;

    /// <summary>Distance of the icon and the ring from the middle, if the task has an icon.</summary>
    const float IconDistance = 50;

    /// <summary>Scale of the text on the bar of a task that is done, so that the check mark does not cover its end.</summary>
    const float VictoryTextScale = 0.92f;
    const float FillSeconds = 0.5f;
    const float CheckSeconds = 0.3f;
    const float CheckScale = 4;
    const float SecondsToConfetti = 0.2f;

    WorldV3ActiveQuestModel _quest = null!;
    readonly Label _taskText;
    readonly ProgressBar _bar;
    readonly Image _icon;
    readonly Image _emptyRing;
    readonly Image _check;

    public QuestProgressView(UiKit kit, float width)
        : base("Quest")
    {
        SetSize(new(width, PanelHeight));
        var back = new Image("Back");
        back.Picture = ControlPictures.Panel(Colour.White, 32);
        Add(back);
        back.FillParent();
        var words = TextStyles.Strong with { Size = 31, MinFontSize = 20 };
        Add(_taskText = kit.Text("", words, width - 2 * Margin, 76).At(ElementLayout.Top, y: -10));
        _bar = kit.ProgressBar("Quest progress", Palette.Green, width - 2 * Margin, BarHeight);
        Add(_bar.At(ElementLayout.Bottom, y: 18));
        Add(
            _icon = kit.Icon(Icons.EmptyRing, IconSize).On(ElementLayout.Bottom, -IconDistance, 44)
        );
        Add(_emptyRing = kit.Icon(Icons.EmptyRing, CheckSize).On(ElementLayout.Bottom, y: 42));
        Add(_check = kit.Icon(Icons.CheckMark, CheckSize).On(ElementLayout.BottomRight, -24, 42));
    }

    /// <param name="icon">Picture of the object that the task names, or null. Tasks with a progress bar have no room for it.</param>
    public void Show(WorldV3ActiveQuestModel quest, Picture? icon)
    {
        _quest = quest;
        _icon.Picture = icon;
        _emptyRing.AnchoredPosition = _emptyRing.AnchoredPosition with
        {
            X = icon is null ? 0 : IconDistance,
        };
        _check.Object.IsActive = false;
        Refresh(isAnimated: false);
    }

    /// <summary>
    /// Shows the current progress. When the task is done, a check mark appears, and the bar says that the country is won.
    /// </summary>
    public void Refresh(bool isAnimated = true)
    {
        _taskText.Text = _quest.Description;
        var task = _quest.TaskInstance;
        // A task with a single step has an empty ring instead of a progress bar until it is done.
        var hasBar = task.IsCompleted || task.RequiredCount > 1;
        _bar.Object.IsActive = hasBar;
        _emptyRing.Object.IsActive = !hasBar;
        _icon.Object.IsActive = !hasBar && _icon.Picture is not null;
        _bar.FillTo(task.CompletedFraction, isAnimated ? FillSeconds : 0);
        _bar.Label.Text =
            task.IsCompleted ? _quest.VictoryText
            : _quest.TaskModel.IsMeasuredInPercent ? $"{Math.Max(1, task.CurrentCount)}%"
            : $"{task.CurrentCount} / {task.RequiredCount}";
        _bar.Label.Object.LocalScale = new(task.IsCompleted ? VictoryTextScale : 1);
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
        (_check.Object.LocalScale, _check.Alpha) = (new(CheckScale), 0);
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
