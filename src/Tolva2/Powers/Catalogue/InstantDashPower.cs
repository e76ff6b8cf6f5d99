using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

public sealed class InstantDashPowerSettings : PowerSettingsBase
{
    [JsonProperty("ra")]
    public float Range { get; init; } = 6;

    public override string UpgradableParameterValue => Format(Range, decimals: 1);
}

/// <summary>Leaps straight ahead, over trails, which that cuts, and lands on a small piece of land of its own.</summary>
public sealed class InstantDashPower : PowerBase<InstantDashPowerSettings>
{
    const float UnitsPerSecond = 60;
    const float SecondsPerUnit = 0.025f;

    /// <summary>Of the whole leap, at both ends.</summary>
    const float SpeedingUpFraction = 0.2f;

    /// <summary>Slower than that there is nothing to leap from.</summary>
    const float MinStartSpeed = 0.1f;

    static readonly Vector2 Stretched = new(0.8f, 1.2f);

    readonly SpeedChange _speed = new();

    /// <summary>What lies ahead and was not leapt over yet, the nearest first.</summary>
    readonly List<RayHit> _ahead = [];

    SpeedLinesView _speedLines = null!;

    public override PowerType Type => PowerType.InstantDash;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    float Seconds => Settings.Range * SecondsPerUnit;

    protected override void OnPowerInitialized() => _speedLines = AddSpeedLinesToOwner();

    protected override void OnPowerActivated(bool isActive)
    {
        if (isActive && Owner.SpeedModel.GetLinearSpeed() is > MinStartSpeed and var speed)
            Dash(UnitsPerSecond / speed).Forget("A leap");
    }

    protected internal override void OnPowerDestroyed() => _speed.End();

    async Task Dash(float speedFactor)
    {
        var (change, flight) = (Seconds * SpeedingUpFraction, Seconds * (1 - SpeedingUpFraction));
        Physics.Raycast(
            OwnerPosition,
            OwnerHeading,
            Settings.Range,
            _ahead,
            MatchPhysicsLayers.Trails
        );
        _speedLines.SetEmissionEnabled(true);
        Owner.SkinView?.StretchTo(Stretched, change, Ease.OutCubic);
        _speed.Begin(Owner.SpeedModel, speedFactor, change, Ease.OutCubic, turningFactor: 0);
        await CutPassedTrailsFor(flight);
        Owner.SkinView?.StretchTo(Vector2.One, change, Ease.OutBounce);
        _speed.End(change, Ease.OutCubic);
        await CutPassedTrailsFor(change);
        _speedLines.SetEmissionEnabled(false);
        if (await Wait.EndOfFrame.CancelIfDestroyed(Character) && !Owner.IsDead)
            PaintLandUnderOwner();
    }

    async Task CutPassedTrailsFor(float seconds)
    {
        var end = Clock.Time + seconds;
        while (Clock.Time < end && await Wait.NextFrame.CancelIfDestroyed(Character))
            CutPassedTrails();
    }

    /// <summary>It is too fast to meet everything by itself.</summary>
    void CutPassedTrails()
    {
        while (_ahead is [var next, ..] && !Owner.IsDead)
        {
            if (Vector2.Dot(next.Point - OwnerPosition, OwnerHeading) >= 0)
                return;
            _ahead.RemoveAt(0);
            if (next.Collider.IsAlive())
                Owner.OnContactEnter(next.Collider);
        }
    }
}
