using Tolva2.Profiles;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>Knows all characters of a match, in the order of their share.</summary>
[UnusedInGame(nameof(PlayerDespawn), Reason = "who needs it hears it from the character")]
public partial class ZoneManager : Component, IService
{
    Player? _mainPlayer;

    public event Action<Player>? PlayerSpawn;
    public event Action<Player>? PlayerDespawn;

    /// <summary>Any share changed; with the players, the largest share first.</summary>
    public event Action<List<Player>>? ZonesChanged;

    /// <summary>The largest share first.</summary>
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
        // Asked in each frame while nobody plays, when a search with a lambda would leave garbage.
        foreach (var player in Players)
            if (player.OwnerID == ownerId)
                return player;
        return null;
    }

    /// <summary>How many characters there are, with those who are on their way.</summary>
    public int GetNbPlayers(bool excludePlayer, bool excludePending)
    {
        if (FeatureManager.Configuration.LimitBots.Config.OpponentIntroduction && IsInGame)
            return Players.Count + _pendingPlayers - 1;
        var count = excludePlayer ? Players.Count(player => player.IsAI) : Players.Count;
        return excludePending ? count : count + _pendingPlayers;
    }

    public int PlayersLeft() => Players.Count(player => !player.IsDead);

    /// <summary>Puts the characters in the order of their share, since one of them changed.</summary>
    public void OnZoneChanged()
    {
        Players.Sort(
            static (a, b) =>
                a.ZonePercentSortable == b.ZonePercentSortable
                    ? a.OwnerID - b.OwnerID
                    : b.ZonePercentSortable.CompareTo(a.ZonePercentSortable)
        );
        Safely.Raise(ZonesChanged, Players);
    }

    /// <summary>1 for who leads, -1 for who is not there.</summary>
    public int GetPlayerRankById(int ownerId) =>
        Players.FindIndex(player => player.OwnerID == ownerId) is var index && index < 0
            ? -1
            : index + 1;

    public SkinModel[] GetAllSkinsInUse() =>
        [.. Players.Select(player => player.SkinModel).OfType<SkinModel>()];

    protected override void OnDisabled()
    {
        ClearPendingPlayerCount();
        MainPlayerInGameDuration = -1;
    }
}
