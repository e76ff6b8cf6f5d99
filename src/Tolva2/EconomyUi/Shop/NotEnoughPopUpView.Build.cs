using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>The layout of the popup.</summary>
public sealed partial class NotEnoughPopUpView
{
    static readonly Vector2 SlotSize = new(370, 500);

    /// <summary>Size of a pack that is the only one.</summary>
    static readonly Vector2 SingleSlotSize = new(760, 640);

    public NotEnoughPopUpView()
    {
        var kit = new UiKit();
        PackSlots =
        [
            new ShopSlotView(kit, "FirstPack", SlotSize),
            new ShopSlotView(kit, "SecondPack", SlotSize),
        ];
        SetContent(
            kit.Popup(
                "NotEnough",
                close: null,
                Subtitle = kit.Text("", TextStyles.BodyText, 760, 110),
                kit.Row([.. PackSlots]),
                _howToEarnCoins = kit.Text("Tip/Coins", TextStyles.BodyText, 760, 110),
                NoThanks = kit.NoThanks(GoBack)
            )
        );
    }
}
