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
public sealed class ShieldedAreaPower(
    CharacterController character,
    ShieldedAreaPowerSettings settings
) : PowerBase<ShieldedAreaPowerSettings>(character, settings)
{
    readonly ShieldedAreaView _area = new SceneObject(
        "Shielded Area",
        ServiceController
            .Get<GameplayContainerController>()
            .GetContainer(ContainerEnum.Player, character.Player.ID)
    ).Add(new ShieldedAreaView { Owner = character.Player, Radius = settings.Radius });

    public override PowerType Type => PowerType.ShieldedArea;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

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
