using Tolva2.Profiles;
using Tolva2.Skins;

namespace Tolva2.Events;

/// <summary>
/// The race for the most kills between the player and five made-up opponents. Opponents get kills only when the player does, so
/// that they do not win while the player is away.
/// </summary>
public static class KillRace
{
    static readonly Colour[] OpponentColours =
    [
        "#3EA8FB",
        "#B7B7B7",
        "#383838",
        "#AFE635",
        "#0074A6",
        "#F08A0C",
        "#FC4A3C",
        "#FF88A5",
        "#E069DB",
        "#E54C99",
        "#9B37E4",
        "#008B55",
        "#33CCCC",
        "#3BD275",
    ];

    public static readonly KillToWinPlayerModel[] Racers =
    [
        .. Enumerable
            .Range(0, KillToWinPlayerModel.Count)
            .Select(id => new KillToWinPlayerModel(id)),
    ];

    public static KillToWinPlayerModel Player => Racers[0];

    static KillToWinConfig Config => FeatureManager.Configuration.KillToWin.Config;

    /// <summary>
    /// Returns the racers with the most kills first. In a tie, those who reached the goal earlier come first, then the player.
    /// </summary>
    /// <param name="playerKills">
    /// Kills to assume for the player while their new kills are animated, or null for the real number.
    /// </param>
    public static KillToWinPlayerModel[] GetRanking(int? playerKills = null) =>
        [
            .. Racers
                .OrderByDescending(racer =>
                    racer.IsPlayer ? playerKills ?? racer.KillCount : racer.KillCount
                )
                .ThenBy(racer => racer.FinalRank ?? int.MaxValue),
        ];

    public static int GetRank(KillToWinPlayerModel racer) => Array.IndexOf(GetRanking(), racer);

    /// <summary>Resets all racers. The player starts with 0 kills, each opponent with a small random number.</summary>
    public static void StartRace()
    {
        var profiles = ServiceController.Get<ProfileController>();
        var pictures = profiles.GetRandomUniqueProfilePictureIds(
            Racers.Length,
            includeChanceForPlaceholderProfile: false
        );
        foreach (var racer in Racers)
        {
            racer.FinalRank = null;
            racer.KillCount = racer.IsPlayer ? 0 : RollOpponentKills();
            racer.ProfilePictureId = racer.IsPlayer
                ? ProfileController.UserProfilePictureId
                : pictures[racer.PlayerId];
            racer.Colour = racer.IsPlayer
                ? ServiceController.Get<SkinController>().GetCurrentSkin().ZoneColor
                : Dice.Game.Pick(OpponentColours);
        }
    }

    /// <summary>
    /// Counts a kill of the player, and gives each opponent a random number of kills until one reaches the goal.
    /// </summary>
    /// <returns>Whether the player or an opponent has reached the goal with this call.</returns>
    public static bool AddKillsAndCheckFinish()
    {
        if (AddKillsAndCheckFinish(Player, 1))
            return true;
        foreach (var racer in Racers)
            if (
                racer is { IsPlayer: false, FinalRank: null }
                && AddKillsAndCheckFinish(racer, RollOpponentKills())
            )
                return true;
        return false;
    }

    static bool AddKillsAndCheckFinish(KillToWinPlayerModel racer, int newKills)
    {
        racer.KillCount = Math.Min(racer.KillCount + newKills, Config.Kills);
        if (racer.KillCount < Config.Kills)
            return false;
        racer.FinalRank = Racers.Count(other => other.FinalRank is not null);
        return true;
    }

    static int RollOpponentKills() => Dice.Game.Pick(Config.RigValues);
}
