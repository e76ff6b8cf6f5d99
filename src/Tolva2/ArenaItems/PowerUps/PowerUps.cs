namespace Tolva2.ArenaItems;

/// <summary>The kinds of power-ups. Do not rename them, because configured prizes and analytics use these names.</summary>
public enum PowerUpType
{
    None = 0,
    Bigger = 1,
    Fever = 2,
    Defend = 3,
    EagleEye = 4,
    BonusTerritory = 5,
}

/// <summary>All power-ups of the game. Each one is defined in a class of its own.</summary>
public static class PowerUps
{
    public static IReadOnlyList<BonusBase> All { get; } =
    [
        // The upgrade screen shows the power-ups in this order.
        new FeverBonus(),
        new BonusDefence(),
        new EagleEyeBonus(),
        new StartingTerritory(),
    ];

    /// <summary>Power-ups that can be active during a match, without permanent ones such as a larger start area.</summary>
    public static IEnumerable<BonusBase> UsableInMatch => All.Where(bonus => bonus.IsUsableInMatch);

    public static BonusBase Get(PowerUpType type) => All.First(bonus => bonus.PowerUpType == type);

    public static BonusBase? Find(string type) =>
        UsableInMatch.FirstOrDefault(bonus => $"{bonus.PowerUpType}" == type);
}
