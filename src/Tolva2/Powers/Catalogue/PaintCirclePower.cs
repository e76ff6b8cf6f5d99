using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Powers;

public sealed class PaintCirclePowerSettings : PaintPowerSettings
{
    [JsonProperty("d")]
    public float Duration { get; init; } = 3;
}

/// <summary>Paints a growing disc around the place where it was released.</summary>
public abstract class PaintDiscPower<TSettings> : PaintPower<TSettings>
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
            {
                ShowPaintSplash(centre, radius);
                Paint(GetDiscOutline(centre, radius), wave, ignoreTrail: wave > 1);
            })
            .Forget("A disc of paint");
    }
}

/// <summary>A disc within a time of its own.</summary>
public sealed class PaintCirclePower : PaintDiscPower<PaintCirclePowerSettings>
{
    public override PowerType Type => PowerType.PaintCircle;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    protected override float Seconds => Settings.Duration;

    protected override Vector2[] GetDiscOutline(Vector2 centre, float radius) =>
        CutShieldedAreasFromShape(base.GetDiscOutline(centre, radius), centre, radius);
}

/// <summary>A disc that grows as long as the powers of its owner work.</summary>
public sealed class ExpandingPaintPower : PaintDiscPower<PaintPowerSettings>
{
    public override PowerType Type => PowerType.ExpandingPaint;

    public override PowerEffectType EffectType => PowerEffectType.Timer;
}
