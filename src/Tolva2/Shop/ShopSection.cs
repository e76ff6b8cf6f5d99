using Tolva2.CharacterUi;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Base class for sections of the shop. A section has a headline, and slots side by side below it.</summary>
public abstract class ShopSection : Element
{
    public static readonly Vector2 SectionSize = new(1000, HeaderHeight + Gap + SlotHeight);

    const float HeaderHeight = 110;
    const float SlotHeight = 450;
    const float Gap = 20;
    const float HelpButtonSize = 80;

    /// <summary>Colour of the frames around gifts. The amber button of a free gift is easy to see on it.</summary>
    static readonly Colour GiftColour = "#FF7A5B";

    /// <summary>Creates a section with empty slots.</summary>
    /// <param name="slotNames">Name of each slot. All slots have the same width.</param>
    protected ShopSection(
        UiKit kit,
        string translationKey,
        BackgroundType background,
        AnimationType animation,
        params ReadOnlySpan<string> slotNames
    )
        : base(translationKey)
    {
        SetSize(SectionSize);
        TitleBand = new CharacterHeaderBackground(kit, translationKey, SectionSize.X);
        TitleBand.SetBackground(background);
        TitleBand.SetAnimation(animation);
        Add(TitleBand.At(Top));
        var size = new Vector2((SectionSize.X + Gap) / slotNames.Length - Gap, SlotHeight);
        var row = kit.Row();
        row.Spacing = Gap;
        var made = new List<ShopSlotView>();
        foreach (var name in slotNames)
        {
            made.Add(new ShopSlotView(kit, name, size));
            row.Add(made[^1]);
        }
        Slots = made;
        Add(row.At(Bottom));
    }

    public IReadOnlyList<ShopSlotView> Slots { get; }

    /// <summary>Whether the section has nothing to offer now. The shop then hides it.</summary>
    public virtual bool IsEmpty => false;

    protected CharacterHeaderBackground TitleBand { get; }

    /// <summary>Updates the section to show the current offers.</summary>
    public abstract void Fill();

    /// <summary>Divides the width between the slots.</summary>
    protected override void OnResized()
    {
        if (TitleBand is null)
            return;
        TitleBand.SetSize(new(Width, HeaderHeight));
        foreach (var slot in Slots)
            slot.SetSize(new((Width + Gap) / Slots.Count - Gap, SlotHeight));
    }

    /// <summary>Adds a button with a question mark to the headline. A click on it shows a text.</summary>
    protected void AddHelpButton(UiKit kit, string name, string translationKey)
    {
        var help = kit.Button("", Palette.PlayerBlue, ShowHelp, HelpButtonSize, HelpButtonSize);
        help.Object.Name = name;
        TitleBand.Add(
            help.With(kit.PlainText("?", TextStyles.On(Palette.PlayerBlue, 46)))
                .On(new(1, 0.5f), x: -64)
        );

        void ShowHelp() =>
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast(translationKey, fallbackText: "");
    }

    /// <summary>Shows a gift in a slot, with its price or the time until the player can claim it again.</summary>
    protected void ShowGift(ShopSlotView slot, ShopGift gift)
    {
        slot.Show(gift.Content, GiftColour);
        if (gift.Cooldown is { IsOver: false } cooldown)
            slot.ShowCooldown(cooldown, Fill);
        else
            slot.ShowPrice(gift.Price, _ => gift.ClaimGift(slot, Fill));
    }
}
