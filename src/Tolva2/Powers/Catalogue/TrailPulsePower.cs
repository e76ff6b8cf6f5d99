using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Geometry;

namespace Tolva2.Powers;

public sealed class TrailPulsePowerSettings : PaintPowerSettings
{
    public override string UpgradableParameterValue => Format(PaintWaves);
}

/// <summary>Power that turns its owner's trail into land several times, together with a disc around the owner.</summary>
public sealed class TrailPulsePower(CharacterController character, TrailPulsePowerSettings settings)
    : PaintPower<TrailPulsePowerSettings>(character, settings)
{
    readonly ColoredAreaOfEffectView _reach = AddAreaView(character, isDangerous: true);

    public override PowerType Type => PowerType.TrailPulse;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive)
        {
            _reach.ResetScale();
            return;
        }
        _reach.SetScale(Settings.PaintRadius);
        PaintRepeatedly(Seconds, PaintTrailAndDisc, _reach)
            .Forget("Turning a trail into land with the power TrailPulse");
    }

    void PaintTrailAndDisc(int pulseNumber)
    {
        ShowPaintSplash(OwnerPosition, Settings.PaintRadius);
        if (!Owner.IsPlayerInZone)
            Paint(
                VectorExtends.GetCirclePoints(OwnerPosition, Settings.PaintRadius),
                pulseNumber,
                ignoreTrail: false
            );
        else if (Owner.IsLocalPlayer)
        {
            Feedback.Play("ZoneCaptured");
            Feedback.Play(HapticGroups.UiDefaultClick);
        }
    }
}
