using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>The testers' menu: every page that the game has now, as sections that open and close. The game stands still meanwhile.</summary>
public sealed class DebuggerMenu : UIPopupView
{
    readonly List<DebuggerSection> _sections = [];

    protected override bool HoldsTime => true;

    public void Toggle()
    {
        // While it fades away, it comes back.
        if (Content.Object.IsActive && IsInteractive)
            GoBack();
        else
            Open(useTransition: true);
    }

    /// <summary>It lies over whatever else is open, and leaves that as it is.</summary>
    public override void GoBack() => Close(useTransition: true);

    protected internal override Element Build(Kit kit)
    {
        foreach (var page in ServiceController.Get<TolvaDebugger>()!.Draw())
            if (page.Fields.Count > 0)
                _sections.Add(DebuggerSection.Make(kit, page));
        return DebuggerColumns.Make(kit, GoBack, _sections);
    }
}
