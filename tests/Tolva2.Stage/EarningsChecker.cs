using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>Calculates what each match should earn, and logs an error if the game pays something else.</summary>
static class EarningsChecker
{
    static readonly List<CurrencyAmount> Prizes = [];
    static readonly Dictionary<(string Item, string Placement), long> PaidAmounts = [];
    static long _earnedCoins;
    static Player? _player;

    /// <summary>Whether the current match earns coins. Matches of events do not.</summary>
    static bool _countsThisMatch;

    /// <summary>Number of matches that have ended, for the error messages.</summary>
    static int _matchesEnded;

    /// <summary>Starts the checks. Call this once, before the first match.</summary>
    public static void Open()
    {
        EventBus.GameStarted += _ => OnMatchStarted();
        EventBus.GameEnded += (_, _) => OnMatchEnded();
        ZandorHalvex.EventTracked += RecordPayment;
    }

    static void RecordPayment(AnalyticsEvent analyticsEvent)
    {
        if (
            analyticsEvent.Properties is not ItemTransactionParameters { Transaction: "In" } payment
        )
            return;
        var entry = (payment.Item, payment.Placement);
        PaidAmounts[entry] = PaidAmounts.GetValueOrDefault(entry) + (long)payment.Units;
    }

    static void OnMatchStarted()
    {
        CheckPaidPrizes();
        PaidAmounts.Clear();
        _earnedCoins = 0;
        _countsThisMatch = ServiceController.IsRegistered<GameplayController>();
        if (!_countsThisMatch)
            return;
        var characters = ServiceController.Get<ZoneManager>();
        characters.PlayerSpawn -= TrackEarnings;
        characters.PlayerSpawn += TrackEarnings;
        // In a full arena, the player appears a moment later and raises PlayerSpawn.
        if (characters.MainPlayer is { } player)
            TrackEarnings(player);
    }

    /// <summary>Counts what the player earns, even if another object replaces the player in the match. Ignores bots.</summary>
    static void TrackEarnings(Player player)
    {
        if (!player.IsLocalPlayer || player == _player)
            return;
        _player = player;
        var rules = FeatureManager.Configuration.Gameplay.Config;
        player.KilledOtherPlayer += _ => _earnedCoins += GetRewardAmount(rules.KillTap);
        player.PercentUpdated += (_, _, gain, isFirst) =>
            _earnedCoins +=
                gain > 0 && !isFirst
                    ? Maths.Round(GetRewardAmount(rules.ZoneCreationTap) * gain)
                    : 0;
    }

    static int GetRewardAmount(string tapId) =>
        ServiceController.Get<EconomyController>().GetTap(tapId).Quantity;

    static void OnMatchEnded()
    {
        if (!_countsThisMatch)
            return;
        _countsThisMatch = false;
        _matchesEnded++;
        _player = null;
        CheckPayment(_earnedCoins, GetPaidAmount(Currency.CO, Placement.gameplay), "coins");
        Prizes.Clear();
        if (ServiceController.TryGet<GameplayMilestonesController>() is { } milestones)
            Prizes.AddRange(
                milestones
                    .GetLastGamePrizes()
                    .Where(prize => prize.Reached && prize.IsCurrency)
                    .Select(prize => prize.CurrencyAmount)
            );
    }

    /// <summary>
    /// Checks the prizes of the last match. They are paid on the home screen at the latest, so this runs when the next match
    /// starts. The player may have multiplied them by waiting a few seconds.
    /// </summary>
    static void CheckPaidPrizes()
    {
        float[] multipliers =
        [
            1,
            .. FeatureManager.Configuration.GameplayMilestones.Config.RvMultipliers,
        ];
        foreach (
            var prizes in Prizes.Where(prize => !prize.IsChest()).GroupBy(prize => prize.Currency)
        )
        {
            var paid = GetPaidAmount(prizes.Key, Placement.gameplay_milestones);
            var sums = multipliers.Select(times =>
                prizes.Sum(prize => (long)(prize * times).Quantity)
            );
            if (!sums.Contains(paid))
                CheckPayment(prizes.Sum(prize => prize.Quantity), paid, $"{prizes.Key} in prizes");
        }
        Prizes.Clear();
    }

    static long GetPaidAmount(Currency currency, Placement placement) =>
        PaidAmounts.GetValueOrDefault(($"{currency}", $"{placement}"));

    static void CheckPayment(long earned, long paid, string description)
    {
        if (earned != paid)
            Log.Error(
                $"Match {_matchesEnded} earned {earned} {description}, but the game paid {paid}"
            );
    }
}
