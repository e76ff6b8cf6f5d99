using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>The layout of the popup.</summary>
public sealed partial class NotEnoughPopUpView
{
    static readonly Vector2 SlotSize = new(370, 500);

    /// <summary>Size of a pack that is the only one.</summary>
    static readonly Vector2 SingleSlotSize = new(760, 640);

    /// <summary>Width of one pack and of two packs in a wide window, where the text is beside them.</summary>
    static readonly (float One, float Two) PacksWidth = (640, 820);

    readonly PopupPicture _packs;

    public NotEnoughPopUpView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Purchase };
        PackSlots =
        [
            new ShopSlotView(kit, "FirstPack", SlotSize),
            new ShopSlotView(kit, "SecondPack", SlotSize),
        ];
        SetContent(
            kit.Popup(
                kit.PopupTitle("NotEnough"),
                close: null,
                _packs = kit.PopupPicture(kit.Row([.. PackSlots])),
                Subtitle = kit.Text("", TextStyles.Strong with { Size = 52 }, 760, 130),
                NoThanks = kit.NoThanks(GoBack)
            )
        );
    }
}
