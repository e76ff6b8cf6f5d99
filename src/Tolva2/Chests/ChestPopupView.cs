using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>Shows the chest that <see cref="ChestsController"/> opens. It belongs to the player already, whatever happens here.</summary>
public abstract class ChestPopupView : UIPopupView
{
    const float HeaderHideDelay = 1;

    readonly CachedService<ChestsController> _chests = new();

    protected ChestPopupView() => Show = new(this, onFailure: ClaimChestAndContinue);

    protected Show Show { get; }

    protected ChestsController Chests => _chests.Get();

    protected static HeaderView? Header => ServiceController.TryGet<HeaderView>();

    /// <summary>Closed from outside, the chest is kept for later.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        Header?.BringBack();
        Header?.HideWithDelay(HeaderHideDelay);
        // Whoever waits for the chest may open something else, so the closing comes to its end first.
        if (_chests.TryGet() is { IsOpen: true } chests)
            DelayedCall.NextFrame(chests.PostponeChests);
    }

    /// <summary>Where gains are about to arrive.</summary>
    protected static void ShowHeader()
    {
        Header?.Show(showPlus: false);
        Header?.BringToTop();
    }

    /// <summary>Leads on where the show fails.</summary>
    protected virtual void ClaimChestAndContinue()
    {
        Chests.Claim();
        Chests.Close();
    }
}
