using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Powers;

public sealed class PaintCirclePowerSettings : PaintPowerSettings
{
    [JsonProperty("d")]
    public float Duration { get; init; } = 3;
}

/// <summary>Base class for powers that paint a growing disc of land around the place where they were activated.</summary>
public abstract class PaintDiscPower<TSettings>(CharacterController character, TSettings settings)
    : PaintPower<TSettings>(character, settings)
    where TSettings : PaintPowerSettings
{
    protected virtual Vector2[] GetDiscOutline(Vector2 centre, float radius) =>
        VectorExtends.GetCirclePoints(centre, radius);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive)
            return;
        var centre = OwnerPosition;
        PaintGrowingArea(Seconds, centre, (radius, wave) =>
                Paint(GetDiscOutline(centre, radius), wave, ignoreTrail: wave > 1)
            )
            .Forget("Painting a disc of land");
    }
}

/// <summary>Power that paints a growing disc. How long this takes is a setting of the power.</summary>
public sealed class PaintCirclePower(
    CharacterController character,
    PaintCirclePowerSettings settings
) : PaintDiscPower<PaintCirclePowerSettings>(character, settings)
{
    public override PowerType Type => PowerType.PaintCircle;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    protected override float Seconds => Settings.Duration;

    protected override Vector2[] GetDiscOutline(Vector2 centre, float radius) =>
        CutShieldedAreasFromShape(base.GetDiscOutline(centre, radius), centre, radius);
}

/// <summary>Power that paints a disc which grows for as long as its owner's powers last.</summary>
public sealed class ExpandingPaintPower(CharacterController character, PaintPowerSettings settings)
    : PaintDiscPower<PaintPowerSettings>(character, settings)
{
    public override PowerType Type => PowerType.ExpandingPaint;

    public override PowerEffectType EffectType => PowerEffectType.Timer;
}
