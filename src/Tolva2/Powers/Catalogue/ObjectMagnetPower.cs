using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

public sealed class ObjectMagnetPowerSettings : PowerSettingsBase
{
    [JsonProperty("ar")]
    public float AttractionRadius { get; init; }

    /// <summary>How fast objects are pulled, in world units per second.</summary>
    [JsonProperty("af")]
    public float AttractionForce { get; init; }

    public override string UpgradableParameterValue => Format(AttractionRadius);
}

/// <summary>Power that pulls nearby pickups towards its owner.</summary>
public sealed class ObjectMagnetPower(
    CharacterController character,
    ObjectMagnetPowerSettings settings
) : PowerBase<ObjectMagnetPowerSettings>(character, settings)
{
    readonly ColoredAreaOfEffectView _area = AddAreaView(character, isDangerous: false);
    readonly ObjectMagnetAttractionPole _pole = new SceneObject(
        "Magnet",
        character.EffectsContainer
    )
    {
        Layer = MatchPhysicsLayers.Power,
    }.Add(
        new ObjectMagnetAttractionPole
        {
            AttractionCollider = new() { Radius = settings.AttractionRadius, Enabled = false },
            AttractionForce = settings.AttractionForce,
        }
    );

    public override PowerType Type => PowerType.ObjectMagnet;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    /// <summary>Shows the range of the player's own magnet only, because the magnet of a bot is harmless.</summary>
    protected internal override void OnChargeComplete()
    {
        if (Owner.IsLocalPlayer)
            ShowRangePreview(Settings.AttractionRadius);
    }

    protected override void OnPowerActivated(bool isActive)
    {
        _pole.AttractionCollider.Enabled = isActive;
        if (isActive)
            _area.SetScale(Settings.AttractionRadius);
        else
            _area.ResetScale();
    }
}

/// <summary>Pulls every <see cref="AttractableSpawnable"/> that touches its collider.</summary>
public sealed class ObjectMagnetAttractionPole : Component
{
    public required CircleCollider AttractionCollider { get; init; }

    public required float AttractionForce { get; init; }

    protected override void OnCreated() => Object.Add(AttractionCollider);

    protected override void OnContactStayed(Collider own, Collider other) =>
        other
            .Object.Get<AttractableSpawnable>()
            ?.ApplyAttractionForce(Position.XY(), AttractionForce);

    /// <summary>Releases an object that is out of range. If the power has ended instead, the object keeps flying.</summary>
    protected override void OnContactEnded(Collider own, Collider other)
    {
        if (AttractionCollider.Enabled)
            other.Object.Get<AttractableSpawnable>()?.TerminateAttractionForce();
    }
}
