namespace Tolva2.Debugging;

/// <summary>A few lines for testers that stay true while the game runs. There is one at a time.</summary>
public static class DebugReadout
{
    const float UpdateInterval = 0.25f;

    static DraggableUI? _panel;

    public static bool IsShown => _panel.IsAlive();

    /// <param name="getText">Nothing takes it away.</param>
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
