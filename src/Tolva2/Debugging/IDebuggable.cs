namespace Tolva2.Debugging;

/// <summary>
/// A part of the game that has a page in the debug menu. It adds the page once, usually when it starts:
/// <code>ServiceController.TryGet&lt;TolvaDebugger&gt;()?.Add(this, "World", order: -98);</code>
/// </summary>
public interface IDebuggable
{
    /// <summary>
    /// Adds the fields of the page. Called each time the menu opens, so the fields may depend on the state of the game. While the
    /// menu is open, it calls the getters of the fields in each frame to show the current values.
    /// </summary>
    void DrawDebuggerMenu(FieldGroup group);
}
