using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>The testers' menu: every page that the game has now, as sections that open and close. The game stands still meanwhile.</summary>
public sealed class DebuggerMenu : UIPopupView
{
    protected override bool PausesGame => true;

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

    protected internal override Element Build(UiKit kit) =>
        DebuggerColumns.Make(
            kit,
            GoBack,
            [
                .. ServiceController
                    .Get<TolvaDebugger>()
                    .Draw()
                    .Where(page => page.Fields.Count > 0)
                    .Select(page => DebuggerSection.Make(kit, page)),
            ]
        );
}
