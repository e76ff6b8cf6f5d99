using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>
/// Base class for sections of the shop, which have a headline, and slots side by side below it. What is free now or suits the
/// player is in a <see cref="ColouredShopSection"/>, everything else in a <see cref="CalmShopSection"/>.
/// </summary>
public abstract class ShopSection : Element
{
    /// <summary>Size of a section with a coloured headline. Others are lower.</summary>
    public static readonly Vector2 SectionSize = new(1000, 620);

    protected static readonly Colour CalmSlotColour = "#A9BDEB";

    /// <summary>Distance between two slots.</summary>
    protected const float Gap = 20;

    /// <summary>Colour of the frames around gifts. The amber button of a free gift is easy to see on it.</summary>
    static readonly Colour GiftColour = "#FF7A5B";

    readonly Insets _slotMargin;
    readonly StackPanel _row;

    /// <summary>Creates a section with empty slots.</summary>
    /// <param name="header">The headline, which becomes as wide as the section.</param>
    /// <param name="slotMargin">Distance between the slots and the edges of the section.</param>
    /// <param name="slotNames">Name of each slot.</param>
    protected ShopSection(
        UiKit kit,
        string name,
        Vector2 size,
        Element header,
        Insets slotMargin,
        ReadOnlySpan<string> slotNames
    )
        : base(name)
    {
        SetSize(size);
        _slotMargin = slotMargin;
        Add(Header = header);
        Add(_row = kit.Row());
        _row.Spacing = Gap;
        var slots = new ShopSlotView[slotNames.Length];
        for (var i = 0; i < slots.Length; i++)
            _row.Add(slots[i] = new(kit, slotNames[i], GetSlotSize(i, slots.Length)));
        Slots = slots;
        OnResized();
    }

    public IReadOnlyList<ShopSlotView> Slots { get; }

    /// <summary>Whether the section has nothing to offer now. The shop then hides it.</summary>
    public virtual bool IsEmpty => false;

    protected Element Header { get; }

    /// <summary>Width of the last slot, as a multiple of that of the others.</summary>
    protected virtual float LastSlotScale => 1;

    /// <summary>Height of the space below the headline.</summary>
    protected float SlotHeight => Height - _slotMargin.Top - _slotMargin.Bottom;

    /// <summary>Updates the section to show the current offers.</summary>
    public abstract void Fill();

    /// <summary>Divides the width between the slots.</summary>
    protected override void OnResized()
    {
        if (Slots is null)
            return;
        Header.Width = Width;
        Header.At(Top);
        for (var i = 0; i < Slots.Count; i++)
            Slots[i].SetSize(GetSlotSize(i, Slots.Count));
        _row.At(Top, y: -_slotMargin.Top);
    }

    /// <summary>Shows a gift in a slot, with its price or the time until the player can claim it again.</summary>
    protected void ShowGift(ShopSlotView slot, ShopGift gift)
    {
        slot.Show(gift.Content, gift.Cooldown is { IsOver: false } ? CalmSlotColour : GiftColour);
        slot.ShowPriceOrCooldown(
            gift.Price,
            _ => gift.ClaimGift(slot, Fill),
            gift.Cooldown,
            onCooldownEnd: Fill
        );
    }

    Vector2 GetSlotSize(int index, int slotCount)
    {
        // The last slot counts as several slots if it is wider.
        var totalCount = slotCount - 1 + LastSlotScale;
        var width = (Width - _slotMargin.Left - _slotMargin.Right + Gap) / totalCount;
        return new(width * (index == slotCount - 1 ? LastSlotScale : 1) - Gap, SlotHeight);
    }
}
