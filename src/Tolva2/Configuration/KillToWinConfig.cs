using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>A race for kills against five others.</summary>
public sealed class KillToWinConfig()
    : EventConfig("0 0 * * 3", hours: 48, bleedingHours: 48),
        IEconomyFeature
{
    /// <summary>What another racer may gain with each kill of the player; one of these by chance.</summary>
    [MinLength(1)]
    public int[] RigValues = [0, 0, 0, 0, 1, 1, 2, 3];
    public string FirstTap = "chest_03";
    public string SecondTap = "chest_02";
    public string ThirdTap = "chest_01";

    /// <summary>Who has so many first, wins.</summary>
    [Limits(1)]
    public int Kills = 100;

    IEnumerable<string> IEconomyFeature.DebugTapIds => [FirstTap, SecondTap, ThirdTap];

    public override EventId GetEventId() => EventId.KillToWin;
}
