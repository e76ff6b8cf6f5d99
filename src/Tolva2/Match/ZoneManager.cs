using Tolva2.Profiles;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>Spawns the characters of a match, and ranks them by their share of the arena.</summary>
[UnusedInGame(
    nameof(PlayerDespawn),
    Reason = "other code uses the events of the character instead"
)]
public partial class ZoneManager : Component, IService
{
    Player? _mainPlayer;

    public event Action<Player>? PlayerSpawn;
    public event Action<Player>? PlayerDespawn;

    /// <summary>
    /// Raised when any character's share of the arena has changed, with all characters, the largest share first.
    /// </summary>
    public event Action<List<Player>>? ZonesChanged;

    /// <summary>All characters of the match, the largest share of the arena first.</summary>
    public List<Player> Players { get; } = [];

    public Player? MainPlayer =>
        _mainPlayer.IsAlive() ? _mainPlayer : _mainPlayer = GetPlayerByID(Player.LocalPlayerID);

    GameplayController? NormalModeMatch => IGameModeController.Current as GameplayController;

    bool IsInGame => IGameModeController.Current is { IsInGame: true };

    public virtual void OnServiceInitialize() { }

    public void KillBots(bool countAsKill)
    {
        foreach (var player in Players.ToArray())
            if (player.IsAI)
                player.Die(playDestroyFx: false, countAsKill);
    }

    public void RegisterPlayer(Player player)
    {
        if (!Players.Contains(player))
            Players.Add(player);
    }

    public void DeregisterPlayer(Player player)
    {
        if (!Players.Remove(player))
            return;
        if (player is { IsAI: true, ProfilePicture: { } face })
            ServiceController.TryGet<ProfileController>()?.ReleaseProfilePictureInUse(face);
        Safely.Raise(PlayerDespawn, player);
    }

    public Player? GetPlayerByID(int ownerId)
    {
        // Called in each frame while there is no player. A loop allocates no memory, unlike a search with a lambda.
        foreach (var player in Players)
            if (player.OwnerID == ownerId)
                return player;
        return null;
    }

    /// <summary>Returns the number of characters. Pending ones are bots that wait to enter the arena.</summary>
    public int GetNbPlayers(bool excludePlayer, bool excludePending)
    {
        if (FeatureManager.Configuration.LimitBots.Config.OpponentIntroduction && IsInGame)
            return Players.Count + _pendingPlayers - 1;
        var count = excludePlayer ? Players.Count(player => player.IsAI) : Players.Count;
        return excludePending ? count : count + _pendingPlayers;
    }

    public int PlayersLeft() => Players.Count(player => !player.IsDead);

    /// <summary>Called when a character's share of the arena has changed. Ranks all characters again.</summary>
    public void OnZoneChanged()
    {
        Players.Sort(static (a, b) => GetSortKey(a).CompareTo(GetSortKey(b)));
        Safely.Raise(ZonesChanged, Players);

        // The rounded share is what the leaderboard shows, so a larger number never stands below a smaller one.
        static (float, int, int) GetSortKey(Player player) =>
            (-player.ZonePercentSortable, -Maths.Round(player.ZonePercent * 100), player.OwnerID);
    }

    /// <summary>Returns 1 for the character with the largest share of the arena, or -1 if the ID is unknown.</summary>
    public int GetPlayerRankById(int ownerId)
    {
        var index = Players.FindIndex(player => player.OwnerID == ownerId);
        return index < 0 ? -1 : index + 1;
    }

    public SkinModel[] GetAllSkinsInUse() =>
        [.. Players.Select(player => player.SkinModel).OfType<SkinModel>()];

    protected override void OnDisabled()
    {
        ClearPendingPlayerCount();
        MainPlayerInGameDuration = -1;
    }
}
