using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Shows cards for a character in a slot of the shop, with an arrow if they are enough for an upgrade.</summary>
public sealed class CharacterCardsSlot
{
    const float IconSize = 66;

    readonly ShopSlotView _slot;
    readonly Image _classIcon;
    readonly Image _arrow;

    public CharacterCardsSlot(UiKit kit, ShopSlotView slot)
    {
        _slot = slot;
        slot.Add(_classIcon = kit.Icon(CharacterClassType.Paint.Badge, IconSize));
        slot.Add(_arrow = kit.Icon(Icons.UpgradeArrow, IconSize));
        _classIcon.IgnoresLayout = _arrow.IgnoresLayout = true;
        _classIcon.On(TopLeft, 44, -44);
        _arrow.On(TopRight, -44, -44);
        _arrow.Object.Add(new UIBumpAnimation());
    }

    public void Show(CharacterModel character, int cardCount)
    {
        ShowCharacter(character, FormatCardCount(cardCount));
        _classIcon.Object.IsActive = true;
        _classIcon.Picture = character.Config.Class.Badge;
        _arrow.Object.IsActive =
            character.NextUpgrade is { } next && character.CardCount + cardCount >= next.Cards;
    }

    /// <summary>Shows the character after the player has bought the cards, without a number or a price.</summary>
    public void ShowCardsPurchased(CharacterModel character)
    {
        ShowCharacter(character, "");
        HideClassAndUpgradeIcons();
        _slot.MarkAsPurchased();
    }

    /// <summary>Returns the number with an icon of cards, so that players do not take it for a number of chests.</summary>
    public static string FormatCardCount(int cardCount) =>
        $"{cardCount} <size=120%><sprite name=CARDS></size>";

    /// <summary>Called when the player has bought the cards, or when the slot shows something else.</summary>
    public void HideClassAndUpgradeIcons() =>
        _classIcon.Object.IsActive = _arrow.Object.IsActive = false;

    void ShowCharacter(CharacterModel character, string quantityText) =>
        _slot.Show(
            character.Skin.Pictures.GetPictureForCard(maxOverhang: 8),
            character.Rarity.Colour,
            quantityText
        );
}
