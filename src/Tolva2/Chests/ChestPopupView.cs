using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// Base class for popups in which a chest opens. <see cref="ChestsController"/> has saved the chest before, so nothing is lost if
/// the popup closes too early.
/// </summary>
public abstract class ChestPopupView : UIPopupView
{
    const float HeaderHideDelay = 1;

    readonly CachedService<ChestsController> _chests = new();

    protected ChestPopupView() => Show = new(this, onFailure: ClaimChestAndContinue);

    protected Show Show { get; }

    protected ChestsController Chests => _chests.Get();

    protected static HeaderView Header => ServiceController.Get<HeaderView>();

    /// <summary>If the player has not got the contents of the chest yet, the home screen will open the chest again.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        Header.BringBack();
        Header.HideWithDelay(HeaderHideDelay);
        // Code that waits for the end of the chest may open another popup, so this one must be completely closed first.
        if (_chests.Get().IsOpen)
            DelayedCall.NextFrame(_chests.Get().PostponeChests);
    }

    /// <summary>Shows the player's balances at the top, because coins or gems are about to fly there.</summary>
    protected static void ShowHeader()
    {
        Header.Show(showPlus: false);
        Header.BringToTop();
    }

    /// <summary>Called if the animation fails. Gives the player the contents of the chest, and opens the next chest.</summary>
    protected virtual void ClaimChestAndContinue()
    {
        Chests.Claim();
        Chests.Close();
    }
}
