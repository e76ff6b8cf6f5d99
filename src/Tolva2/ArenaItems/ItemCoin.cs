using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A coin in the arena that rolls towards a nearby player. The code that spawns the coin decides its value.</summary>
[UnusedInGame(
    Reason = "the coins of the power CoinDrop are PrizePickups, and no others lie in the arena"
)]
public sealed class ItemCoin : AttractableSpawnable
{
    const float Radius = 1.4f;

    /// <summary>Distance from which the player attracts the coin, in world units.</summary>
    const float AttractionDistance = 7;
    const float AttractionFactor = 0.5f;
    const float FastestSpeed = 40;

    /// <summary>Fraction of its speed that the coin loses per second.</summary>
    const float Damping = 0.25f;

    public static readonly Template Template = new(() =>
    {
        var thing = new SceneObject("Coin") { Layer = MatchPhysicsLayers.Pickup };
        thing.Add(new CircleCollider { Radius = Radius });
        thing.Add(new PickupView { Icon = Icons.Coin, Colour = Palette.Gold });
        thing.Add(new ItemCoin());
        return thing;
    });

    Vector2 _speed;

    protected override void OnPhysicsStep()
    {
        base.OnPhysicsStep();
        Position += (_speed * Clock.Step).WithZ(0);
        _speed *= 1 - Damping * Clock.Step;
        if (IGameModeController.Current?.MainPlayer is { IsDead: false } player)
            AccelerateTowards(player.Position.XY());
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Object.Get<PlayerBase>() is not { IsLocalPlayer: true, IsDead: false })
            return;
        own.Enabled = false;
        Feedback.Play("Coin_Counter");
        Feedback.Play(HapticGroups.Unlock);
        Get<PickupView>()!.ShrinkAndDestroy();
        RaiseCollected();
    }

    void AccelerateTowards(Vector2 playerPosition)
    {
        var way = playerPosition - Position.XY();
        var distance = way.Length();
        if (distance is 0 or >= AttractionDistance)
            return;
        var nearness = 1 - distance * distance / (AttractionDistance * AttractionDistance);
        var speed = (_speed + way * nearness * AttractionFactor).Length();
        _speed = way / distance * Math.Min(speed, FastestSpeed);
    }
}
