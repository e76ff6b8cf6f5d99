namespace Tolva2.Debugging;

/// <summary>
/// A part of the game that testers can look into and change. It adds a page to the menu once, usually when it starts:
/// <code>ServiceController.TryGet&lt;TolvaDebugger&gt;()?.Add(this, "World", order: -98);</code>
/// </summary>
public interface IDebuggable
{
    /// <summary>
    /// Lists the fields of the page. Called each time the menu opens, so that only what belongs to the moment stands there.
    /// While it is open, getters are asked again in each frame: nobody has to tell the menu that a value changed.
    /// </summary>
    void DrawDebuggerMenu(FieldGroup group);
}
