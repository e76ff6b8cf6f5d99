using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Screen on which the player upgrades power-ups.</summary>
public sealed class PowerupsScreenView : UIScreenView
{
    /// <summary>Free space around the panels, for the header and the nav bar.</summary>
    static readonly Insets Margin = new(30, 265, 30, NavBarController.ReservedHeight);

    readonly PowerupUpgradePanelView[] _panels;

    public PowerupsScreenView()
    {
        var kit = new UiKit();
        _panels =
        [
            .. PowerUps.All.Select(bonus => new PowerupUpgradePanelView(
                kit,
                bonus,
                OnPowerUpUpgraded,
                Refresh
            )),
        ];
        SetContent(kit.Layers(new ThemedBackground(), kit.ResponsiveGrid(Margin, _panels)));
    }

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        Refresh();
        var bar = ServiceController.Get<NavBarController>();
        bar.SetSecondaryNotificationActive<PowerupsScreenView>(active: false, isNew: false);
        TrackingHelper.TrackPowerupShopOpen();
    }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show();
        Refresh();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        TrackingHelper.TrackPowerupShopClosed();
    }

    void Refresh()
    {
        foreach (var panel in _panels)
            panel.Refresh();
    }

    void OnPowerUpUpgraded(BonusBase bonus)
    {
        Refresh();
        if (!bonus.IsMaxedOut)
            return;
        ServiceController.Get<PersistentConfettiView>().Play();
        Feedback.Play("ConfettiBig");
    }
}
