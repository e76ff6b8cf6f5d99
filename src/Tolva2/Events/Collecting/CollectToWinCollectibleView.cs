using Tolva2.ArenaItems;
using Tolva2.Audio;

namespace Tolva2.Events;

/// <summary>The thing of the season, in the arena.</summary>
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
