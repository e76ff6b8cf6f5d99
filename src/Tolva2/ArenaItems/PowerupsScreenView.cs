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

    /// <summary>Least width of a window in which all tall panels fit side by side.</summary>
    const float MinWidthForRow = 2048;

    readonly List<PowerupUpgradePanelView> _panels = [];

    /// <summary>Panels one below the other, for a tall window.</summary>
    readonly ResponsiveGrid _list;

    /// <summary>Tall panels side by side, for a wide window.</summary>
    readonly ResponsiveGrid _row;

    public PowerupsScreenView()
    {
        var kit = new UiKit();
        _list = MakePanels(kit, areUpright: false);
        _row = MakePanels(kit, areUpright: true);
        SetContent(kit.Layers(new ThemedBackground(ScreenTheme.PowerUps), _list, _row));
        ShowPanelsForWindow();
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

    protected override void OnUpdate()
    {
        base.OnUpdate();
        ShowPanelsForWindow();
    }

    ResponsiveGrid MakePanels(UiKit kit, bool areUpright)
    {
        PowerupUpgradePanelView[] panels =
        [
            .. PowerUps.All.Select(bonus => new PowerupUpgradePanelView(
                kit,
                bonus,
                OnPowerUpUpgraded,
                Refresh,
                areUpright
            )),
        ];
        _panels.AddRange(panels);
        return kit.ResponsiveGrid(Margin, panels);
    }

    void ShowPanelsForWindow()
    {
        var isWide = FullWidthElement.WindowWidth >= MinWidthForRow;
        (_list.Object.IsActive, _row.Object.IsActive) = (!isWide, isWide);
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
