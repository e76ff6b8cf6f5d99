using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public sealed class InstantDashPowerSettings : PowerSettingsBase
{
    [JsonProperty("ra")]
    public float Range { get; init; } = 6;

    public override string UpgradableParameterValue => Format(Range, decimals: 1);
}

/// <summary>
/// Power that makes its owner leap straight ahead. The leap cuts the trails on its way and ends on a small piece of new land.
/// </summary>
public sealed class InstantDashPower(
    CharacterController character,
    InstantDashPowerSettings settings
) : PowerBase<InstantDashPowerSettings>(character, settings)
{
    const float UnitsPerSecond = 60;
    const float SecondsPerUnit = 0.025f;

    /// <summary>Fraction of the leap's time that speeding up takes. Slowing down takes just as long.</summary>
    const float SpeedingUpFraction = 0.2f;

    /// <summary>Lowest speed from which the owner can leap, in world units per second.</summary>
    const float MinStartSpeed = 0.1f;

    static readonly Vector2 StretchedScale = new(0.8f, 1.2f);

    readonly SpeedChange _speed = new();

    /// <summary>Trails ahead that the owner has not crossed yet, the nearest first.</summary>
    readonly List<RayHit> _trailsAhead = [];

    readonly PlayerVfxInstanceView _stars = AddParticles(character, PowerParticleEffects.Stars);

    public override PowerType Type => PowerType.InstantDash;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    float Seconds => Settings.Range * SecondsPerUnit;

    protected override void OnPowerActivated(bool isActive)
    {
        if (isActive && Owner.SpeedModel.GetLinearSpeed() is > MinStartSpeed and var speed)
            Dash(UnitsPerSecond / speed).Forget("The leap of the power InstantDash");
    }

    protected internal override void OnPowerDestroyed() => _speed.End();

    async Task Dash(float speedFactor)
    {
        var (change, flight) = (Seconds * SpeedingUpFraction, Seconds * (1 - SpeedingUpFraction));
        Physics.Raycast(
            OwnerPosition,
            OwnerHeading,
            Settings.Range,
            _trailsAhead,
            MatchPhysicsLayers.Trails
        );
        _stars.SetEmissionEnabled(true);
        Owner.SkinView?.StretchTo(StretchedScale, change, Ease.OutCubic);
        _speed.Begin(Owner.SpeedModel, speedFactor, change, Ease.OutCubic, turningFactor: 0);
        await CutPassedTrailsFor(flight);
        Owner.SkinView?.StretchTo(Vector2.One, change, Ease.OutBounce);
        _speed.End(change, Ease.OutCubic);
        await CutPassedTrailsFor(change);
        _stars.SetEmissionEnabled(false);
        if (await Wait.EndOfFrame.CancelIfDestroyed(Character) && !Owner.IsDead)
            PaintLandUnderOwner();
    }

    async Task CutPassedTrailsFor(float seconds)
    {
        var end = Clock.Time + seconds;
        while (Clock.Time < end && await Wait.NextFrame.CancelIfDestroyed(Character))
            CutPassedTrails();
    }

    /// <summary>Cuts the trails that the owner has just crossed. It moves too fast for the normal collision detection.</summary>
    void CutPassedTrails()
    {
        while (_trailsAhead is [var next, ..] && !Owner.IsDead)
        {
            if (Vector2.Dot(next.Point - OwnerPosition, OwnerHeading) >= 0)
                return;
            _trailsAhead.RemoveAt(0);
            if (next.Collider.IsAlive())
                Owner.OnContactEnter(next.Collider);
        }
    }
}
