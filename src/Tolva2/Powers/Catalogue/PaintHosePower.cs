using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Powers;

public sealed class PaintHosePowerSettings : PaintPowerSettings
{
    [JsonProperty("icr")]
    public float InnerCircleRadius { get; init; } = 1;

    [JsonProperty("ca")]
    public float ConeAngle { get; init; } = 45;
}

/// <summary>Power that paints a cone of land in front of its owner several times, while the owner runs on.</summary>
public sealed class PaintHosePower(CharacterController character, PaintHosePowerSettings settings)
    : PaintPower<PaintHosePowerSettings>(character, settings)
{
    const int EdgeCount = 16;

    readonly ColoredAreaOfEffectView _reach = AddAreaView(
        character,
        isDangerous: true,
        settings.ConeAngle
    );

    public override PowerType Type => PowerType.PaintHose;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected internal override void OnChargeComplete() =>
        ShowRangePreview(Settings.PaintRadius, Settings.ConeAngle);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive)
        {
            _reach.ResetScale();
            return;
        }
        _reach.SetScale(Settings.PaintRadius);
        PaintRepeatedly(Seconds, SprayPaint, _reach).Forget("Painting land with a paint hose");
    }

    void SprayPaint(int sprayNumber)
    {
        ShowPaintSplash(OwnerPosition, Settings.PaintRadius, Settings.ConeAngle);
        Paint(
            VectorExtends.GetConePoints(
                OwnerPosition,
                OwnerHeading,
                Settings.ConeAngle,
                Settings.InnerCircleRadius,
                Settings.PaintRadius,
                EdgeCount,
                EdgeCount
            ),
            sprayNumber,
            ignoreTrail: false
        );
    }
}
