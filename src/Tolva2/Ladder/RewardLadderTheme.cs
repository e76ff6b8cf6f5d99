using Tolva2.Ui;

namespace Tolva2.Ladder;

/// <summary>The colours and the pace of a ladder.</summary>
/// <param name="Open">The step that can be taken.</param>
/// <param name="Locked">Those that follow.</param>
/// <param name="Button">On the open step.</param>
/// <param name="SecondsBeforeUnlock">From when a step is taken to the lock of the next one.</param>
sealed record RewardLadderTheme(
    Colour Open,
    Colour Locked,
    Colour Button,
    float SecondsBeforeUnlock
)
{
    public static readonly RewardLadderTheme Reskinned = new(
        Palette.Green,
        "#7A6BE6",
        Palette.Amber,
        1.9f
    );

    public static readonly RewardLadderTheme Original = new(
        Colour.White,
        "#C4D2F0",
        Palette.Green,
        2.4f
    );
}
