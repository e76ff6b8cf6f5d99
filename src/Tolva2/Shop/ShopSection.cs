using Tolva2.CharacterUi;
using Tolva2.Cloud;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>
/// Base class for sections of the shop. A section has a headline, and slots side by side below it. What is free now or suits the
/// player has a coloured headline and coloured slots. Everything else is on a calm white panel.
/// </summary>
public abstract class ShopSection : Element
{
    /// <summary>Size of a section with a coloured headline. Others are lower.</summary>
    public static readonly Vector2 SectionSize = new(1000, 620);

    protected static readonly Colour CalmSlotColour = "#A9BDEB";

    const float CalmSectionHeight = 530;
    const float HeaderHeight = 110;
    const float CalmHeaderHeight = 92;
    const float Gap = 20;

    /// <summary>Distance between the slots and the edges of the white panel.</summary>
    const float PanelMargin = 22;
    const float HelpButtonSize = 72;
    const float CooldownAlpha = 0.5f;

    /// <summary>Colour of the frames around gifts. The amber button of a free gift is easy to see on it.</summary>
    static readonly Colour GiftColour = "#FF7A5B";

    readonly Element _header;
    readonly StackPanel _row;
    readonly float _margin;

    /// <summary>Creates a section with a coloured headline and empty slots.</summary>
    /// <param name="slotNames">Name of each slot. All slots have the same width.</param>
    protected ShopSection(
        UiKit kit,
        string translationKey,
        BackgroundType background,
        AnimationType animation,
        params ReadOnlySpan<string> slotNames
    )
        : this(kit, translationKey, slotNames, MakeTitleBand(kit, translationKey))
    {
        TitleBand!.SetBackground(background);
        TitleBand.SetAnimation(animation);
    }

    /// <summary>Creates a calm section with empty slots on a white panel.</summary>
    protected ShopSection(UiKit kit, string translationKey, params ReadOnlySpan<string> slotNames)
        : this(kit, translationKey, slotNames, titleBand: null) { }

    ShopSection(
        UiKit kit,
        string translationKey,
        ReadOnlySpan<string> slotNames,
        CharacterHeaderBackground? titleBand
    )
        : base(translationKey)
    {
        TitleBand = titleBand;
        if (titleBand is null)
        {
            this.AddBackground(ControlPictures.Panel(Colour.White, 46));
            _margin = PanelMargin;
        }
        Add(_header = titleBand ?? MakeCalmHeader(kit, translationKey));
        _row = kit.Row();
        _row.Spacing = Gap;
        var size = titleBand is null ? SectionSize with { Y = CalmSectionHeight } : SectionSize;
        var made = new List<ShopSlotView>();
        foreach (var name in slotNames)
        {
            made.Add(new ShopSlotView(kit, name, GetSlotSize(size, slotNames.Length)));
            _row.Add(made[^1]);
        }
        Slots = made;
        Add(_row);
        SetSize(size);
    }

    public IReadOnlyList<ShopSlotView> Slots { get; }

    /// <summary>Whether the section has nothing to offer now. The shop then hides it.</summary>
    public virtual bool IsEmpty => false;

    /// <summary>The coloured headline, or null if the section is calm.</summary>
    protected CharacterHeaderBackground? TitleBand { get; }

    /// <summary>Height of the space below a coloured headline.</summary>
    protected float SlotHeight => Height - HeaderBottom;

    float HeaderBottom => TitleBand is null ? CalmHeaderHeight : HeaderHeight + Gap;

    /// <summary>Updates the section to show the current offers.</summary>
    public abstract void Fill();

    /// <summary>Divides the width between the slots.</summary>
    protected override void OnResized()
    {
        if (Slots is null)
            return;
        _header.SetSize(new(Width, TitleBand is null ? CalmHeaderHeight : HeaderHeight));
        _header.At(Top);
        foreach (var slot in Slots)
            slot.SetSize(GetSlotSize(Size, Slots.Count));
        _row.At(Top, y: -HeaderBottom);
    }

    /// <summary>Adds a text beside the title of a calm section, which says what the items are for.</summary>
    /// <param name="isBesideHelpButton">Whether the text leaves room for the button with the question mark.</param>
    protected void AddExplanation(UiKit kit, string translationKey, bool isBesideHelpButton)
    {
        const float width = 600;
        var right = PanelMargin + 18 + (isBesideHelpButton ? HelpButtonSize + 14 : 0);
        var style = TextStyles.BodyText with { Size = 34, Align = TextAlign.End, Wraps = false };
        _header.Add(
            kit.Text(translationKey, style, width, CalmHeaderHeight).At(new(1, 0.5f), -right)
        );
    }

    /// <summary>Adds a button with a question mark to the headline. A click on it shows a text.</summary>
    protected void AddHelpButton(UiKit kit, string name, string translationKey)
    {
        var help = kit.Button("", Palette.PlayerBlue, ShowHelp, HelpButtonSize, HelpButtonSize);
        help.Object.Name = name;
        _header.Add(
            help.With(kit.PlainText("?", TextStyles.On(Palette.PlayerBlue, 42)))
                .On(new(1, 0.5f), x: -62)
        );

        void ShowHelp() =>
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast(translationKey, fallbackText: "");
    }

    /// <summary>Shows a gift in a slot, with its price or the time until the player can claim it again.</summary>
    protected void ShowGift(ShopSlotView slot, ShopGift gift)
    {
        slot.Show(gift.Content, gift.Cooldown is { IsOver: false } ? CalmSlotColour : GiftColour);
        ShowPriceOrCooldown(slot, gift.Cooldown, gift.Price, _ => gift.ClaimGift(slot, Fill));
    }

    /// <summary>Shows the price of an item. During its cooldown, the item is faint, with the time that is left.</summary>
    /// <param name="onClick">Called when the player clicks the button, with the position of the item.</param>
    protected void ShowPriceOrCooldown(
        ShopSlotView slot,
        Cooldown? cooldown,
        CurrencyAmount price,
        Action<Vector3> onClick
    )
    {
        slot.ContentPanel.Alpha = 1;
        if (cooldown is not { IsOver: false } running)
        {
            slot.ShowPrice(price, onClick);
            return;
        }
        slot.ContentPanel.Alpha = CooldownAlpha;
        slot.ShowCooldown(running, Fill);
    }

    Vector2 GetSlotSize(Vector2 sectionSize, int slotCount)
    {
        var bottomMargin = TitleBand is null ? _margin + ControlPictures.PanelDepth : 0;
        return new(
            (sectionSize.X - 2 * _margin + Gap) / slotCount - Gap,
            sectionSize.Y - HeaderBottom - bottomMargin
        );
    }

    static CharacterHeaderBackground MakeTitleBand(UiKit kit, string translationKey) =>
        new(kit, translationKey, SectionSize.X);

    static Element MakeCalmHeader(UiKit kit, string translationKey)
    {
        const float titleWidth = 560;
        var header = new Element("Header");
        var style = TextStyles.Strong with { Size = 50, Align = TextAlign.Start, Wraps = false };
        header.Add(
            kit.Text(translationKey, style, titleWidth, CalmHeaderHeight)
                .At(new(0, 0.5f), PanelMargin + 18)
        );
        return header.FollowTextDirection();
    }
}
