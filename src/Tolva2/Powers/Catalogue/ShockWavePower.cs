using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using static Tolva2.Match.GameplayContainerController;

namespace Tolva2.Powers;

public sealed class ShockWavePowerSettings : PowerSettingsBase
{
    [JsonProperty("r")]
    public float Radius { get; init; }

    /// <summary>Seconds until the wave is there.</summary>
    [JsonProperty("d")]
    public float Duration { get; init; }

    public override string UpgradableParameterValue => Format(Radius, "0.#");
}

/// <summary>Sends a wave out that kills others, and sweeps away their land.</summary>
public sealed class ShockWavePower : PowerBase<ShockWavePowerSettings>
{
    ShockWaveView _wave = null!;

    public override PowerType Type => PowerType.ShockWave;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    protected override bool IsDeadly => true;

    protected override void OnPowerInitialized() =>
        _wave = new SceneObject(
            "Shock Wave",
            ServiceController
                .Get<GameplayContainerController>()!
                .GetContainer(ContainerEnum.Player, Owner.ID)
        ).Add(new ShockWaveView(Owner, Settings.Radius, Settings.Duration));

    protected internal override void OnChargeComplete() => ShowPreview(Settings.Radius);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive || Settings.Radius <= 0 || Settings.Duration <= 0)
            return;
        _wave.Begin();
        PaintFoothold();
    }

    protected internal override void OnPowerDestroyed() => _wave.OrNull()?.Object.Destroy();
}

/// <summary>A wave that runs out from where its owner was.</summary>
public sealed class ShockWaveView : Visual
{
    const float Width = 0.9f;
    const float Density = 0.3f;

    /// <summary>So many times as long as it grows it kills, and is seen.</summary>
    const float Lasting = 1.5f;

    readonly PlayerBase _owner;
    readonly CircleCollider _touch = new();
    readonly float _radius;
    readonly float _duration;

    /// <summary>The share of its growth that is over.</summary>
    float _age;

    public ShockWaveView(PlayerBase owner, float radius, float duration)
    {
        (_owner, _radius, _duration) = (owner, radius, duration);
        Queue = ArenaQueues.Splash;
    }

    public override Bounds Bounds => Bounds.Around(Position.XY(), _radius + Width);

    /// <summary>Fast at first.</summary>
    float Reach => _radius * MathF.Sin(MathF.PI / 2 * Math.Min(1, _age));

    /// <summary>One that is still on its way comes to nothing.</summary>
    public void Begin()
    {
        Position = _owner.Position;
        Tint = _owner.LandColour;
        _age = 0;
        _touch.Radius = 0;
        Object.IsActive = true;
    }

    protected override void OnCreated()
    {
        Object.IsActive = false;
        Object.Layer = MatchLayers.Power;
        Object.Add(_touch);
        Object.Add(
            new PowerKillerCollider
            {
                Owner = _owner,
                DeathReason = DeathReason.shock_wave_power,
                ChecksOverlapBeforeTakingZone = true,
            }
        );
    }

    protected override void OnUpdate()
    {
        if (_owner.IsHeld)
            return;
        var wasGrowing = _age < 1;
        _age += Clock.Delta / _duration;
        _touch.Radius = Reach;
        if (wasGrowing && _age >= 1)
            SweepLand();
        Object.IsActive = _age < Lasting;
    }

    protected override void Draw(DrawList list)
    {
        var presence = Math.Clamp((Lasting - _age) / (Lasting - 1), 0, 1);
        list.AddDisc(Position.XY(), Reach, Tint.WithAlpha(Density * presence));
        list.AddRing(Position.XY(), Reach, Width, Tint.WithAlpha(presence));
        list.AddRing(Position.XY(), Reach, Width / 3, Colour.White.WithAlpha(presence));
    }

    void SweepLand()
    {
        var centre = Position.XY();
        if (_owner is Player { IsDead: false } owner)
            owner.CutZones(
                ShieldedAreaHelpers.CutShieldedAreasFromArea(
                    centre,
                    _radius,
                    VectorExtends.GetCirclePoints(centre, _radius),
                    owner.ID
                )
            );
    }
}
