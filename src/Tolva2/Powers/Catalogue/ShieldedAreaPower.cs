using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using static Tolva2.Match.GameplayContainerController;

namespace Tolva2.Powers;

public sealed class ShieldedAreaPowerSettings : PowerSettingsBase
{
    [JsonProperty("r")]
    public float Radius { get; init; } = 8;

    public override string UpgradableParameterValue => Format(Radius, decimals: 1);
}

/// <summary>
/// Power that raises a round wall around its owner, which others cannot cross, and paints a small piece of land there.
/// </summary>
public sealed class ShieldedAreaPower : PowerBase<ShieldedAreaPowerSettings>
{
    ShieldedAreaView _area = null!;

    public override PowerType Type => PowerType.ShieldedArea;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerInitialized() =>
        _area = new SceneObject(
            "Shielded Area",
            ServiceController
                .Get<GameplayContainerController>()
                .GetContainer(ContainerEnum.Player, Owner.ID)
        ).Add(new ShieldedAreaView { Owner = Owner, Radius = Settings.Radius });

    protected internal override void OnChargeComplete() => ShowRangePreview(Settings.Radius);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive)
        {
            _area.AliveOrNull()?.LowerWall();
            return;
        }
        PaintLandUnderOwner();
        _area.RaiseWall(Owner.Position);
    }

    protected internal override void OnPowerDestroyed() => _area.AliveOrNull()?.Object.Destroy();
}
