using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

public sealed class FlameThrowerPowerSettings : PowerSettingsBase
{
    [JsonProperty("l")]
    public float Length { get; init; }

    public override string UpgradableParameterValue => Format(Length, decimals: 1);
}

/// <summary>Power that throws a jet of fire ahead, which kills other characters.</summary>
public sealed class FlameThrowerPower(
    CharacterController character,
    FlameThrowerPowerSettings settings
) : PowerBase<FlameThrowerPowerSettings>(character, settings)
{
    const float Spread = 30;

    readonly ColoredAreaOfEffectView _reach = AddAreaView(character, isDangerous: true, Spread);
    readonly SceneObject _flame = MakeFlame(character, settings.Length);

    public override PowerType Type => PowerType.FlameThrower;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected internal override void OnChargeComplete() =>
        ShowRangePreview(Settings.Length, Spread);

    protected override void OnPowerActivated(bool isActive)
    {
        _flame.IsActive = isActive;
        _reach.SetScale(isActive ? Settings.Length : 0);
    }

    static SceneObject MakeFlame(CharacterController character, float length)
    {
        // Cancels the scale of the owner, so that the flame is exactly as long as the settings say.
        var flame = new SceneObject("Flame", character.EffectsContainer)
        {
            Layer = MatchPhysicsLayers.Power,
            LocalScale = new(1 / character.EffectsContainer.WorldScale.X),
        };
        var (x, y) = MathF.SinCos(Spread / 2 / Maths.DegreesPerRadian);
        flame
            .Add(new PolygonCollider())
            .SetOutline([Vector2.Zero, new Vector2(x, y) * length, new Vector2(-x, y) * length]);
        flame.Add(
            new PowerKillerCollider
            {
                Owner = character.Player,
                DeathReason = DeathReason.flame_thrower_power,
                TakesOnlyConnectedLand = true,
            }
        );
        flame.Add(new FireView { Length = length });
        flame.IsActive = false;
        return flame;
    }
}
