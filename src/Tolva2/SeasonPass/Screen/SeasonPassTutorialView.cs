using Tolva2.Audio;
using Tolva2.Missions;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>Explains the season in three panels: missions bring shells, and shells bring rewards.</summary>
public sealed class SeasonPassTutorialView : StackPanel
{
    const float PanelWidth = 900;
    const float IconSize = 150;
    const float SecondsBeforeArrow = 0.5f;
    const float SecondsAfterArrow = 0.15f;

    /// <summary>The three panels, with an arrow between each and the next one.</summary>
    readonly List<Element> _steps = [];
    readonly Image _shell;
    readonly RaisedButton _doneButton;
    Coroutine? _appearance;

    public SeasonPassTutorialView(UiKit kit, Action onDone)
        : base("Explanation")
    {
        Spacing = 34;
        _shell = kit.Icon(Icons.Star, IconSize);
        AddPanel(kit, kit.Icon(MissionIcons.GetIcon(MissionMetrics.Plays), IconSize), 1);
        AddArrow(kit);
        AddPanel(kit, _shell, 2);
        AddArrow(kit);
        AddPanel(kit, kit.Icon(Icons.Gift, IconSize), 3);
        Add(_doneButton = kit.Button("LetsGo", Palette.Amber, onDone, 500, 150));
    }

    /// <summary>Shows the panels one after another.</summary>
    public void Show(SeasonViewConfig look)
    {
        _shell.Picture = look.CurrencyIcon;
        Object.IsActive = true;
        foreach (var step in _steps)
            step.Alpha = 0;
        _appearance?.Stop();
        _appearance = StartRoutine(Appear());
        _ = _doneButton.PopIn();
    }

    void AddPanel(UiKit kit, Image icon, int number)
    {
        var text = kit.Text(
            $"SeasonPass/tutorial_instruction_{number}",
            TextStyles.Strong with
            {
                Size = 52,
            },
            PanelWidth - IconSize - 110,
            140
        );
        _steps.Add(Add(kit.HorizontalPanel(PanelWidth, icon, text)));
    }

    void AddArrow(UiKit kit)
    {
        var arrow = Add(kit.Icon(Icons.Next, 70));
        arrow.Object.LocalDegreesAboutZ = -90;
        _steps.Add(arrow);
    }

    IEnumerator<Wait> Appear()
    {
        foreach (var step in _steps)
        {
            var isArrow = step is Image;
            step.Alpha = 1;
            _ = step.PopIn();
            Feedback.Play(isArrow ? "CharInfoScroll" : "Tap");
            Feedback.Play(HapticGroups.UiSmallImpact);
            if (step == _steps[^1])
                step.ThrowConfetti();
            yield return Wait.Seconds(
                isArrow ? SecondsAfterArrow : SecondsBeforeArrow,
                TimeSource.Unscaled
            );
        }
    }
}
