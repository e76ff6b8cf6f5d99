using Tolva2.Characters;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// Raises the level of a hero without leaving the collection: a button with the price or, if the player has too few cards, a gauge
/// that counts them.
/// </summary>
public sealed class CharacterUpgradeShortcut : Element
{
    /// <summary>Sizes as fractions of the button's height.</summary>
    const float GaugeHeight = 0.7f;
    const float TextSize = 0.42f;
    const float PriceSize = 0.46f;

    /// <summary>Sizes on a narrow button, where the price is below the text. The gauge hangs on the card above it.</summary>
    const float NarrowGaugeHeight = 0.46f;
    const float NarrowGaugeY = 0.32f;
    const float NarrowTextSize = 0.26f;
    const float NarrowPriceSize = 0.38f;

    /// <summary>A button is narrow if its width is less than this many times its height.</summary>
    const float MinWidthForOneLine = 3;

    readonly CharacterCardsGauge _gauge;
    readonly RaisedButton _button;
    readonly Label _label;
    readonly CurrencyLabel _price;

    public CharacterUpgradeShortcut(UiKit kit, float width, float height, Action onClick)
        : base("UpgradeShortcut")
    {
        SetSize(new(width, height));
        var isNarrow = width < MinWidthForOneLine * height;
        var gaugeHeight = height * (isNarrow ? NarrowGaugeHeight : GaugeHeight);
        Add(
            _gauge = new CharacterCardsGauge(kit, width - gaugeHeight, gaugeHeight).On(
                Middle,
                gaugeHeight / 3,
                isNarrow ? height * NarrowGaugeY : 0
            )
        );
        Add(_button = kit.Button("Upgrade", Palette.Green, onClick, width, height));
        _label = _button.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        _label.Style = _label.Style with { Size = height * (isNarrow ? NarrowTextSize : TextSize) };
        _button.With(_price = kit.CurrencyLabel(height * (isNarrow ? NarrowPriceSize : PriceSize)));
        if (isNarrow)
            (_button.ContentPanel.IsHorizontal, _button.ContentPanel.Spacing) = (false, 0);
    }

    /// <summary>Shows what the next level costs, a full gauge at the highest level, or nothing if the hero is locked.</summary>
    public void Show(CharacterModel character)
    {
        Object.IsActive = character.IsUnlocked;
        if (!Object.IsActive)
            return;
        if (character.NextUpgrade is not { } next)
        {
            (_gauge.Object.IsActive, _button.Object.IsActive) = (true, false);
            _gauge.ShowMaxLevel();
            return;
        }
        var hasCards = character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true);
        (_gauge.Object.IsActive, _button.Object.IsActive) = (!hasCards, hasCards);
        _gauge.Setup(character, next.Cards);
        _label.TranslationKey = next.IsEvolution
            ? "CharacterPowers/cp_ui_button_evolve"
            : "Upgrade";
        _price.ShowPrice(next.Price);
    }
}
