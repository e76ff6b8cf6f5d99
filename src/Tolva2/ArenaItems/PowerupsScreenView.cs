using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Screen on which the player upgrades power-ups.</summary>
public sealed class PowerupsScreenView : UIScreenView
{
    readonly List<PowerupUpgradePanelView> _panels = [];

    public PowerupsScreenView()
    {
        var kit = new UiKit();
        foreach (var bonus in PowerUps.All)
            _panels.Add(new PowerupUpgradePanelView(kit, bonus, OnPowerUpUpgraded, Refresh));
        SetContent(
            kit.Layers(new SeaBackground(), kit.ResponsiveGrid(new(30, 190, 30, 320), [.. _panels]))
        );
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
