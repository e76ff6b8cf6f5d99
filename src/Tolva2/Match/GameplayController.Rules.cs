using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>Coins, kings and revives in a match.</summary>
public sealed partial class GameplayController
{
    /// <summary>
    /// Seconds of game time from the player's death to the offer of a revive, so that the player sees how they died. An open
    /// settings popup delays the offer. Used in all game modes.
    /// </summary>
    public const float ReviveDelay = 1;

    /// <summary>What each revive in this match has cost.</summary>
    readonly List<CurrencyAmount> _reviveCosts = [];

    public event Action<int>? LocalPlayerKills;

    /// <summary>
    /// Raised when the coins of this match change. Passes their number, and the total with the coins in the wallet.
    /// </summary>
    public event Action<long, long>? OnGameplayCurrencyChanged;

    public bool IsWaitingForRevive { get; private set; }

    public int TotalReviveCount => _reviveCosts.Count;

    public int GemReviveCount => _reviveCosts.Count(cost => cost.Currency == Currency.GE);

    public int RvReviveCount => TotalReviveCount - GemReviveCount;

    public int TotalGemsSpentForRevives =>
        _reviveCosts.Sum(cost => cost.Currency == Currency.GE ? (int)cost.Quantity : 0);

    /// <summary>Coins that were earned in this match and are not in the wallet yet.</summary>
    public long CoinsGameplay { get; private set; }

    public long TotalCoinsGameplay => CoinsGameplay + CurrenciesController.GetCurrency(Currency.CO);

    static GameplayConfig Config => FeatureManager.Configuration.Gameplay.Config;

    public void AddGameplayCoins(long amount)
    {
        CoinsGameplay += amount;
        Safely.Raise(OnGameplayCurrencyChanged, CoinsGameplay, TotalCoinsGameplay);
    }

    /// <summary>Moves the coins of this match to the wallet. Safe to call twice.</summary>
    public void MoveMatchCoinsToWallet()
    {
        var coins = CoinsGameplay;
        CoinsGameplay = 0;
        if (coins > 0)
            CurrenciesController.AddCurrency(Currency.CO, coins, Placement.gameplay);
    }

    /// <summary>Spends the coins of this match first, and then coins from the wallet.</summary>
    public void SpendInGameCurrency(long amount, Placement placement, string placementId)
    {
        var ofMatch = Math.Min(amount, CoinsGameplay);
        if (amount > ofMatch)
            CurrenciesController.SpendCurrency(
                Currency.CO,
                amount - ofMatch,
                placement,
                placementId
            );
        if (ofMatch > 0)
            TrackingHelper.TrackTransaction(
                Currency.CO,
                -ofMatch,
                CurrenciesController.GetCurrency(Currency.CO),
                placement,
                placementId
            );
        // Called last, because it raises an event with the remaining coins of match and wallet.
        AddGameplayCoins(-ofMatch);
    }

    void ResetMatchCoins()
    {
        CoinsGameplay = 0;
        AddGameplayCoins(0);
    }

    void OnLocalPlayerKills(PlayerBase player)
    {
        Safely.Raise(LocalPlayerKills, player.KillCount);
        AddGameplayCoins(
            ServiceController.Get<EconomyController>().GetTap(Config.KillTap).Quantity
        );
    }

    /// <summary>Adds coins for land that the player has won. The land at the start earns nothing.</summary>
    void OnLocalPlayerPaintUpdated(
        IPlayer player,
        float landPercentChange,
        float roundedChange,
        bool isFirstUpdate
    )
    {
        if (roundedChange <= 0 || isFirstUpdate)
            return;
        var perPercent = ServiceController
            .Get<EconomyController>()
            .GetTap(Config.ZoneCreationTap)
            .Quantity;
        AddGameplayCoins(Maths.Round(perPercent * roundedChange));
    }

    void OnZonesChanged(List<Player> players)
    {
        foreach (var player in players)
            player.SetKing(player == players[0]);
    }

    /// <summary>
    /// Offers a revive, or ends the match. Only the first revive can be unavailable, because it costs a wait of a few seconds
    /// instead of gems.
    /// </summary>
    void OnLocalPlayerRevive(Player player, IPlayer? killer)
    {
        var isOffered =
            TotalReviveCount > 0
            || FeatureManager.Configuration.RvUxImprovements.IsEnabled
            || ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable;
        if (isOffered)
            IsWaitingForRevive = true;
        GameplayTrackingHelper.TrackPlayerKilled(player.PumpUsed, isOffered);
        DelayedCall.After(
            ReviveDelay,
            () =>
            {
                if (isOffered)
                    ServiceController
                        .Get<RevivePopupController>()
                        .Show(
                            new(
                                TotalReviveCount + 1,
                                RevivePlayer,
                                DeclineRevive,
                                GameMode.Default,
                                killer
                            )
                        );
                else
                    player.KillPlayer(fromVictory: false);
            },
            owner: this
        );
    }

    void DeclineRevive()
    {
        MainPlayer?.KillPlayer(fromVictory: false);
        Feedback.Play("GameOver");
    }

    void RevivePlayer(CurrencyAmount cost)
    {
        if (MainPlayer is not { } player)
        {
            Log.Error("Trying to revive null player");
            return;
        }
        ServiceController.Get<BonusManager>().CancelBonusOnPlayer(player);
        player.Respawn();
        IsWaitingForRevive = false;
        _reviveCosts.Add(cost);
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.Revives, 1);
        ServiceController
            .Get<AchievementManager>()
            .IncrementPersistentData(AchievementKeys.Revive, 1);
        TrackingHelper.TrackReviveCompletedFunnel();
    }
}
