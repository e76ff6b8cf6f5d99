using Tolva2.CharacterUi;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Base class for sections of the shop: a white panel with a header, and slots side by side below it.</summary>
public abstract class ShopSection : Element
{
    /// <summary>Size of a section in a tall window.</summary>
    public static readonly Vector2 SectionSize = new(1000, 600);

    const float HeaderHeight = 96;

    /// <summary>Distance between the slots, and between them and the edges of the white panel.</summary>
    const float Gap = 20;

    readonly StackPanel _row;

    /// <summary>Creates a section with empty slots.</summary>
    /// <param name="icon">Icon beside the title.</param>
    /// <param name="animation">What moves on the header.</param>
    /// <param name="slotNames">Name of each slot.</param>
    protected ShopSection(
        UiKit kit,
        string title,
        Picture icon,
        AnimationType animation,
        params ReadOnlySpan<string> slotNames
    )
        : base(title)
    {
        this.AddBackground(ControlPictures.Panel(Colour.White, 30));
        Add(Header = new CharacterHeaderBackground(kit, title, SectionSize.X));
        Header.SetAnimation(animation);
        Header.Add(kit.Icon(icon, 78).At(new(0, 0.5f), Gap));
        Add(_row = kit.Row());
        _row.Spacing = Gap;
        _row.ResizesToChildren = (false, false);
        var slots = new ShopSlotView[slotNames.Length];
        for (var i = 0; i < slots.Length; i++)
            slots[i] = _row.Add(new ShopSlotView(kit, slotNames[i], SectionSize));
        Slots = slots;
        SetSize(SectionSize);
    }

    public IReadOnlyList<ShopSlotView> Slots { get; }

    /// <summary>Whether the section has nothing to offer now. The shop then hides it.</summary>
    public virtual bool IsEmpty => false;

    protected CharacterHeaderBackground Header { get; }

    /// <summary>Space for the slots.</summary>
    protected Insets SlotMargin =>
        new(Gap, HeaderHeight + Gap, Gap, Gap + ControlPictures.PanelDepth);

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
        Header.SetSize(new(Width, HeaderHeight));
        Header.At(Top);
        _row.FillParent(SlotMargin);
        var count = Math.Max(1, Slots.Count(slot => slot.Object.IsActive));
        foreach (var slot in Slots)
            slot.SetSize(new((_row.Width + Gap) / count - Gap, _row.Height));
    }

    /// <summary>Shows a gift in a slot, with its price or the time until the player can claim it again.</summary>
    protected void ShowGift(ShopSlotView slot, ShopGift gift)
    {
        slot.Show(gift.Content);
        slot.ShowPriceOrCooldown(
            gift.Price,
            _ => gift.ClaimGift(slot, Fill),
            gift.Cooldown,
            onCooldownEnd: Fill
        );
    }
}
