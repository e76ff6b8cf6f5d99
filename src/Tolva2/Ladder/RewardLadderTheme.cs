using Tolva2.Ui;

namespace Tolva2.Ladder;

/// <summary>Colours and timing of the reward ladder in one of its designs.</summary>
/// <param name="Open">Colour of the step that the player can claim.</param>
/// <param name="Locked">Colour of the steps that are still locked.</param>
/// <param name="SecondsBeforeUnlock">How long a claimed step stays visible before the next one is unlocked.</param>
sealed record RewardLadderTheme(Colour Open, Colour Locked, float SecondsBeforeUnlock)
{
    public static readonly RewardLadderTheme Reskinned = new(Palette.Green, "#7A6BE6", 1.9f);

    public static readonly RewardLadderTheme Original = new(Colour.White, "#C4D2F0", 2.4f);
}
