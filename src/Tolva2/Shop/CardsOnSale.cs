using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Shows in a place of the shop whose cards stand there, and whether the character could grow with them.</summary>
public sealed class CardsOnSale
{
    const float SignSize = 66;

    /// <summary>Ears and horns need room.</summary>
    const float FigureScale = 0.82f;

    readonly ShopSlotView _slot;
    readonly Image _class;
    readonly Image _arrow;

    public CardsOnSale(Kit kit, ShopSlotView slot)
    {
        _slot = slot;
        slot.Window.Add(
            _class = kit.Icon(CharacterClassType.Paint.Badge, SignSize).On(TopLeft, 34, -34)
        );
        slot.Window.Add(_arrow = kit.Icon(Icons.UpgradeArrow, SignSize).On(TopRight, -34, -40));
        _arrow.Object.Add(new UIBumpAnimation());
    }

    public void Show(CharacterModel character, int cards)
    {
        ShowFigure(character, WordsFor(cards));
        _class.Object.IsActive = true;
        _class.Picture = character.Config.Class.Badge;
        _arrow.Object.IsActive =
            character.NextUpgrade is { } next && character.CardCount + cards >= next.Cards;
    }

    /// <summary>Only whose they were.</summary>
    public void ShowTaken(CharacterModel character)
    {
        ShowFigure(character, "");
        HideSigns();
        _slot.MarkTaken();
    }

    /// <summary>The sign keeps them from being taken for chests or characters.</summary>
    public static string WordsFor(int cards) => $"{cards} <size=120%><sprite name=CARDS></size>";

    /// <summary>Something else stands there, or the cards were taken.</summary>
    public void HideSigns() => _class.Object.IsActive = _arrow.Object.IsActive = false;

    void ShowFigure(CharacterModel character, string words) =>
        _slot.Show(character.Skin.Icon, character.Rarity.Colour, words, FigureScale);
}
