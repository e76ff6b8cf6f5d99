using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>Counts for itself what each match earns, and logs an error where something else was paid.</summary>
static class Bookkeeper
{
    static readonly List<CurrencyAmount> Prizes = [];
    static readonly Dictionary<(string Item, string Placement), long> Paid = [];
    static long _coins;
    static Player? _player;

    /// <summary>Off in matches of events, which bring no coins.</summary>
    static bool _isCounting;

    /// <summary>How many have ended since the books were opened.</summary>
    static int _matches;

    /// <summary>Once, before the first match.</summary>
    public static void Open()
    {
        EventBus.GameStarted += _ => BeginMatch();
        EventBus.GameEnded += (_, _) => EndMatch();
        ZandorHalvex.EventTracked += Note;
    }

    static void Note(AnalyticsEvent happened)
    {
        if (happened.Properties is not ItemTransactionParameters { Transaction: "In" } payment)
            return;
        var entry = (payment.Item, payment.Placement);
        Paid[entry] = Paid.GetValueOrDefault(entry) + (long)payment.Units;
    }

    static void BeginMatch()
    {
        ComparePrizes();
        Paid.Clear();
        _coins = 0;
        _isCounting = ServiceController.IsRegistered<GameplayController>();
        if (!_isCounting)
            return;
        var characters = ServiceController.Get<ZoneManager>();
        characters.PlayerSpawn -= Follow;
        characters.PlayerSpawn += Follow;
        // In a full arena the player comes a moment later.
        if (characters.MainPlayer is { } player)
            Follow(player);
    }

    /// <summary>The player may come in anew during a match, as another character.</summary>
    static void Follow(Player player)
    {
        if (!player.IsLocalPlayer || player == _player)
            return;
        _player = player;
        var rules = FeatureManager.Configuration.Gameplay.Config;
        player.KilledOtherPlayer += _ => _coins += Worth(rules.KillTap);
        player.PercentUpdated += (_, _, gain, isFirst) =>
            _coins += gain > 0 && !isFirst ? Maths.Round(Worth(rules.ZoneCreationTap) * gain) : 0;
    }

    static int Worth(string tap) => ServiceController.Get<EconomyController>().GetTap(tap).Quantity;

    static void EndMatch()
    {
        if (!_isCounting)
            return;
        _isCounting = false;
        _matches++;
        _player = null;
        Compare(_coins, PaidFor(Currency.CO, Placement.gameplay), "in coins");
        Prizes.Clear();
        if (ServiceController.TryGet<GameplayMilestonesController>() is { } milestones)
            Prizes.AddRange(
                milestones
                    .GetLastGamePrizes()
                    .Where(prize => prize.Reached && prize.IsCurrency)
                    .Select(prize => prize.CurrencyAmount)
            );
    }

    /// <summary>Prizes are paid at the end of a match or at home, at the latest; a break may have multiplied them.</summary>
    static void ComparePrizes()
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
            var paid = PaidFor(prizes.Key, Placement.gameplay_milestones);
            var sums = multipliers.Select(times =>
                prizes.Sum(prize => (long)(prize * times).Quantity)
            );
            if (!sums.Contains(paid))
                Compare(prizes.Sum(prize => prize.Quantity), paid, $"in prizes of {prizes.Key}");
        }
        Prizes.Clear();
    }

    static long PaidFor(Currency currency, Placement placement) =>
        Paid.GetValueOrDefault(($"{currency}", $"{placement}"));

    static void Compare(long earned, long paid, string what)
    {
        if (earned != paid)
            Log.Error($"Match {_matches} earned {earned} {what}, and {paid} were paid");
    }
}
