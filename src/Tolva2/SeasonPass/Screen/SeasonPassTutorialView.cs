using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>Tells in three pictures how a season goes: missions bring shells, and shells bring rewards.</summary>
public sealed class SeasonPassTutorialView : Element
{
    const float PanelWidth = 900;
    const float IconSize = 150;
    const float SecondsBetween = 0.5f;

    readonly Element[] _parts = new Element[3];
    Image _shell = null!;
    PressButton _done = null!;
    Routine? _appearance;

    public static SeasonPassTutorialView Make(Kit kit, Vector2 size, Action done)
    {
        var view = New<SeasonPassTutorialView>("Explanation");
        view.SetSize(size);
        view._shell = kit.Icon(Icons.Star, IconSize);
        Image[] icons =
        [
            kit.Icon(MissionIcons.Of(Tolva2.Missions.MissionMetrics.Plays), IconSize),
            view._shell,
            kit.Icon(Icons.Gift, IconSize),
        ];
        for (var i = 0; i < icons.Length; i++)
            view._parts[i] = kit.Panel(
                PanelWidth,
                icons[i],
                kit.Text(
                    $"SeasonPass/tutorial_instruction_{i + 1}",
                    Lettering.Strong with
                    {
                        Size = 52,
                    },
                    PanelWidth - IconSize - 110,
                    140
                )
            );
        var column = kit.Column([
            .. view._parts,
            view._done = kit.Button("LetsGo", Palette.Go, done, 500, 160),
        ]);
        column.Spacing = 30;
        view.Add(column);
        return view;
    }

    /// <summary>One after another.</summary>
    public void Show(SeasonViewConfig look)
    {
        _shell.Picture = look.CurrencyIcon;
        Object.IsActive = true;
        foreach (var part in _parts)
            part.Alpha = 0;
        _appearance?.Stop();
        _appearance = StartRoutine(Appear());
        _ = _done.PopIn();
    }

    IEnumerator<Wait> Appear()
    {
        foreach (var part in _parts)
        {
            part.Alpha = 1;
            _ = part.PopIn();
            Feedback.Play("Tap");
            yield return Wait.Seconds(SecondsBetween, Pace.Unscaled);
        }
    }
}
