using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>A shop: its sections stand side by side where the window has room for that.</summary>
public abstract class AbstractShopScreenView : UIScreenView
{
    const float ScrollSeconds = 0.5f;
    const float SecondsBetweenHighlights = 3;

    ShopSection[] _sections = [];
    ResponsiveGrid _sectionGrid = null!;
    float _nextHighlightTime;

    protected override bool BlocksInputDuringTransition => false;

    /// <summary>Of the light behind the tabs.</summary>
    protected abstract Colour NavBarGlowColour { get; }

    protected abstract ShopSection[] MakeSections(UiKit kit);

    protected internal override Element Build(UiKit kit) =>
        kit.Layers(
            SeaBackground.Make(),
            _sectionGrid = kit.ResponsiveGrid(
                new(30, 190, 30, 345),
                [.. _sections = MakeSections(kit)]
            )
        );

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController
            .TryGet<NavBarController>()
            ?.SetGlowColor(NavBarGlowColour, instant: false);
    }

    /// <summary>Whatever was opened over the shop may have changed what is there.</summary>
    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.TryGet<HeaderView>()?.Show();
        Fill();
    }

    /// <summary>Coins are in the last section.</summary>
    public void ScrollToCurrency(Currency currency) =>
        _sectionGrid.ScrollToChild(
            Array.Find(_sections, part => part is ShopPacksView packs && packs.Currency == currency)
                ?? _sections[^1],
            ScrollSeconds
        );

    /// <summary>Now and then one of the things on sale draws a glance.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsOpen || Clock.UnscaledTime < _nextHighlightTime)
            return;
        _nextHighlightTime = Clock.UnscaledTime + SecondsBetweenHighlights;
        ShopSlotView[] seen =
        [
            .. _sections
                .Where(section => section.Object.IsActive)
                .SelectMany(section => section.Slots)
                .Where(slot => slot.IsForSale && UserInterface.IsReachableByPointer(slot.Button)),
        ];
        if (seen.Length > 0)
            Dice.Effects.Pick(seen).Highlight();
    }

    void Fill()
    {
        foreach (var section in _sections)
        {
            section.Object.IsActive = !section.IsEmpty;
            if (section.Object.IsActive)
                section.Fill();
        }
        _sectionGrid.Refresh();
    }
}
