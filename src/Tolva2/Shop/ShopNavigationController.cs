using Tolva2.Debugging;
using Tolva2.EconomyUi;
using Tolva2.Outfits;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>
/// Opens the shop when the player clicks a plus button in the header, and marks the shop in the nav bar if there is a gift or a
/// discount.
/// </summary>
public sealed class ShopNavigationController : IService, IDisposable, IDebuggable
{
    /// <summary>How often the mark in the nav bar is updated, so that it appears when a gift becomes available.</summary>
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
        ServiceController.Get<TolvaDebugger>().Add(this, "Shop");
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
                [ShopGift.Gems, ShopGift.Chest, ShopGift.Coins, ShopGift.CoinsForWaiting]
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

    /// <summary>Closes the current popup and opens the shop at the packs of this currency.</summary>
    void Open<T>(Currency currency)
        where T : AbstractShopScreenView
    {
        var ui = _ui.Get();
        ui.ClosePopup(ui.CurrentPopup, notifyPopupClosed: true, useTransition: true);
        ui.OpenScreenSync<T>()?.ScrollToCurrency(currency);
    }

    void OnScreenOpened(UIScreenView screen) => RefreshNavBarBadges();

    void OnPopupClosed(UIPopupView popup) => RefreshNavBarBadges();

    /// <summary>Marks the shop in the nav bar if a free gift is available or an outfit has a discount.</summary>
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
        // Check every 30 seconds. One long delay would be wrong, because delays stop while the window is minimised.
        _nextBadgeRefresh?.Cancel();
        _nextBadgeRefresh = DelayedCall.After(
            BadgeRefreshSeconds,
            RefreshNavBarBadges,
            TimeSource.Unscaled
        );
    }
}
