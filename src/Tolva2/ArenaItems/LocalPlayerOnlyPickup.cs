using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>A pickup that only the player can take. Bots run over it without taking it.</summary>
public abstract class LocalPlayerOnlyPickup : AttractableSpawnable
{
    const float Radius = 1.4f;

    /// <summary>
    /// Radius of the land that a pickup adds, in world units, if <see cref="FeatureConfiguration.CollectToSolidify"/> is on.
    /// </summary>
    const float LandRadius = 1.5f;

    protected static Template MakePickupTemplate<T>(
        string name,
        Func<Picture> getPicture,
        Func<Colour> getColour
    )
        where T : LocalPlayerOnlyPickup, new() =>
        new(() =>
        {
            var thing = new SceneObject(name) { Layer = MatchPhysicsLayers.Pickup };
            thing.Add(new CircleCollider { Radius = Radius });
            thing.Add(new PickupView { Icon = getPicture(), Colour = getColour() });
            thing.Add(new T());
            return thing;
        });

    /// <summary>Called when the player takes the pickup. Gives them the reward and plays a sound.</summary>
    protected abstract void OnPickedUp();

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Object.Get<Player>() is not { IsLocalPlayer: true, IsDead: false } player)
            return;
        own.Enabled = false;
        OnPickedUp();
        Get<PickupView>()!.ShrinkAndDestroy();
        RaiseCollected();
        if (FeatureManager.Configuration.CollectToSolidify.IsEnabled)
            ZoneUtilities.CreateCircleZone(
                player,
                player.Object,
                LandRadius,
                updatePercent: true,
                killPlayersInsideCreatedZone: true
            );
    }
}
