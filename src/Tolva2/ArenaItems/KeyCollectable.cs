using Tolva2.Audio;
using Tolva2.Chests;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A key that lies in the arena. With enough keys, the player can open chests in the chest room.</summary>
public sealed class KeyCollectable : LocalPlayerOnlyPickup
{
    public static readonly Template Template = MakePickupTemplate<KeyCollectable>(
        "Key",
        () => Icons.Key,
        () => Palette.Gold
    );

    protected override void OnPickedUp()
    {
        ServiceController
            .Get<ChestroomController>()
            .ComputeKeyCollected(AnalyticsHelper.GetGameCount());
        Feedback.Play("KeyCollect");
        Feedback.Play(HapticGroups.Unlock);
    }
}
