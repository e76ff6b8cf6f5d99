namespace Tolva2.Debugging;

/// <summary>A few lines for testers that stay true while the game runs. There is one at a time.</summary>
public static class Readout
{
    const float SecondsBetween = 0.25f;

    static DraggableUI? _panel;

    public static bool IsShown => _panel.IsAlive();

    /// <param name="describe">Nothing takes it away.</param>
    public static void Show(Func<string>? describe)
    {
        _panel.AliveOrNull()?.Leave();
        _panel = describe is null ? null : DraggableUI.Float("Readout", new(410, 220));
        _panel?.StartRoutine(KeepTrue(_panel.Text, describe!));
    }

    static IEnumerator<Wait> KeepTrue(Label text, Func<string> describe)
    {
        while (true)
        {
            text.Text = describe();
            yield return Wait.Seconds(SecondsBetween, TimeSource.Unscaled);
        }
    }
}
