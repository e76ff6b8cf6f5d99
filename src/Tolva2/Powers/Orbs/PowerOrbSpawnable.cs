using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Orb that charges powers. It flies to a nearby character whose powers are not charged.</summary>
public sealed class PowerOrbSpawnable : AttractableSpawnable
{
    const float AttractionDistance = 6;
    const float AttractionSeconds = 0.5f;

    static readonly Colour Glow = "#8A5CFF";

    public static readonly Template Template = new(() =>
    {
        var thing = new SceneObject("Power Orb") { Layer = MatchPhysicsLayers.Pickup };
        thing.Add(new CircleCollider { Radius = AttractionDistance });
        thing.Add(new PickupView { Icon = BreakTimePickup.LightningBolt, Colour = Glow });
        thing.Add(new PowerOrbSpawnable());
        return thing;
    });

    PlayerBase? _taker;
    Vector3 _start;
    float _flight;

    /// <summary>Whether the orb is shown and can be taken. It is hidden while the player needs no orbs.</summary>
    public bool IsVisible { get; set; } = true;

    protected override void OnUpdate()
    {
        Get<PickupView>()!.Show(IsVisible, isUsable: true);
        if (_taker is null)
            return;
        if (!_taker.IsAlive() || _taker.IsDead)
        {
            _taker = null;
            return;
        }
        _flight += Clock.Delta / AttractionSeconds;
        var share = Math.Clamp(_flight, 0, 1);
        Position = Vector3.Lerp(_start, _taker.Position, share * share * (3 - 2 * share));
        if (_flight >= 1)
            GiveOrbTo(_taker);
    }

    protected override void OnPhysicsStep()
    {
        if (_taker is null)
            base.OnPhysicsStep();
    }

    protected override void OnContactBegan(Collider own, Collider other) => TryFlyToPlayer(other);

    /// <summary>Tries again in each physics step: a character near the orb may use its powers and then need orbs.</summary>
    protected override void OnContactStayed(Collider own, Collider other) => TryFlyToPlayer(other);

    void TryFlyToPlayer(Collider other)
    {
        if (
            !IsVisible
            || _taker is not null
            || other.Object.Get<PlayerBase>() is not { IsStarted: true, IsDead: false } player
            || player.Get<CharacterController>()
                is not {
                    IsInitialized: true,
                    PowerController: { IsActive: false, IsCharged: false }
                }
        )
            return;
        _taker = player;
        _start = Position;
        _flight = 0;
    }

    /// <summary>Gives the orb to a character and removes it. Bots gain nothing, because their powers charge with time.</summary>
    void GiveOrbTo(PlayerBase player)
    {
        Enabled = false;
        Get<CircleCollider>()!.Enabled = false;
        (player.Get<CharacterController>()?.PowersCharger as OrbPowersCharger)?.HandleOrbsCollected(
            1
        );
        if (player.IsLocalPlayer)
        {
            Feedback.Play("PowerOrb_Collect");
            Feedback.Play(HapticGroups.GameplayPickupSmall);
        }
        Get<PickupView>()!.ShrinkAndDestroy();
        RaiseCollected();
    }
}
