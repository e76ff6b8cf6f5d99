using Tolva2.Chests;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A key of the room of chests. Bots leave it where it lies.</summary>
public sealed class KeyCollectable : AttractableSpawnable
{
    const float Radius = 1.4f;

    /// <summary>Of the land that a key leaves where the configuration says so.</summary>
    const float LandRadius = 1.5f;

    public static readonly Template Template = new(() =>
    {
        var thing = new SceneObject("Key") { Layer = MatchLayers.Pickup };
        thing.Add(new CircleCollider { Radius = Radius });
        thing.Add(new PickupView { Plate = Icons.Key, Colour = Palette.Gold });
        thing.Add(new KeyCollectable());
        return thing;
    });

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Object.Get<Player>() is not { IsLocalPlayer: true, IsDead: false } player)
            return;
        own.Enabled = false;
        ServiceController
            .Get<ChestroomController>()
            ?.ComputeKeyCollected(AnalyticsHelper.GetGameCount());
        Feedback.Play("KeyCollect");
        Feedback.Play(HapticGroups.Unlock);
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
