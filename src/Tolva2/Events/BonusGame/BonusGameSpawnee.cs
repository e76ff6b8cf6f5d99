using Tolva2.ArenaItems;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.XPRoad;

namespace Tolva2.Events;

public enum BonusGamePrizeType
{
    Coins = 0,
    Gems = 1,
    SkipIt = 2,
    XP = 3,
    Key = 4,
    CoinChest = 5,
    GemChest = 6,
    SkinChest = 7,
    Clock = 8,
}

/// <summary>A kind of prize that can appear in the bonus game.</summary>
/// <param name="TapId">Id of the amount that the player gets, as in economy.json. Empty for keys and clocks.</param>
/// <param name="Max">How many can appear in one bonus game. 0 means any number.</param>
public sealed record BonusGameSpawnee(
    BonusGamePrizeType Type,
    Picture Icon,
    Template Template,
    float SpawnChance,
    string TapId = "",
    int Max = 0
)
{
    static BonusGameConfig Config => FeatureManager.Configuration.BonusGame.Config;

    static FeatureConfiguration Features => FeatureManager.Configuration;

    static int MissingKeys => ServiceController.Get<ChestroomController>().MissingKeys;

    public bool CanSpawn(int spawnedCount) => Max < 1 || spawnedCount < Max;

    /// <summary>
    /// Returns the kinds of prizes that can appear now. Keys, for example, only appear if the player needs some.
    /// </summary>
    public static BonusGameSpawnee[] GetSpawnablePrizes()
    {
        // If the player owns all skins, Tap06 is a gem chest too, and counts towards the limit for gem chests.
        var hasSkinLeft =
            ChestsAdapter.ResolvePrize(Config.Tap06)
            != new CurrencyAmount(Currency.CHEST, (int)ChestType.Gems);
        (BonusGamePrizeType, float, string, int)[] paying =
        [
            (BonusGamePrizeType.Coins, Config.Tap01SpawnChance, Config.Tap01, Config.MaxTap01),
            (BonusGamePrizeType.Gems, Config.Tap02SpawnChance, Config.Tap02, Config.MaxTap02),
            (BonusGamePrizeType.SkipIt, Config.Tap03SpawnChance, Config.Tap03, Config.MaxTap03),
            (BonusGamePrizeType.XP, Config.Tap07SpawnChance, Config.Tap07, 0),
            (BonusGamePrizeType.CoinChest, Config.Tap04SpawnChance, Config.Tap04, Config.MaxTap04),
            (BonusGamePrizeType.GemChest, Config.Tap05SpawnChance, Config.Tap05, Config.MaxTap05),
            (
                hasSkinLeft ? BonusGamePrizeType.SkinChest : BonusGamePrizeType.GemChest,
                Config.Tap06SpawnChance,
                Config.Tap06,
                hasSkinLeft ? Config.MaxTap06 : Config.MaxTap05
            ),
        ];
        BonusGameSpawnee[] all =
        [
            .. paying.Select(prize =>
                MakeRewardSpawnee(prize.Item1, prize.Item2, prize.Item3, prize.Item4)
            ),
            new(BonusGamePrizeType.Key, Icons.Key, KeyCollectable.Template, Config.KeySpawnChance)
            {
                Max = MissingKeys,
            },
            new(
                BonusGamePrizeType.Clock,
                Icons.Stopwatch,
                BonusGamePrizeView.MakePrizeTemplate(BonusGamePrizeType.Clock, Icons.Stopwatch),
                Config.ClockSpawnChance
            )
            {
                Max = Config.MaxClockInBonusGame,
            },
        ];
        return Array.FindAll(all, kind => kind.SpawnChance > 0 && IsPrizeAvailable(kind.Type));
    }

    static BonusGameSpawnee MakeRewardSpawnee(
        BonusGamePrizeType type,
        float chance,
        string tapId,
        int max
    )
    {
        var icon = UiKit.GetCurrencyIcon(ChestsAdapter.ResolvePrize(tapId));
        return new(
            type,
            icon,
            BonusGamePrizeView.MakePrizeTemplate(type, icon),
            chance,
            tapId,
            max
        );
    }

    static bool IsPrizeAvailable(BonusGamePrizeType type) =>
        type switch
        {
            BonusGamePrizeType.SkipIt => CurrenciesController.GetCurrency(Currency.SK) > 0
                || AnalyticsHelper.GetGameCount()
                    > Features.SkipItsConfig.Config.FreeSkipItsAppearance + 1,
            BonusGamePrizeType.XP => XPRoadController.IsEnabled,
            BonusGamePrizeType.Key => ChestroomController.IsEnabled && MissingKeys > 0,
            _ => true,
        };
}
