using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Economy;

public enum ShopBadgeType
{
    None = 0,
    BestValue = 1,
    MostPopular = 2,
}

/// <summary>A pack on sale: what it holds, and a button with its price.</summary>
public sealed class ShopSlotView : Element
{
    const float SlotWidth = 380;
    const float SlotHeight = 500;
    const float PileSize = 250;
    const float PriceSize = 64;
    const float BreakIconSize = 76;

    static readonly TextStyle QuantityStyle = new()
    {
        Size = 60,
        SmallestSize = 30,
        Outline = Palette.Ink,
        OutlineWidth = 14,
        Drop = 5,
    };

    static readonly TextStyle BadgeStyle = new() { Size = 30, SmallestSize = 18 };

    public PressButton Button { get; private set; } = null!;

    AmountPile _pile = null!;
    Label _quantity = null!;
    Label _price = null!;
    Image _break = null!;
    Image _badge = null!;
    Label _badgeText = null!;
    Action? _choose;

    public static ShopSlotView Make(Kit kit, string name)
    {
        var slot = New<ShopSlotView>($"{name}Slot");
        slot.SetSize(new(SlotWidth, SlotHeight));
        var back = New<Image>("Back");
        back.Picture = Surface.Panel("#E9EEFA", 44);
        slot.Add(back);
        back.Stretch();
        slot.Add(slot._pile = AmountPile.Make(PileSize).At(Top, y: -20));
        slot.Add(slot._quantity = kit.Plain("", QuantityStyle, SlotWidth - 40).At(Bottom, y: 160));
        slot.Button = kit.Button(
            "",
            Palette.Gain,
            () => slot._choose?.Invoke(),
            SlotWidth - 60,
            120
        );
        slot.Button.Object.Name = name;
        slot._price = slot.Button.Object.GetBelow<Label>(inactive: true)!;
        slot._price.Style = slot._price.Style with { Size = PriceSize };
        slot.Button.With(slot._break = RvOrSkipitIconView.Make(kit, BreakIconSize));
        slot.Button.Object.Add(new ShineComponent { Enabled = false });
        slot.Add(slot.Button.At(Bottom, y: 28));
        slot.Add(slot._badge = New<Image>("Value"));
        slot._badge.Picture = Surface.Pill(Palette.Danger, 60);
        slot._badge.SetSize(new(280, 60));
        slot._badge.On(Top, y: -4);
        slot._badge.Add(slot._badgeText = kit.Plain("", BadgeStyle, 250));
        slot.SetBadge(ShopBadgeType.None);
        return slot;
    }

    /// <param name="onButtonClicked">Hears which pack was chosen, and where it stands.</param>
    public void Fill(
        CurrencyAmount amount,
        string price,
        string productId,
        Action<string, TolvaPurchaseArgs> onButtonClicked
    )
    {
        _pile.Amount = amount;
        _quantity.Text = $"{amount.Quantity}";
        _quantity.Style = QuantityStyle with
        {
            Colour = CurrencySpriteHelper.GetTextColorForCurrency(amount.Currency),
        };
        _price.ReadsTags = true;
        _price.Text = price;
        _break.Object.IsActive = amount.Currency != Currency.CO;
        _choose = () => onButtonClicked(productId, new(Placement.store_purchase, _pile.Position));
    }

    public void SetBadge(ShopBadgeType type)
    {
        var hasBadge = type != ShopBadgeType.None;
        _badge.Object.IsActive = hasBadge;
        Button.Get<ShineComponent>()!.Enabled = hasBadge;
        if (hasBadge)
            _badgeText.Text = LocalizationManager.GetTranslation($"{type}");
    }
}
