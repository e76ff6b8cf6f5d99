using Tolva2.Profiles;
using Tolva2.Skins;

namespace Tolva2.Events;

/// <summary>
/// The race for kills, against five opponents who are made up. They only come on when the player does, so that the race
/// waits for who comes back tomorrow.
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

    /// <summary>Who has arrived stands before the others; of two equal ones, the player does.</summary>
    /// <param name="playerKills">As far as they have been seen, where that is not all.</param>
    public static KillToWinPlayerModel[] GetRanking(int? playerKills = null) =>
        [
            .. Racers
                .OrderByDescending(racer =>
                    racer.IsPlayer ? playerKills ?? racer.KillCount : racer.KillCount
                )
                .ThenBy(racer => racer.FinalRank ?? int.MaxValue),
        ];

    public static int GetRank(KillToWinPlayerModel racer) => Array.IndexOf(GetRanking(), racer);

    /// <summary>All begin anew; the others have a small head start.</summary>
    public static void StartRace()
    {
        var profiles = ServiceController.Get<ProfileController>();
        var pictures = profiles.GetRandomUniqueProfilePictureIds(
            Racers.Length,
            includeChanceForPlaceholderProfile: false
        );
        foreach (var racer in Racers)
        {
            var (entry, isPlayer) = (racer, racer.IsPlayer);
            entry.FinalRank = null;
            entry.KillCount = isPlayer ? 0 : RollOpponentKills();
            entry.ProfilePictureId = isPlayer
                ? ProfileController.UserProfilePictureId
                : pictures[racer.PlayerId];
            entry.Colour = isPlayer
                ? ServiceController.Get<SkinController>().GetCurrentSkin().ZoneColor
                : Dice.Game.Pick(OpponentColours);
        }
    }

    /// <summary>The player has one more, and everybody who still races may gain some. At most one arrives.</summary>
    /// <returns>Whether somebody did.</returns>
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
