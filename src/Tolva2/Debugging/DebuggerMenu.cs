using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Debug menu for testers, with one section for each debug page. It pauses the game.</summary>
public sealed class DebuggerMenu : UIPopupView
{
    public DebuggerMenu()
    {
        var kit = new UiKit();
        SetContent(
            new DebuggerColumns(
                kit,
                GoBack,
                [
                    .. ServiceController
                        .Get<TolvaDebugger>()
                        .Draw()
                        .Where(page => page.Fields.Count > 0)
                        .Select(page => new DebuggerSection(kit, page)),
                ]
            )
        );
    }

    protected override bool PausesGame => true;

    public void Toggle()
    {
        // While the menu fades out, it is not interactive. The key then opens it again.
        if (Content.Object.IsActive && IsInteractive)
            GoBack();
        else
            Open(useTransition: true);
    }

    /// <summary>Closes only this menu. A popup below it stays open.</summary>
    public override void GoBack() => Close(useTransition: true);
}
