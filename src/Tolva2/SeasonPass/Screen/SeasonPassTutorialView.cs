using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>Explains the season in three panels: missions bring shells, and shells bring rewards.</summary>
public sealed class SeasonPassTutorialView : Element
{
    const float PanelWidth = 900;
    const float IconSize = 150;
    const float ArrowSize = 70;
    const float DownDegrees = -90;
    const float SecondsBeforeArrow = 0.5f;
    const float SecondsAfterArrow = 0.15f;

    readonly Element[] _panels = new Element[3];

    /// <summary>The arrows that lead from each panel to the next one.</summary>
    readonly Image[] _arrows = new Image[2];
    readonly Image _gift;
    readonly Image _shell;
    readonly RaisedButton _doneButton;
    Coroutine? _appearance;

    public SeasonPassTutorialView(UiKit kit, Vector2 size, Action onDone)
        : base("Explanation")
    {
        SetSize(size);
        _shell = kit.Icon(Icons.Star, IconSize);
        Image[] icons =
        [
            kit.Icon(MissionIcons.GetIcon(Tolva2.Missions.MissionMetrics.Plays), IconSize),
            _shell,
            _gift = kit.Icon(Icons.Gift, IconSize),
        ];
        for (var i = 0; i < icons.Length; i++)
            _panels[i] = kit.HorizontalPanel(
                PanelWidth,
                icons[i],
                kit.Text(
                    $"SeasonPass/tutorial_instruction_{i + 1}",
                    TextStyles.Strong with
                    {
                        Size = 52,
                    },
                    PanelWidth - IconSize - 110,
                    140
                )
            );
        for (var i = 0; i < _arrows.Length; i++)
        {
            _arrows[i] = kit.Icon(Icons.Next, ArrowSize);
            _arrows[i].Object.LocalDegreesAboutZ = DownDegrees;
        }
        var story = kit.Column(_panels[0], _arrows[0], _panels[1], _arrows[1], _panels[2]);
        story.Spacing = 8;
        var page = kit.Column(
            story,
            _doneButton = kit.Button("LetsGo", Palette.Amber, onDone, 500, 150)
        );
        page.Spacing = 70;
        Add(page);
    }

    /// <summary>Shows the panels one after another.</summary>
    public void Show(SeasonViewConfig look)
    {
        _shell.Picture = look.CurrencyIcon;
        Object.IsActive = true;
        foreach (var part in (Element[])[.. _panels, .. _arrows])
            part.Alpha = 0;
        _appearance?.Stop();
        _appearance = StartRoutine(Appear());
        _ = _doneButton.PopIn();
    }

    IEnumerator<Wait> Appear()
    {
        for (var i = 0; i < _panels.Length; i++)
        {
            Show(_panels[i], "Tap");
            yield return Wait.Seconds(SecondsBeforeArrow, TimeSource.Unscaled);
            if (i == _arrows.Length)
                break;
            Show(_arrows[i], "CharInfoScroll");
            yield return Wait.Seconds(SecondsAfterArrow, TimeSource.Unscaled);
        }
        _gift.ThrowConfetti();
    }

    static void Show(Element part, string sound)
    {
        part.Alpha = 1;
        _ = part.PopIn();
        Feedback.Play(sound);
        Feedback.Play(HapticGroups.UiSmallImpact);
    }
}
