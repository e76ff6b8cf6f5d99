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
    public static readonly Vector2 ShortcutSize = new(300, 78);

    const float GaugeHeight = 50;

    readonly CharacterCardsGauge _gauge;
    readonly RaisedButton _button;
    readonly Label _label;
    readonly CurrencyLabel _price;

    public CharacterUpgradeShortcut(UiKit kit, Action onClick)
        : base("UpgradeShortcut")
    {
        SetSize(ShortcutSize);
        // The icon of the gauge reaches beyond its left end.
        Add(
            _gauge = new CharacterCardsGauge(kit, Width - GaugeHeight, GaugeHeight).On(
                Middle,
                GaugeHeight / 3
            )
        );
        Add(_button = kit.Button("Upgrade", Palette.Green, onClick, Width, Height));
        _label = _button.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        _label.Style = _label.Style with { Size = 32 };
        _button.With(_price = kit.CurrencyLabel(36));
    }

    /// <summary>Shows what the next level costs, a full gauge at the highest level, or nothing if the hero is locked.</summary>
    public void Show(CharacterModel character)
    {
        Object.IsActive = character.IsUnlocked;
        if (!Object.IsActive)
            return;
        var canUpgrade = character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true);
        _gauge.Object.IsActive = !canUpgrade;
        _button.Object.IsActive = canUpgrade;
        if (character.NextUpgrade is not { } next)
        {
            _gauge.ShowMaxLevel();
            return;
        }
        _gauge.Setup(character, next.Cards);
        _label.TranslationKey = next.IsEvolution
            ? "CharacterPowers/cp_ui_button_evolve"
            : "Upgrade";
        _price.ShowPrice(next.Price);
    }
}
