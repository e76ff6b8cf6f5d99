using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Collects the pages of the debug menu, and opens the menu with F1. Pages are built only when it opens.</summary>
public sealed class TolvaDebugger : Component, IService
{
    const Key MenuKey = Key.F1;

    readonly List<(IDebuggable Owner, string Title, int Order)> _pages = [];

    /// <summary>Whether F1 opens the debug menu. Players do not have this menu.</summary>
    public static bool IsDebuggerMenuAvailable { get; set; }

    /// <summary>
    /// Adds a page to the debug menu. Pages with a lower order come first. Each class has only one page, so a new owner replaces
    /// an older one of the same class.
    /// </summary>
    /// <param name="title">Title of the page. If it is empty, the name of the owner's class is used.</param>
    public void Add(IDebuggable owner, string title = "", int order = 0)
    {
        _pages.RemoveAll(page => page.Owner.GetType() == owner.GetType());
        _pages.Add((owner, title == "" ? owner.GetType().Name : title, order));
    }

    /// <summary>Removes the owner's page. Components need not call this, because their page disappears with them.</summary>
    public void Remove(IDebuggable owner) => _pages.RemoveAll(page => page.Owner == owner);

    public IEnumerable<string> Titles => SortedPages.Select(page => page.Title);

    IEnumerable<(IDebuggable Owner, string Title, int Order)> SortedPages =>
        _pages.Where(page => page.Owner.IsAlive()).OrderBy(page => page.Order);

    /// <summary>Builds all pages of the debug menu.</summary>
    public FieldGroup[] Draw() =>
        [.. SortedPages.Select(page => BuildPage(page.Owner, page.Title))];

    /// <summary>Builds the page with this title, or returns null. Ignores case, spaces and punctuation.</summary>
    public FieldGroup? BuildPage(string title) =>
        SortedPages.FirstOrDefault(page => MatchesName(page.Title, title))
            is ({ } owner, var name, _)
            ? BuildPage(owner, name)
            : null;

    /// <summary>Whether two names are equal except for case, spaces and punctuation.</summary>
    internal static bool MatchesName(string name, string typedName)
    {
        return KeepLettersAndDigits(name)
            .Equals(KeepLettersAndDigits(typedName), StringComparison.OrdinalIgnoreCase);

        static string KeepLettersAndDigits(string text) =>
            string.Concat(text.Where(char.IsLetterOrDigit));
    }

    protected override void OnUpdate()
    {
        if (IsDebuggerMenuAvailable && Input.WasPressed(MenuKey))
            ServiceController.TryGet<UIController>()?.GetPopupSync<DebuggerMenu>()?.Toggle();
    }

    /// <summary>Builds a page. If the owner throws an exception, the page contains the fields that were added before.</summary>
    static FieldGroup BuildPage(IDebuggable owner, string title)
    {
        var group = new FieldGroup(title);
        try
        {
            owner.DrawDebuggerMenu(group);
        }
        catch (Exception e)
        {
            TolvaLogger.LogError($"Error while drawing '{title}'", LogCategory.Debugger, e);
        }
        return group;
    }
}
