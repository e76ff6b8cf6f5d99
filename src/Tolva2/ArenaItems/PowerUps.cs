using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Every power-up of the game.</summary>
public static class PowerUps
{
    static readonly TierSO[] SecondByUpgrade =
    [
        .. Enumerable.Range(0, 9).Select(tier => new TierSO(DurationExtension: tier)),
    ];

    public static readonly BonusBase Fever = new FeverBonus
    {
        PowerUpType = PowerUpType.Fever,
        Name = "Fever",
        TitleName = "Fever",
        Description = "Tip/Fever",
        Color = "#FF8A1F",
        Draw = () => PowerUpIcons.Flame,
        Upgrades = SecondByUpgrade,
    };

    public static readonly BonusBase Defence = new BonusDefence
    {
        PowerUpType = PowerUpType.Defend,
        Name = "DefenceBonus",
        TitleName = "Defense",
        Description = "Tip/Shield",
        Color = Palette.You,
        Draw = () => PowerUpIcons.Shield,
        Upgrades = SecondByUpgrade,
    };

    public static readonly BonusBase EagleEye = new EagleEyeBonus
    {
        PowerUpType = PowerUpType.EagleEye,
        Name = "EagleEye",
        TitleName = "Eagle Eye",
        Description = "Tip/Eagle",
        Color = "#A65BFF",
        Draw = () => PowerUpIcons.Eye,
        Upgrades = SecondByUpgrade,
    };

    public static readonly BonusBase StartSize = new StartingTerritory
    {
        PowerUpType = PowerUpType.BonusTerritory,
        Name = "Starting Territory",
        TitleName = "Start Size",
        Color = Palette.Gain,
        Draw = () => PowerUpIcons.Land,
        Upgrades =
        [
            .. Enumerable.Range(0, 9).Select(tier => new TierSO(BonusTerritory: tier * 0.25f)),
        ],
    };

    /// <summary>In the order in which they are upgraded.</summary>
    public static IReadOnlyList<BonusBase> All { get; } = [Fever, Defence, EagleEye, StartSize];

    /// <summary>Those that a match can give.</summary>
    public static IEnumerable<BonusBase> OfMatch => All.Where(bonus => bonus != StartSize);

    public static BonusBase? Find(string type) =>
        OfMatch.FirstOrDefault(bonus => $"{bonus.PowerUpType}" == type);
}
