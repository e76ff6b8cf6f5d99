using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Settings for an event in which the player and five opponents race to a number of kills.</summary>
public sealed class KillToWinConfig()
    : EventConfig("0 0 * * 3", hours: 48, bleedingHours: 48),
        IEconomyFeature
{
    /// <summary>How many kills an opponent gains for each kill of the player: a random one of these numbers.</summary>
    [MinLength(1)]
    public int[] RigValues = [0, 0, 0, 0, 1, 1, 2, 3];

    /// <summary>Prize for the winner of the race, as an ID in data/economy.json.</summary>
    public string FirstTap = "chest_03";
    public string SecondTap = "chest_02";
    public string ThirdTap = "chest_01";

    /// <summary>How many kills are needed to win the race.</summary>
    [Limits(1)]
    public int Kills = 100;

    IEnumerable<string> IEconomyFeature.DebugTapIds => [FirstTap, SecondTap, ThirdTap];

    public override EventId GetEventId() => EventId.KillToWin;
}
