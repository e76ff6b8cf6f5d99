using Tolva2.Cloud;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>
/// Base class for sections of the shop: a white panel with a coloured header, and slots side by side below it. Beside the
/// title, a text can say what the items are for.
/// </summary>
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

    /// <summary>Height of the largest offer of the shop.</summary>
    protected const float MainOfferHeight = 640;

    /// <summary>Distance between the slots and the edges of the white panel.</summary>
    const float PanelMargin = 22;

    /// <summary>Distance between the texts in the headline and the edges of the white panel.</summary>
    const float TextMargin = PanelMargin + 18;
    const float TitleX = PanelMargin + IconSize + IconGap;
    const float MaxTitleWidth = 560;
    const float GapBetweenTexts = 24;
    const float HelpButtonSize = 72;
    const float CornerRadius = 46;
    const float IconSize = 78;

    /// <summary>Distance between icon and title.</summary>
    const float IconGap = 12;

    /// <summary>Colour of the frames around gifts. The amber button of a free gift is easy to see on it.</summary>
    static readonly Colour GiftFrameColour = "#FF7A5B";

    /// <summary>Distance between the explanation and the edge of the white panel.</summary>
    readonly float _explanationMargin = TextMargin;

    readonly Element _header;
    readonly StackPanel _row;

    /// <summary>Creates a section with empty slots.</summary>
    /// <param name="icon">Icon beside the title.</param>
    /// <param name="colour">Colour of the header.</param>
    /// <param name="explanation">Translation key of the text beside the title, or an empty text for none.</param>
    /// <param name="help">Translation key of the text that a button with a question mark shows, or null for no button.</param>
    /// <param name="slotNames">Name of each slot.</param>
    protected ShopSection(
        UiKit kit,
        string title,
        Picture icon,
        Colour colour,
        string explanation,
        string? help,
        params ReadOnlySpan<string> slotNames
    )
        : base(title)
    {
        SetSize(SectionSize);
        this.AddBackground(
            ControlPictures.PanelWithHeader(colour, CornerRadius, HeaderHeight - HeaderGap)
        );
        Add(_header = new Element("Header"));
        _header.Height = HeaderHeight - HeaderGap;
        if (help is not null)
        {
            _header.Add(MakeHelpButton(kit, help).On(new(1, 0.5f), x: -62));
            _explanationMargin += HelpButtonSize + 14;
        }
        _header.Add(kit.Icon(icon, IconSize).At(new(0, 0.5f), PanelMargin));
        var style = TextStyles.OutlinedOn(colour, 48) with { Align = TextAlign.Start };
        Title = kit.Text(title, style, MaxTitleWidth, _header.Height);
        _header.Add(Title.At(new(0, 0.5f), TitleX));
        style = TextStyles.OutlinedOn(colour, 40) with { Align = TextAlign.End };
        Explanation = kit.Text(explanation, style, SectionSize.X, _header.Height);
        _header.Add(Explanation.At(new(1, 0.5f), -_explanationMargin));
        _header.FollowTextDirection();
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

    internal Label Title { get; }

    /// <summary>Text beside the title that says what the items are for.</summary>
    internal Label Explanation { get; }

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

    /// <summary>Gives the explanation the width that the title leaves in the current language.</summary>
    protected override void OnLayout() =>
        Explanation.Width =
            Width - TitleX - Title.TextSize.X - GapBetweenTexts - _explanationMargin;

    /// <summary>Divides the space between the slots that are in use.</summary>
    protected override void OnResized()
    {
        if (Slots is null)
            return;
        _header.Width = Width;
        _header.At(Top);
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

    static RaisedButton MakeHelpButton(UiKit kit, string translationKey)
    {
        var help = kit.Button("", Palette.PlayerBlue, ShowHelp, HelpButtonSize, HelpButtonSize);
        help.Object.Name = translationKey;
        return help.With(kit.PlainText("?", TextStyles.On(Palette.PlayerBlue, 42)));

        void ShowHelp() =>
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast(translationKey, fallbackText: "");
    }
}
