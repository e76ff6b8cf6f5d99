using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>Leads from the balances to the shop that is open, and tells at home when a gift waits there.</summary>
public sealed class ShopDoor : IService, IDisposable
{
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<NavBarController> _navBar = new();

    static bool HasCharacters => FeatureManager.Configuration.CharacterPowers.IsEnabled;

    public void OnServiceInitialize()
    {
        _header.Get().PlusClick += Open;
        _ui.Get().ScreenOpened += OnScreenOpened;
    }

    public void Dispose()
    {
        _header.TryGet()?.PlusClick -= Open;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
    }

    void Open(Currency currency)
    {
        if (HasCharacters)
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

    void OnScreenOpened(UIScreenView screen)
    {
        if (screen is not HomeScreenView || !FeatureManager.Configuration.IAPStore.IsEnabled)
            return;
        _navBar.Get().SetNotificationActive<ShopScreenView>(ShopGift.Gems.Rest.IsOver);
        _navBar.Get().SetNotificationActive<CharactersShopScreenView>(ShopGift.Coins.Rest.IsOver);
    }
}
