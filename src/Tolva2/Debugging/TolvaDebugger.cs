using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Knows the pages of the testers' menu, and opens it. Nothing is put together before somebody looks.</summary>
public sealed class TolvaDebugger : Component, IService
{
    const Key MenuKey = Key.F1;

    readonly List<(IDebuggable Owner, string Title, int Order)> _pages = [];

    /// <summary>Whether the menu can be opened at all; players never see it.</summary>
    public static bool IsDebuggerMenuAvailable { get; set; }

    /// <summary>
    /// Adds a page. The smallest order comes first; among equals, whoever came first. Each class has one page, which belongs to
    /// the object that came last.
    /// </summary>
    /// <param name="title">The name of the owner's class, if it is empty.</param>
    public void Add(IDebuggable owner, string title = "", int order = 0)
    {
        _pages.RemoveAll(page => page.Owner.GetType() == owner.GetType());
        _pages.Add((owner, title == "" ? owner.GetType().Name : title, order));
    }

    /// <summary>Whoever is destroyed loses its page by itself; others say when they end.</summary>
    public void Remove(IDebuggable owner) => _pages.RemoveAll(page => page.Owner == owner);

    public IEnumerable<string> Titles => SortedPages.Select(page => page.Title);

    IEnumerable<(IDebuggable Owner, string Title, int Order)> SortedPages =>
        _pages.Where(page => page.Owner.IsAlive()).OrderBy(page => page.Order);

    /// <summary>Every page as it is now.</summary>
    public FieldGroup[] Draw() => [.. SortedPages.Select(page => Draw(page.Owner, page.Title))];

    /// <summary>The page of this name as it is now; scripts leave out blanks and signs.</summary>
    public FieldGroup? Draw(string title) =>
        SortedPages.FirstOrDefault(page => MatchesName(page.Title, title))
            is ({ } owner, var name, _)
            ? Draw(owner, name)
            : null;

    /// <summary>Whether a word means this name; blanks, signs and capitals do not count.</summary>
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

    /// <summary>A page that fails keeps the fields that it had until then.</summary>
    static FieldGroup Draw(IDebuggable owner, string title)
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
