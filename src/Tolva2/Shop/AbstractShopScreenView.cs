using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>Base class for the two shop screens.</summary>
public abstract class AbstractShopScreenView : UIScreenView
{
    const float ScrollSeconds = 0.5f;
    const float SecondsBetweenHighlights = 3;

    readonly ShopSection[] _sections;
    readonly ResponsiveGrid _page;
    float _nextHighlightTime;

    protected AbstractShopScreenView(ShopSection[] sections)
    {
        _sections = sections;
        var kit = new UiKit();
        _page = kit.ResponsiveGrid(new(30, 190, 30, NavBarController.ReservedHeight), sections);
        SetContent(kit.Layers(new ThemedBackground(), _page));
    }

    protected override bool BlocksInputDuringTransition => false;

    /// <summary>
    /// Called when the shop opens or a popup over it closes. Updates the offers, because they may have changed.
    /// </summary>
    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show();
        Fill();
    }

    /// <summary>Scrolls to the packs of a currency, or to the last section if the shop sells none.</summary>
    public void ScrollToCurrency(Currency currency) =>
        _page.CentreOn(
            Array.Find(_sections, section =>
                section is ShopPacksView packs && packs.Currency == currency && !packs.IsEmpty
            ) ?? _sections[^1],
            ScrollSeconds
        );

    /// <summary>Highlights a random item every few seconds, among those that are visible and can be bought.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsOpen || Clock.UnscaledTime < _nextHighlightTime)
            return;
        _nextHighlightTime = Clock.UnscaledTime + SecondsBetweenHighlights;
        ShopSlotView[] visibleSlots =
        [
            .. _sections
                .Where(section => section.Object.IsActive)
                .SelectMany(section => section.Slots)
                .Where(slot => slot.IsForSale && UserInterface.IsReachableByPointer(slot.Button)),
        ];
        if (visibleSlots.Length > 0)
            Dice.Effects.Pick(visibleSlots).Highlight();
    }

    void Fill()
    {
        foreach (var section in _sections)
        {
            section.Object.IsActive = !section.IsEmpty;
            if (section.Object.IsActive)
                section.Refresh();
        }
        _page.Refresh();
    }
}
