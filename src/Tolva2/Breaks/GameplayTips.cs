namespace Tolva2.Breaks;

/// <summary>Translation keys of the tips that players can read while they wait for a reward.</summary>
public static class GameplayTips
{
    const int RuleTipCount = 4;

    /// <summary>All tips. The first ones explain the rules of the game, see <see cref="RuleTips"/>.</summary>
    public static IReadOnlyList<string> All { get; } =
    [
        "Tip/Loop",
        "Tip/OwnTrail",
        "Tip/CutTrail",
        "Tip/Home",
        "Tip/SmallLoops",
        "Tip/TakeLand",
        "Tip/Crown",
        "Tip/Coast",
        "Tip/LongTrail",
        "Tip/Surround",
        "Tip/Patience",
        "Tip/WayBack",
        "Tip/Fever",
        "Tip/Shield",
        "Tip/Eagle",
        "Tip/StartSize",
        "Tip/Pump",
        "Tip/Prizes",
        "Tip/SecondChance",
        "Tip/Tickets",
        "Tip/Gems",
        "Tip/Coins",
        "Tip/KillCoins",
        "Tip/Countries",
        "Tip/Chests",
        "Tip/Turn",
        "Tip/Rest",
    ];

    public static IEnumerable<string> RuleTips => All.Take(RuleTipCount);
}
