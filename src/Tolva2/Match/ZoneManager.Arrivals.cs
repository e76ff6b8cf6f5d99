using Tolva2.ArenaItems;
using Tolva2.Profiles;
using static Tolva2.Match.GameplayContainerController;

namespace Tolva2.Match;

/// <summary>How characters enter the arena: when, where, and with how much land.</summary>
public partial class ZoneManager
{
    /// <summary>Seconds until a new bot replaces a dead one.</summary>
    const float SecondsToNextBot = 3;
    const int LocalPlaceTries = 10;
    const int BotPlaceTries = 5;
    const int HiddenPlaceTries = 10;
    const float DistanceToLocalPlayer = 20;

    const float StartingShapeClearance = 10;
    const int BiggerStartLevel = 4;
    const float RetryDelay = 0.1f;
    const float AnnouncementDelay = 1;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<StartingShapesController> _startingShapes = new();
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly CachedService<GameplayContainerController> _containers = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly List<Collider> _foundColliders = [];

    int _nextId = Player.LocalPlayerID + 1;
    int _pendingPlayers;

    /// <summary>How often pending bots were cancelled. Their coroutines compare the number to notice that.</summary>
    int _spawnCancelCount;

    /// <summary>In spite of its name, this is the game time at which the player entered the arena, or -1 before that.</summary>
    public float MainPlayerInGameDuration { get; private set; } = -1;

    /// <summary>Game time until which bots come without delay, because the arena was built anew.</summary>
    public float QuickSpawnsEndTime { get; set; }

    /// <summary>Prefab of the characters in this game mode.</summary>
    protected virtual Template PlayerTemplate => PlayerTemplates.Player;

    /// <summary>Radius of the land with which the player starts, in world units.</summary>
    protected virtual float LocalPlayerStartLandRadius =>
        Config.ZoneStartRadius
        * MathF.Sqrt(ServiceController.Get<PowerupController>().GetStartingTerritorySize());

    static GameplayConfig Config => FeatureManager.Configuration.Gameplay.Config;

    /// <summary>Whether bots must appear off-screen. In the first seconds of a match, the player may see them appear.</summary>
    bool ShouldHideBotSpawns =>
        MainPlayerInGameDuration >= 0 && Clock.Time > MainPlayerInGameDuration + SecondsToNextBot;

    public void SpawnPlayer(SpawnPlayerModel model)
    {
        if (model.IsBot)
            StartRoutine(SpawnBotDelayed(model));
        else
            SpawnLocalPlayer(model);
    }

    /// <summary>
    /// Returns a free position for the land of a new character, or (0, 0) if there is none. Modes with fixed start positions can
    /// return each of them once, because a returned position is always used.
    /// </summary>
    /// <param name="safeZoneRadius">Others closer than this to the new land are killed. 0 kills nobody.</param>
    public virtual Vector2 GetAvailablePosition(float radius, float safeZoneRadius) =>
        safeZoneRadius > 0
            ? PickSpawnPosition(radius, safeZoneRadius)
            : FindPositionNearPlayer(radius);

    /// <summary>Kills all characters that stand or own land in a circle.</summary>
    public void CleanSafeZone(Vector2 center, float radius)
    {
        UpdateFoundColliders(center, radius);
        foreach (var collider in _foundColliders.ToArray())
            KillOwnerOf(collider);
    }

    public bool IsPositionOccupied(Vector2 position)
    {
        UpdateFoundColliders(position, 0);
        return _foundColliders.Exists(collider => collider.Object.Tag != MatchTags.Playground);
    }

    /// <summary>Cancels the pending bots, which wait to enter the arena.</summary>
    public void ClearPendingPlayerCount()
    {
        _pendingPlayers = 0;
        _spawnCancelCount++;
    }

    /// <summary>Creates the character that owns new land, and adds it to the match.</summary>
    public void RegisterZone(Zone zone, SpawnPlayerModel model)
    {
        var container = _containers.Get().GetContainer(ContainerEnum.Player, zone.OwnerID);
        var player = PlayerTemplate.Instantiate<Player>(container);
        player.Position = zone.Offset.WithZ(0);
        player.IsAI = !zone.IsPlayer;
        player.OwnerID = zone.OwnerID;
        player.PlayerZone = zone;
        player.SpawnPlayerModel = model;
        zone.Owner = player;
        GiveNameAndPicture(player);
        RegisterPlayer(player);
    }

    /// <summary>Gives a bot a picture, and a name that nobody else in the match has.</summary>
    void GiveNameAndPicture(Player player)
    {
        if (!player.IsAI)
            return;
        var profiles = ServiceController.Get<ProfileController>();
        player.PlayerName = profiles.GetRandomUnusedName(Players.Select(other => other.PlayerName));
        player.ProfilePicture = profiles.GetRandomOpponentProfilePicture(
            includeChanceForPlaceholderProfile: true,
            isUnique: true
        );
    }

    IEnumerator<Wait> SpawnBotDelayed(SpawnPlayerModel model)
    {
        if (model.UseSpawnDelay)
        {
            var cancelCount = _spawnCancelCount;
            _pendingPlayers++;
            yield return Wait.Seconds(Clock.Time < QuickSpawnsEndTime ? 0 : SecondsToNextBot);
            while (NormalModeMatch is { IsPaused: true } match && match.ShouldPauseBots())
                yield return Wait.NextFrame;
            if (cancelCount != _spawnCancelCount)
                yield break;
            _pendingPlayers--;
        }
        var shorter = FeatureManager.Configuration.ShorterGameplay.Config;
        if (
            model.UseSpawnChance
            && Dice.Game.Next() > shorter.ChanceToRespawn
            && shorter.LessRespawn
            && IsInGame
        )
            yield break;

        var radius = Config.ZoneStartRadius * model.StartZoneSizeMultiplier;
        var centre = GetAvailablePosition(radius, safeZoneRadius: 0);
        if (centre == Vector2.Zero)
            yield break;
        var outline = _startingShapes.Get().GetStartCircle(centre, radius);
        var player = SpawnPlayerWithLand(_nextId++, centre, outline, model);
        NotifyPlayerSpawned(player, model);
    }

    /// <summary>
    /// Returns a free position near the player, or (0, 0) if there is none. After the first seconds of a match, off-screen
    /// positions are preferred, so that the player does not see bots appear.
    /// </summary>
    Vector2 FindPositionNearPlayer(float landRadius)
    {
        var hidden = ShouldHideBotSpawns
            ? FindPositionNearestToPlayer(HiddenPlaceTries, landRadius, mustBeOffScreen: true)
            : Vector2.Zero;
        return hidden == Vector2.Zero
            ? FindPositionNearestToPlayer(BotPlaceTries, landRadius, mustBeOffScreen: false)
            : hidden;
    }

    /// <summary>
    /// Tries several random positions and returns the one nearest to the player, so that the player is not alone in a large
    /// country.
    /// </summary>
    Vector2 FindPositionNearestToPlayer(int tries, float landRadius, bool mustBeOffScreen)
    {
        var (best, least) = (Vector2.Zero, float.PositiveInfinity);
        for (var i = 0; i < tries; i++)
        {
            var place = PickSpawnPosition(landRadius, safeZoneRadius: 0);
            if (
                place == Vector2.Zero
                || (mustBeOffScreen && _camera.Get().IsCircleInView(place, landRadius))
            )
                continue;
            if (MainPlayer is not { } player)
                return place;
            var distance = Vector2.Distance(place, player.Position.XY());
            if (distance < least)
                (best, least) = (place, distance);
        }
        return best;
    }

    /// <summary>
    /// Tries one random position, and returns (0, 0) if it is occupied. With a safe zone, the others there are killed instead.
    /// </summary>
    Vector2 PickSpawnPosition(float landRadius, float safeZoneRadius)
    {
        var position = _playground.Get().GetAvailablePosition(landRadius);
        if (position == Vector2.Zero)
            return position;
        if (
            MainPlayer is { } main
            && Vector2.Distance(main.Position.XY(), position) <= DistanceToLocalPlayer
        )
            return Vector2.Zero;
        UpdateFoundColliders(position, landRadius + safeZoneRadius);
        foreach (var collider in _foundColliders.ToArray())
        {
            if (safeZoneRadius > 0)
                KillOwnerOf(collider);
            else if (collider.Object.Tag is MatchTags.Zone or MatchTags.Trail)
                return Vector2.Zero;
        }
        return _zones.Get().IsPointInside(position) ? Vector2.Zero : position;
    }

    void SpawnLocalPlayer(SpawnPlayerModel model)
    {
        var match = NormalModeMatch;
        var isBigger = match is { TookStartRV: true };
        var shapes = _startingShapes.Get();
        var startRadius = isBigger ? Config.StartBiggerZoneStartRadius : LocalPlayerStartLandRadius;
        var radius = startRadius * model.StartZoneSizeMultiplier;
        var centre = Vector2.Zero;
        // New players start in the middle of the arena, unless that lies in the sea, as in some countries.
        if (shapes.IsActive && _playground.Get().IsPositionInside(centre))
            CleanSafeZone(centre, StartingShapeClearance);
        else if (!TryFindStartCentre(model, radius, out centre))
        {
            StartRoutine(MakeRoomAndRetrySpawn(model));
            return;
        }

        var shapeSize = isBigger
            ? FeatureManager.Configuration.StartingShapes.Config.StartBiggerMultiplier
            : model.StartZoneSizeMultiplier;
        var outline = shapes.GetPlayerStartingZone(centre, radius, shapeSize);
        var player = SpawnPlayerWithLand(Player.LocalPlayerID, centre, outline, model);
        if (isBigger)
        {
            player.SetInitialLevel(BiggerStartLevel);
            match!.SetStartRV(false);
        }
        NotifyPlayerSpawned(player, model);
        MainPlayerInGameDuration = Clock.Time;
        UseStartingPowerup(match);
    }

    bool TryFindStartCentre(SpawnPlayerModel model, float landRadius, out Vector2 centre)
    {
        var safeZoneRadius = model.IgnoreSafeZone ? 0 : Config.SafeZoneRadius;
        centre = model.ForceSpawnPosition ?? GetAvailablePosition(landRadius, safeZoneRadius);
        for (var i = 0; i < LocalPlaceTries && centre == Vector2.Zero; i++)
            centre = GetAvailablePosition(landRadius, safeZoneRadius);
        return centre != Vector2.Zero;
    }

    /// <summary>Called if the arena is full. Kills the oldest owner of land, and then tries to spawn the player again.</summary>
    IEnumerator<Wait> MakeRoomAndRetrySpawn(SpawnPlayerModel model)
    {
        _zones.Get().GetZones().Find(zone => zone.Owner.IsAlive())?.Owner?.Die();
        yield return Wait.Seconds(RetryDelay);
        SpawnLocalPlayer(model.CopyForRetry() with { IgnoreSafeZone = true });
    }

    Player SpawnPlayerWithLand(int id, Vector2 centre, Vector2[] outline, SpawnPlayerModel model)
    {
        var container = _containers.Get().GetContainer(ContainerEnum.Player, id);
        var zone = new SceneObject("Zone", container).Add(
            new Zone { OwnerID = id, Offset = centre }
        );
        zone.Init(model, outline);
        return zone.Owner!;
    }

    void NotifyPlayerSpawned(Player player, SpawnPlayerModel model)
    {
        Safely.Raise(PlayerSpawn, player);
        EventBus.FirePlayerSpawned(player);
        model.SpawnCallback?.Invoke(player);
    }

    static void UseStartingPowerup(GameplayController? match)
    {
        if (match?.StartingPowerup is not { } powerup)
            return;
        var delay = FeatureManager.Configuration.GameplayVfx.Config.IsPowerUpAnnouncementText
            ? AnnouncementDelay
            : 0;
        DelayedCall.After(
            delay,
            () =>
            {
                ServiceController.Get<BonusManager>().UsePowerUp(powerup);
                match.ResetStartingPowerup();
            },
            TimeSource.Unscaled,
            match
        );
    }

    void UpdateFoundColliders(Vector2 centre, float radius)
    {
        _foundColliders.Clear();
        Physics.OverlapCircle(centre, radius, _foundColliders);
    }

    static void KillOwnerOf(Collider collider)
    {
        var owner = collider.Object.Tag switch
        {
            MatchTags.Zone => collider.Object.Get<Zone>()?.Owner,
            MatchTags.Player => collider.Object.GetInParents<Player>(),
            _ => null,
        };
        owner?.Die(playDestroyFx: false);
    }
}
