using Tolva2.CharacterUi;
using Tolva2.Cloud;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Base class for sections of the shop: a white panel with a coloured header, and slots side by side below it.</summary>
public abstract class ShopSection : Element
{
    /// <summary>Size of most sections in a tall window.</summary>
    public static readonly Vector2 SectionSize = new(1000, 600);

    protected static readonly Colour CalmSlotColour = "#A9BDEB";

    /// <summary>Distance between two slots.</summary>
    protected const float Gap = 20;

    /// <summary>Height of the header, with the gap between it and the slots.</summary>
    protected const float HeaderHeight = 116;

    /// <summary>Distance between the header and the slots.</summary>
    const float HeaderGap = 20;

    /// <summary>Distance between the slots and the edges of the white panel.</summary>
    const float PanelMargin = 22;

    const float CornerRadius = 30;
    const float IconSize = 78;
    const float MaxTitleWidth = 560;

    /// <summary>Colour of the frames around gifts. The amber button of a free gift is easy to see on it.</summary>
    static readonly Colour GiftFrameColour = "#FF7A5B";

    readonly StackPanel _row;

    /// <summary>Creates a section with empty slots.</summary>
    /// <param name="icon">Icon beside the title.</param>
    /// <param name="colour">Colour of the header.</param>
    /// <param name="animation">What moves on the header.</param>
    /// <param name="slotNames">Name of each slot.</param>
    protected ShopSection(
        UiKit kit,
        string title,
        Picture icon,
        Colour colour,
        AnimationType animation,
        params ReadOnlySpan<string> slotNames
    )
        : base(title)
    {
        SetSize(SectionSize);
        this.AddBackground(ControlPictures.Panel(Colour.White, CornerRadius));
        Add(Header = new CharacterHeaderBackground(kit, title, SectionSize.X));
        Header.SetColours(colour.Lighter(0.2f), colour);
        Header.SetAnimation(animation);
        Header.Label.Width = MaxTitleWidth;
        Header.Add(kit.Icon(icon, IconSize).At(new(0, 0.5f), PanelMargin));
        Add(_row = kit.Row());
        _row.Spacing = Gap;
        var slots = new ShopSlotView[slotNames.Length];
        for (var i = 0; i < slots.Length; i++)
            slots[i] = new(kit, slotNames[i], SectionSize);
        Slots = slots;
        foreach (var slot in slots)
            (IsLarge(slot) ? (Element)this : _row).Add(slot);
        OnResized();
    }

    public IReadOnlyList<ShopSlotView> Slots { get; }

    /// <summary>Whether the section has nothing to offer now. The shop then hides it.</summary>
    public virtual bool IsEmpty => false;

    /// <summary>Height of the last slot if it is above the others and as wide as all of them, otherwise 0.</summary>
    public virtual float LargeSlotHeight => 0;

    protected CharacterHeaderBackground Header { get; }

    /// <summary>Space for the slots.</summary>
    protected Vector2 SlotArea =>
        new(
            Width - 2 * PanelMargin,
            Height - HeaderHeight - PanelMargin - ControlPictures.PanelDepth
        );

    /// <summary>Updates the section to show the current offers.</summary>
    public void Refresh()
    {
        Fill();
        OnResized();
    }

    /// <summary>Fills the slots with the current offers, and hides those that are empty.</summary>
    protected abstract void Fill();

    /// <summary>Divides the space between the slots that are in use.</summary>
    protected override void OnResized()
    {
        if (Slots is null)
            return;
        Header.SetSize(new(Width, HeaderHeight - HeaderGap));
        Header.At(Top);
        var area = SlotArea;
        var top = HeaderHeight;
        ShopSlotView[] small = [.. Slots.Where(slot => slot.Object.IsActive && !IsLarge(slot))];
        if (LargeSlotHeight > 0)
        {
            Slots[^1].SetSize(new(area.X, LargeSlotHeight));
            Slots[^1].At(Top, y: -top);
            top += LargeSlotHeight + Gap;
            area.Y -= LargeSlotHeight + Gap;
        }
        foreach (var slot in small)
            slot.SetSize(new((area.X + Gap) / small.Length - Gap, area.Y));
        ShopSlotView.EqualizeNoteSizes(small);
        _row.At(Top, y: -top);
    }

    /// <summary>Shows a gift in a slot, with its price or the time until the player can claim it again.</summary>
    /// <param name="pileSize">Size of the pile of coins or gems, or null if it depends on the amount.</param>
    protected void ShowGift(ShopSlotView slot, ShopGift gift, int? pileSize = null)
    {
        slot.Show(
            gift.Content,
            gift.Cooldown is { IsOver: false } ? CalmSlotColour : GiftFrameColour,
            pileSize
        );
        slot.ShowPriceOrCooldown(
            gift.Price,
            _ => gift.ClaimGift(slot, Fill),
            gift.Cooldown,
            onCooldownEnd: Fill
        );
    }

    bool IsLarge(ShopSlotView slot) => LargeSlotHeight > 0 && slot == Slots[^1];
}
