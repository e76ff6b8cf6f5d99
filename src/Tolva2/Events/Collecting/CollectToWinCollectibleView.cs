using Tolva2.ArenaItems;
using Tolva2.Audio;

namespace Tolva2.Events;

/// <summary>An object that the player collects in the arena during the event, such as a snowman in winter.</summary>
public sealed class CollectToWinCollectibleView : LocalPlayerOnlyPickup
{
    public static Template MakeCollectibleTemplate(CollectToWinThemeModel theme) =>
        MakePickupTemplate<CollectToWinCollectibleView>(
            theme.Id,
            () => theme.CollectibleIcon,
            () => theme.Colour
        );

    protected override void OnPickedUp()
    {
        Feedback.Play("CollectToWin_Pickup");
        Feedback.Play(HapticGroups.Unlock);
        EventBus.FireCollectToWinPickupCollected();
    }
}
