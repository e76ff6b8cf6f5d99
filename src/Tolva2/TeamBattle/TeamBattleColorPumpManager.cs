using Tolva2.ArenaItems;
using Tolva2.Match;

namespace Tolva2.TeamBattle;

/// <summary>A colour pump that paints land for the team of the character that enters it.</summary>
public sealed class TeamBattleColorPumpItem : GenericColorPumpItem<TeamBattlePlayer>
{
    public static readonly Template Template = MakePumpTemplate(() =>
        new TeamBattleColorPumpItem()
    );
}

/// <summary>Keeps two colour pumps in the arena of a team battle. A used pump is soon replaced by one elsewhere.</summary>
public sealed class TeamBattleColorPumpManager : Component, IService
{
    const int PumpBuildingCount = 2;
    const int MaxPositionTries = 99;
    const float MinDistanceBetweenBuildings = 5;
    const float MinDistanceToPlayer = 20;

    /// <summary>Part of the arena's width and height in which pumps can appear, to keep them away from its border.</summary>
    const float ZoneRadiusPercent = 0.75f;
    const float RespawnSeconds = 12;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<TeamBattleZoneManager> _characters = new();
    readonly List<Spawnable> _buildings = [];

    public void OnServiceInitialize() => _characters.Get().PlayerSpawn += OnPlayerSpawn;

    protected override void OnDestroyed()
    {
        if (_characters.TryGet() is { } characters)
            characters.PlayerSpawn -= OnPlayerSpawn;
    }

    /// <summary>Places the pumps one frame after the local player appears, when all characters have their land.</summary>
    void OnPlayerSpawn(TeamBattlePlayer player)
    {
        if (player.IsLocalPlayer && _buildings.Count == 0)
            DelayedCall.NextFrame(TryCreatePumpBuildings, owner: this);
    }

    void TryCreatePumpBuildings()
    {
        while (_buildings.Count < PumpBuildingCount && TryFindFreePosition(out var place))
        {
            var building = TeamBattleColorPumpItem.Template.Instantiate<TeamBattleColorPumpItem>();
            building.Collected += OnPumpUsed;
            building.OnSpawn(place);
            _buildings.Add(building);
        }
    }

    bool TryFindFreePosition(out Vector2 position)
    {
        position = default;
        for (var i = 0; i < MaxPositionTries; i++)
        {
            position = _playground
                .Get()
                .GetAvailablePointInPlaygroundWithRate(ZoneRadiusPercent, 0);
            if (
                IsFarFromBuildings(position)
                && _characters.Get().IsPointValid(position, MinDistanceToPlayer)
            )
                return true;
        }
        return false;
    }

    bool IsFarFromBuildings(Vector2 position) =>
        _buildings.TrueForAll(building =>
            Vector2.Distance(building.Position.XY(), position) >= MinDistanceBetweenBuildings
        );

    void OnPumpUsed(Spawnable building)
    {
        _buildings.Remove(building);
        DelayedCall.After(RespawnSeconds, TryCreatePumpBuildings, owner: this);
    }
}
