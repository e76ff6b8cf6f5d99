using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Base class for powers that show the player the way to objects in the arena with arrows. Bots get no arrows.</summary>
public abstract class RadarPower<TSettings>(CharacterController character, TSettings settings)
    : PowerBase<TSettings>(character, settings)
    where TSettings : PowerSettingsBase
{
    readonly CachedService<SpawnManager> _arena = new();
    readonly List<(float Distance, Spawnable Thing)> _near = [];
    readonly List<Spawnable> _found = [];
    readonly List<SpawnableFollower> _targetArrows = [];
    readonly PlayerVfxInstanceView _stars = AddParticles(character, PowerParticleEffects.Stars);

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    /// <summary>Objects that the arrows point to now, the nearest first.</summary>
    public IReadOnlyList<Spawnable> FoundObjects => _found;

    /// <summary>How far from its owner the radar finds objects, in world units.</summary>
    protected virtual float SearchRadius => float.PositiveInfinity;

    protected virtual int MaxFoundObjects => int.MaxValue;

    /// <summary>Whether an arrow is hidden while its object is on screen.</summary>
    protected virtual bool HidesArrowsToVisibleObjects => false;

    protected abstract bool CanFindObjectsOfKind(string kindId);

    protected override void OnPowerActivated(bool isActive)
    {
        _stars.SetEmissionEnabled(isActive);
        if (isActive)
            UpdateFoundObjects();
        else
            ClearFoundObjects();
    }

    protected override void OnPowerUpdated(float deltaTime) => UpdateFoundObjects();

    protected internal override void OnPowerDestroyed()
    {
        foreach (var arrow in _targetArrows)
            arrow.AliveOrNull()?.Object.Destroy();
        _targetArrows.Clear();
    }

    void UpdateFoundObjects()
    {
        if (!Owner.IsLocalPlayer)
            return;
        var things = _arena.Get().SpawnedObjects;
        _near.Clear();
        _found.Clear();
        for (var i = 0; i < things.Count && !Owner.IsPumping; i++)
            if (things[i].Spawnee is { } kind && CanFindObjectsOfKind(kind.Id))
                AddIfInSearchRadius(things[i]);
        _near.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        for (var i = 0; i < _near.Count && i < MaxFoundObjects; i++)
            _found.Add(_near[i].Thing);
        UpdateArrows();
    }

    void AddIfInSearchRadius(Spawnable spawnable)
    {
        var distance = Vector2.Distance(spawnable.Position.XY(), OwnerPosition);
        if (distance <= SearchRadius)
            _near.Add((distance, spawnable));
    }

    void ClearFoundObjects()
    {
        _found.Clear();
        UpdateArrows();
    }

    /// <summary>Hides arrows whose object is no longer found, and adds arrows to new objects. The others stay.</summary>
    void UpdateArrows()
    {
        foreach (var arrow in _targetArrows)
            if (arrow.Spawnable is { } known && !_found.Contains(known))
                arrow.Hide();
        foreach (var thing in _found)
            if (!HasArrowTo(thing))
                GetOrMakeArrow()?.Follow(thing, SpawnableFollower.GetIcon(thing));
    }

    bool HasArrowTo(Spawnable spawnable)
    {
        foreach (var arrow in _targetArrows)
            if (arrow.Spawnable == spawnable)
                return true;
        return false;
    }

    SpawnableFollower? GetOrMakeArrow()
    {
        foreach (var arrow in _targetArrows)
            if (arrow.Spawnable is null)
                return arrow;
        if (
            SpawnableFollower.Make(Owner, hidesWhileTargetVisible: HidesArrowsToVisibleObjects)
            is not { } made
        )
            return null;
        _targetArrows.Add(made);
        return made;
    }
}

public sealed class TowerRadarPowerSettings : PowerSettingsBase
{
    [JsonProperty("nf")]
    public int NumFollowers { get; init; }

    public override string UpgradableParameterValue => Format(NumFollowers);
}

/// <summary>Power that shows the way to the nearest colour pumps.</summary>
public sealed class TowerRadarPower(CharacterController character, TowerRadarPowerSettings settings)
    : RadarPower<TowerRadarPowerSettings>(character, settings)
{
    public override PowerType Type => PowerType.TowerRadar;

    protected override int MaxFoundObjects => Settings.NumFollowers;

    protected override bool HidesArrowsToVisibleObjects => true;

    protected override bool CanFindObjectsOfKind(string kindId) => kindId == "pumptower";
}

public sealed class MiniMapRadarPowerSettings : PowerSettingsBase
{
    /// <summary>Radius in world units in which objects are found. The minimap shows it as a disc.</summary>
    [JsonProperty("a")]
    public float Area { get; init; }

    public override string UpgradableParameterValue => Format(Area, decimals: 0);
}

/// <summary>Power that finds pickups and colour pumps nearby, and marks them with arrows and on the minimap.</summary>
public sealed class MiniMapRadarPower(
    CharacterController character,
    MiniMapRadarPowerSettings settings
) : RadarPower<MiniMapRadarPowerSettings>(character, settings)
{
    /// <summary>The radar also finds objects up to this far outside its disc on the minimap, in world units.</summary>
    const float ExtraSearchRadius = 5;

    MinimapRadar? _map;

    public override PowerType Type => PowerType.MiniMapRadar;

    protected override float SearchRadius => Settings.Area + ExtraSearchRadius;

    protected override bool CanFindObjectsOfKind(string kindId) =>
        kindId is "pumptower" or "powerup" or "key" or "collect_to_win_collectable";

    protected override void OnPowerActivated(bool isActive)
    {
        if (!Owner.IsLocalPlayer)
            return;
        base.OnPowerActivated(isActive);
        _map.AliveOrNull()?.Destroy();
        _map = isActive
            ? Owner.Object.Add(
                new MinimapRadar { Radius = Settings.Area, FoundObjects = FoundObjects }
            )
            : null;
    }
}
