using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Skins;

namespace Tolva2.TeamBattle;

/// <summary>Creates the characters of both teams with their first land, and keeps lists of those that are alive.</summary>
[UnusedInGame(
    nameof(PlayerDespawn),
    Reason = "other code uses the events of the character instead"
)]
public sealed class TeamBattleZoneManager : Component, IService
{
    const float ArenaRadius = 42;
    const float StartDistance = 0.65f * ArenaRadius;
    const float StartZoneRadius = 4;

    /// <summary>Angle between the start positions of two teammates, seen from the centre of the arena.</summary>
    const float DegreesBetweenStarts = 36;

    static readonly Dictionary<Team, (int Count, float Side)> Teams = new()
    {
        [Team.Player] = (4, 270),
        [Team.Enemy] = (5, 90),
    };

    static readonly Template Character = PlayerTemplates.MakePlayerTemplate(
        () => new TeamBattlePlayer(),
        player => new TeamBattleAI(player),
        () => new EnemyTrain()
    );

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<StartingShapesController> _shapes = new();
    readonly CachedService<TeamBattleZonesManager> _zones = new();
    readonly CachedService<TeamBattleGameplay> _match = new();
    readonly CachedService<ProfileController> _profiles = new();

    /// <summary>The killed opponents that followed the player as a train. Saved for a revived player.</summary>
    EnemyTrainData[] _train = [];

    public event Action<TeamBattlePlayer>? PlayerSpawn;
    public event Action<TeamBattlePlayer>? PlayerDespawn;

    /// <summary>The living characters of the team of the local player.</summary>
    public List<TeamBattlePlayer> Players { get; } = [];

    /// <summary>The living characters of the other team.</summary>
    public List<TeamBattlePlayer> Enemies { get; } = [];

    public List<TeamBattlePlayer> LivingCharacters { get; } = [];

    public List<TeamBattlePlayer> GetTeamMembers(Team team) =>
        team == Team.Player ? Players : Enemies;

    public int TotalPlayersCount => Teams.Values.Sum(team => team.Count);

    /// <summary>The local player's character, or null while it is dead.</summary>
    public TeamBattlePlayer? Player
    {
        get => field.AliveOrNull();
        private set;
    }

    /// <summary>Land of the player's team. 1 is half of the arena, with which a team wins.</summary>
    public float PlayerArea => GetShareOfHalfArena(Team.Player);

    public float EnemyArea => GetShareOfHalfArena(Team.Enemy);

    static TeamColor OurTeamColor => TeamNames.GetTeamColor(TeamBattleController.Team);

    public void OnServiceInitialize()
    {
        _playground.Get().GenerateRoundArena(ArenaRadius);
        DelayedCall.NextFrame(SpawnZones, owner: this);
    }

    public SkinModel[] GetAllSkinsInUse() =>
        [.. LivingCharacters.Select(player => player.SkinModel).OfType<SkinModel>()];

    /// <summary>Creates a new character for the player, on the team's land or, if none is left, on new land.</summary>
    public void RevivePlayer()
    {
        var zone = _zones.Get().GetZoneFor(Team.Player) ?? RecreateStartZone();
        if (!zone.TryPickPositionInside(out var place))
            place = zone.ZonePoints.FirstOrDefault();
        var player = Player = Spawn(zone, place, isBot: false);
        foreach (var wagon in _train)
            player.Train!.AddEnemy(wagon with { Wagon = null });
        _match.Get().UpdatePlayerCount(animate: false);
    }

    public void SaveTrainForRevive(EnemyTrain train) => _train = [.. train.Enemies];

    /// <summary>Called when a character has died. If it was the last opponent, the player's team wins.</summary>
    public void Remove(TeamBattlePlayer player)
    {
        var isMate = player.Team == Team.Player;
        GetTeamMembers(player.Team).Remove(player);
        LivingCharacters.Remove(player);
        Safely.Raise(PlayerDespawn, player);
        if (isMate)
            _match.Get().UpdatePlayerCount(animate: true);
        else
            _match.Get().UpdateEnemyCount(animate: true);
        if (Enemies.Count == 0)
            _match.Get().OnWin("Win by opponents died");
    }

    /// <summary>Whether a colour pump can stand there: far enough from the player, and on nobody's land.</summary>
    public bool IsPointValid(Vector2 point, float distanceToPlayer) =>
        (
            Player is not { } player
            || Vector2.Distance(player.Position.XY(), point) > distanceToPlayer
        ) && !_zones.Get().IsPointInside(point);

    float GetShareOfHalfArena(Team team) =>
        _zones.Get().GetAreaFor(team) / (0.5f * _playground.Get().SurfaceArea);

    void SpawnZones()
    {
        var playersPlace = Dice.Game.Next(Teams[Team.Player].Count);
        foreach (var (team, (count, side)) in Teams)
            for (var i = 0; i < count; i++)
            {
                var angle = side + (i - (count - 1) / 2f) * DegreesBetweenStarts;
                var isBot = team == Team.Enemy || i != playersPlace;
                CreateZone(team, isBot, Maths.Direction(angle) * StartDistance);
            }
        _match.Get().UpdatePlayerCount(animate: false);
        _match.Get().UpdateEnemyCount(animate: false);
    }

    void CreateZone(Team team, bool isBot, Vector2 position)
    {
        var player = Spawn(MakeStartZone(team, position), position, isBot);
        if (!isBot)
            Player = player;
    }

    /// <summary>Creates new land for a team that has none left, on its side of the arena.</summary>
    TeamBattleZone RecreateStartZone()
    {
        var zone = MakeStartZone(
            Team.Player,
            Maths.Direction(Teams[Team.Player].Side) * StartDistance
        );
        zone.CutEnemyZones();
        return zone;
    }

    TeamBattleZone MakeStartZone(Team team, Vector2 position) =>
        TeamBattleZone.Make(
            _shapes.Get().GetStartCircle(position, StartZoneRadius),
            team,
            team == Team.Player ? OurTeamColor : OurTeamColor.Opposite()
        );

    TeamBattlePlayer Spawn(TeamBattleZone zone, Vector2 position, bool isBot)
    {
        var player = Character.Instantiate<TeamBattlePlayer>();
        player.Position = position.WithZ(0);
        player.IsAI = isBot;
        player.PlayerZone = zone;
        player.Team = zone.Team;
        player.TeamColor = zone.TeamColor;
        if (isBot)
        {
            player.PlayerName = _profiles
                .Get()
                .GetRandomUnusedName(LivingCharacters.Select(other => other.PlayerName));
            player.ProfilePicture = _profiles
                .Get()
                .GetRandomOpponentProfilePicture(
                    includeChanceForPlaceholderProfile: true,
                    LivingCharacters.Select(other => other.ProfilePicture).OfType<Picture>()
                );
        }
        GetTeamMembers(zone.Team).Add(player);
        LivingCharacters.Add(player);
        Safely.Raise(PlayerSpawn, player);
        EventBus.FirePlayerSpawned(player);
        return player;
    }
}
