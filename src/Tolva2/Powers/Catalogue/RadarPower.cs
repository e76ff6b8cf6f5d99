using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Points the player to what lies in the arena, the nearest first. Bots know their way.</summary>
public abstract class RadarPower<TSettings> : PowerBase<TSettings>
    where TSettings : PowerSettingsBase
{
    readonly CachedService<SpawnManager> _arena = new();
    readonly List<(float Distance, Spawnable Thing)> _near = [];
    readonly List<Spawnable> _found = [];
    readonly List<SpawnableFollower> _pointers = [];

    PlayerVfxInstanceView _wave = null!;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    /// <summary>What it points to now.</summary>
    public IReadOnlyList<Spawnable> Found => _found;

    /// <summary>In arena units.</summary>
    protected virtual float Reach => float.PositiveInfinity;

    protected virtual int MostFound => int.MaxValue;

    /// <summary>What it finds cannot be overlooked once it is in view.</summary>
    protected virtual bool FindsLargeThings => false;

    protected abstract bool Finds(string kind);

    protected override void OnPowerInitialized() => _wave = AddEffect(PowerEffects.Look);

    protected override void OnPowerActivated(bool isActive)
    {
        _wave.SetEmissionEnabled(isActive);
        if (isActive)
            Search();
        else
            Forget();
    }

    protected override void OnPowerUpdated(float deltaTime) => Search();

    protected internal override void OnPowerDestroyed()
    {
        foreach (var pointer in _pointers)
            pointer.OrNull()?.Object.Destroy();
        _pointers.Clear();
    }

    void Search()
    {
        // In the lava there is nothing to find.
        if (!Owner.IsLocalPlayer || _arena.TryGet()?.SpawnedObjects is not { } things)
            return;
        _near.Clear();
        _found.Clear();
        for (var i = 0; i < things.Count && !Owner.IsPumping; i++)
            if (things[i].Kind is { } kind && Finds(kind.Id))
                AddIfNear(things[i]);
        _near.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        for (var i = 0; i < _near.Count && i < MostFound; i++)
            _found.Add(_near[i].Thing);
        Point();
    }

    void AddIfNear(Spawnable thing)
    {
        var distance = Vector2.Distance(thing.Position.XY(), Place);
        if (distance <= Reach)
            _near.Add((distance, thing));
    }

    void Forget()
    {
        _found.Clear();
        Point();
    }

    /// <summary>A pointer stays with its thing as long as that is found.</summary>
    void Point()
    {
        foreach (var pointer in _pointers)
            if (pointer.Spawnable is { } known && !_found.Contains(known))
                pointer.Hide();
        foreach (var thing in _found)
            if (!IsPointedTo(thing))
                TakePointer()?.Follow(thing, IconOf(thing));
    }

    bool IsPointedTo(Spawnable thing)
    {
        foreach (var pointer in _pointers)
            if (pointer.Spawnable == thing)
                return true;
        return false;
    }

    SpawnableFollower? TakePointer()
    {
        foreach (var pointer in _pointers)
            if (pointer.Spawnable is null)
                return pointer;
        if (SpawnableFollower.Make(Character, hidesInView: FindsLargeThings) is not { } made)
            return null;
        _pointers.Add(made);
        return made;
    }

    static Picture? IconOf(Spawnable thing) =>
        thing.Get<PickupView>() is { } view
            ? view.OverlayIcon ?? view.BasePicture
            : thing.Get<ColorPumpView>()?.PumpPicture;
}

public sealed class TowerRadarPowerSettings : PowerSettingsBase
{
    [JsonProperty("nf")]
    public int NumFollowers { get; init; }

    public override string UpgradableParameterValue => Format(NumFollowers);
}

/// <summary>Knows where the nearest pump towers stand.</summary>
public sealed class TowerRadarPower : RadarPower<TowerRadarPowerSettings>
{
    public override PowerType Type => PowerType.TowerRadar;

    protected override int MostFound => Settings.NumFollowers;

    protected override bool FindsLargeThings => true;

    protected override bool Finds(string kind) => kind == "pumptower";
}

public sealed class MiniMapRadarPowerSettings : PowerSettingsBase
{
    /// <summary>The radius of its disc on the small map.</summary>
    [JsonProperty("a")]
    public float Area { get; init; }

    public override string UpgradableParameterValue => Format(Area, decimals: 0);
}

/// <summary>Finds all that one can take nearby, and marks it on the small map.</summary>
public sealed class MiniMapRadarPower : RadarPower<MiniMapRadarPowerSettings>
{
    /// <summary>It feels things a little before its disc reaches them.</summary>
    const float BeyondDisc = 5;

    MinimapRadar? _map;

    public override PowerType Type => PowerType.MiniMapRadar;

    protected override float Reach => Settings.Area + BeyondDisc;

    protected override bool Finds(string kind) =>
        kind is "pumptower" or "powerup" or "key" or "collect_to_win_collectable";

    protected override void OnPowerActivated(bool isActive)
    {
        if (!Owner.IsLocalPlayer)
            return;
        base.OnPowerActivated(isActive);
        _map.OrNull()?.Destroy();
        _map = isActive
            ? Owner.Object.Add(new MinimapRadar { Radius = Settings.Area, Found = Found })
            : null;
    }
}
