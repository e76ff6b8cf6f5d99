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
public sealed class FlameThrowerPower : PowerBase<FlameThrowerPowerSettings>
{
    const float Spread = 30;

    SceneObject _flame = null!;
    ColoredAreaOfEffectView _reach = null!;

    public override PowerType Type => PowerType.FlameThrower;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override bool ShowsAreaAsDangerous => true;

    protected internal override void OnChargeComplete() =>
        ShowRangePreview(Settings.Length, Spread);

    protected override void OnPowerInitialized()
    {
        _reach = AddAreaViewAroundOwner(Spread);
        // Cancels the scale of the owner, so that the flame is exactly as long as the settings say.
        _flame = new("Flame", Character.EffectsContainer)
        {
            Layer = MatchPhysicsLayers.Power,
            LocalScale = new(1 / Character.EffectsContainer.WorldScale.X),
        };
        var (x, y) = MathF.SinCos(Spread / 2 / Maths.DegreesPerRadian);
        _flame
            .Add(new PolygonCollider())
            .SetOutline([
                Vector2.Zero,
                new Vector2(x, y) * Settings.Length,
                new Vector2(-x, y) * Settings.Length,
            ]);
        _flame.Add(
            new PowerKillerCollider
            {
                Owner = Owner,
                DeathReason = DeathReason.flame_thrower_power,
                TakesOnlyConnectedLand = true,
            }
        );
        _flame.Add(new FireView { Length = Settings.Length });
        _flame.IsActive = false;
    }

    protected override void OnPowerActivated(bool isActive)
    {
        _flame.IsActive = isActive;
        _reach.SetScale(isActive ? Settings.Length : 0);
    }
}
