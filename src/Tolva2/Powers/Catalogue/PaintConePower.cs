using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Powers;

public sealed class PaintConePowerSettings : PaintPowerSettings
{
    [JsonProperty("pcd")]
    public float PaintConeDuration { get; init; } = 0.2f;
}

/// <summary>Power that paints a growing cone of land in front of the place where it was activated.</summary>
public sealed class PaintConePower(CharacterController character, PaintConePowerSettings settings)
    : PaintPower<PaintConePowerSettings>(character, settings)
{
    const float Angle = 45;
    const float InnerRadius = 1;
    const int EdgeCount = 5;

    public override PowerType Type => PowerType.PaintCone;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    protected override float Seconds => Settings.PaintConeDuration;

    protected internal override void OnChargeComplete() =>
        ShowRangePreview(Settings.PaintRadius, Angle);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive)
            return;
        var (place, heading) = (OwnerPosition, OwnerHeading);
        PaintGrowingArea(
                Seconds,
                place,
                (radius, wave) =>
                {
                    var cone = VectorExtends.GetConePoints(
                        place,
                        heading,
                        Angle,
                        InnerRadius,
                        radius,
                        innerQuality: 1,
                        EdgeCount
                    );
                    Paint(
                        CutShieldedAreasFromShape(cone, place, radius),
                        wave,
                        ignoreTrail: wave > 1
                    );
                },
                Angle
            )
            .Forget("Painting a cone of land");
    }
}
