namespace Tolva2.Debugging;

/// <summary>Panel with a text for testers that stays on screen during a match and is updated several times a second.</summary>
public static class DebugReadout
{
    const float UpdateInterval = 0.25f;

    static DraggableUI? _panel;

    public static bool IsShown => _panel.IsAlive();

    /// <summary>Shows a panel with a text. It replaces the panel that was shown before.</summary>
    /// <param name="getText">Returns the text. Null removes the panel.</param>
    public static void Show(Func<string>? getText)
    {
        _panel.AliveOrNull()?.DestroyWithCanvas();
        _panel = getText is null ? null : DraggableUI.MakeWithCanvas("Readout", new(410, 220));
        _panel?.StartRoutine(UpdateTextRepeatedly(_panel.Text, getText!));
    }

    static IEnumerator<Wait> UpdateTextRepeatedly(Label label, Func<string> getText)
    {
        while (true)
        {
            label.Text = getText();
            yield return Wait.Seconds(UpdateInterval, TimeSource.Unscaled);
        }
    }
}
