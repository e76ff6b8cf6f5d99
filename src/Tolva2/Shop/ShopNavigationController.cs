using Tolva2.Debugging;
using Tolva2.EconomyUi;
using Tolva2.Outfits;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>Leads from the balances to the shop that is open, and tells when there is a reason to go there.</summary>
public sealed class ShopNavigationController : IService, IDisposable, IDebuggable
{
    /// <summary>So late the tab may call for a gift that is there again.</summary>
    const float BadgeRefreshSeconds = 30;

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<CharacterOutfitsController> _outfits = new();

    DelayedCall? _nextBadgeRefresh;

    static bool AreCharacterPowersEnabled => FeatureManager.Configuration.CharacterPowers.IsEnabled;

    public void OnServiceInitialize()
    {
        _header.Get().PlusClick += Open;
        _ui.Get().ScreenOpened += OnScreenOpened;
        _ui.Get().PopupClosed += OnPopupClosed;
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Shop");
    }

    public void Dispose()
    {
        _header.TryGet()?.PlusClick -= Open;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
        _ui.TryGet()?.PopupClosed -= OnPopupClosed;
        _nextBadgeRefresh?.Cancel();
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group) =>
        group.ButtonField("Bring Everything Back", EndAllCooldowns);

    static void EndAllCooldowns()
    {
        foreach (
            var gift in (ShopGift[])
                [ShopGift.Gems, ShopGift.Chest, ShopGift.Coins, ShopGift.CoinsForBreak]
        )
            gift.Cooldown.EndEarly();
        var shop = ServiceController.Get<ShopController>();
        foreach (var currency in (Currency[])[Currency.GE, Currency.SK])
        foreach (var pack in shop.GetProductIdsOnSale(currency))
            shop.GetCooldown(pack).EndEarly();
    }

    public void Open(Currency currency)
    {
        if (AreCharacterPowersEnabled)
            Open<CharactersShopScreenView>(currency);
        else
            Open<ShopScreenView>(currency);
    }

    /// <summary>It opens where this currency is sold.</summary>
    void Open<T>(Currency currency)
        where T : AbstractShopScreenView
    {
        var ui = _ui.Get();
        ui.ClosePopup(ui.CurrentPopup, notifyPopupClosed: true, useTransition: true);
        ui.OpenScreenSync<T>()?.ScrollToCurrency(currency);
    }

    void OnScreenOpened(UIScreenView screen) => RefreshNavBarBadges();

    void OnPopupClosed(UIPopupView popup) => RefreshNavBarBadges();

    /// <summary>The tab calls wherever the player goes, as long as a gift waits there or an outfit is cheaper.</summary>
    void RefreshNavBarBadges()
    {
        if (!FeatureManager.Configuration.IAPStore.IsEnabled)
            return;
        _navBar.Get().SetNotificationActive<ShopScreenView>(ShopGift.Gems.Cooldown.IsOver);
        _navBar
            .Get()
            .SetNotificationActive<CharactersShopScreenView>(
                ShopGift.Coins.Cooldown.IsOver || _outfits.Get().HasDiscountedOutfit
            );
        // One wait for the whole rest would stand still with the window.
        _nextBadgeRefresh?.Cancel();
        _nextBadgeRefresh = DelayedCall.After(
            BadgeRefreshSeconds,
            RefreshNavBarBadges,
            TimeSource.Unscaled
        );
    }
}
