using Tolva2.Economy;

namespace Tolva2.Events;

/// <summary>A short round for prizes after a match.</summary>
[StandIn("the bonus game")]
public sealed class BonusGameController : IService
{
    public bool IsEnabled => false;

    /// <summary>What a round is worth while none can be played: a prize for each of its seconds, all of one kind.</summary>
    public static CurrencyAmount DrawReward(Dice dice)
    {
        var config = FeatureManager.Configuration.BonusGame.Config;
        var (tap, _) = dice.PickWeighted(
            [(config.Tap01, config.Tap01SpawnChance), (config.Tap02, config.Tap02SpawnChance)],
            kind => (int)kind.Item2
        );
        var prize = ServiceController.Get<EconomyController>()!.GetTap(tap ?? config.Tap01);
        return prize * (int)config.BonusGameDuration;
    }
}
