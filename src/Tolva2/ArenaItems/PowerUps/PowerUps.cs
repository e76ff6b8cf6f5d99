namespace Tolva2.ArenaItems;

/// <summary>The kinds of power-ups, by the names that prizes and notes use.</summary>
public enum PowerUpType
{
    None = 0,
    Bigger = 1,
    Fever = 2,
    Defend = 3,
    EagleEye = 4,
    BonusTerritory = 5,
}

/// <summary>Every power-up of the game. What belongs to one stands in the file of its class.</summary>
public static class PowerUps
{
    public static IReadOnlyList<BonusBase> All { get; } =
    [
        // In the order in which they are upgraded
        new FeverBonus(),
        new BonusDefence(),
        new EagleEyeBonus(),
        new StartingTerritory(),
    ];

    /// <summary>Those that a match can give.</summary>
    public static IEnumerable<BonusBase> OfMatch => All.Where(bonus => bonus.IsPickuppable);

    public static BonusBase Get(PowerUpType type) => All.First(bonus => bonus.PowerUpType == type);

    public static BonusBase? Find(string type) =>
        OfMatch.FirstOrDefault(bonus => $"{bonus.PowerUpType}" == type);
}
