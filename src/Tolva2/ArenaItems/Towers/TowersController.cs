using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>Reads the settings of all towers, and spawns towers for testers. Normal matches have no towers yet.</summary>
public sealed class TowersController : IService, IDebuggable, IDisposable
{
    const string Table = "towers.json";

    /// <summary>How far from the player a tower is placed, in world units.</summary>
    const float Distance = 10;

    static readonly float[] Turns = [0, 90, -90, 180];

    readonly CachedService<WorldJourneyAdapter> _world = new();

    Dictionary<TowerType, TowerSettings> _settings = [];

    public void OnServiceInitialize()
    {
        Reset();
        ServiceController.Get<TolvaDebugger>().Add(this, "Towers");
    }

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    /// <summary>Returns a template (prefab) for each kind of tower that the player has unlocked.</summary>
    public Template[] GetTowersTemplates() =>
        [
            .. from tower in _settings
            where tower.Value.CountiesCompletedRequired <= _world.Get().TotalCountriesConqueredCount
            select Tower.MakeTowerTemplate(tower.Key, tower.Value),
        ];

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.LabelField("Completed Countries", () =>
            $"{_world.Get().TotalCountriesConqueredCount}"
        );
        group.ButtonField("Spawn Tower", Spawn);
        foreach (var type in Enum.GetValues<TowerType>())
            group.ButtonField($"Spawn Only {type}", () => DebugShowOnlyTower(type));
        group.ButtonField("Reset to remote config", Reset);
    }

    void Spawn()
    {
        if (ServiceController.Get<ZoneManager>().MainPlayer is not { } player)
            return;
        var tower = Dice.Effects.Pick(GetTowersTemplates()).Instantiate<Tower>();
        tower.OnSpawn(FindSpawnPositionNear(player));
    }

    /// <summary>Returns a position in front of the player or, if that is in the sea, beside or behind them.</summary>
    static Vector2 FindSpawnPositionNear(Player player)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var ahead = player.Object.Up.XY() * Distance;
        return Turns
            .Select(turn => player.Position.XY() + ahead.Rotated(turn))
            .FirstOrDefault(arena.IsPositionInside);
    }

    void DebugShowOnlyTower(TowerType only)
    {
        Reset();
        _settings = new() { [only] = _settings[only] with { CountiesCompletedRequired = 0 } };
        Spawn();
    }

    void Reset() => _settings = DataFiles.Load<Dictionary<TowerType, TowerSettings>>(Table);
}
