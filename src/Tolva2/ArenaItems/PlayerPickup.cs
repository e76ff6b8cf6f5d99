using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>Something in the arena that only the player takes. Bots leave it where it lies.</summary>
public abstract class PlayerPickup : AttractableSpawnable
{
    const float Radius = 1.4f;

    /// <summary>Of the land that it leaves where the configuration says so.</summary>
    const float LandRadius = 1.5f;

    protected static Template TemplateOf<T>(string name, Func<Picture> look, Func<Colour> colour)
        where T : PlayerPickup, new() =>
        new(() =>
        {
            var thing = new SceneObject(name) { Layer = MatchLayers.Pickup };
            thing.Add(new CircleCollider { Radius = Radius });
            thing.Add(new PickupView { Plate = look(), Colour = colour() });
            thing.Add(new T());
            return thing;
        });

    /// <summary>What it brings, and how that sounds.</summary>
    protected abstract void Take();

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Object.Get<Player>() is not { IsLocalPlayer: true, IsDead: false } player)
            return;
        own.Enabled = false;
        Take();
        Get<PickupView>()!.Leave();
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
