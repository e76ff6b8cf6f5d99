using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Details about a hero: its level, cards and powers, and the buttons that raise its level or equip it. To equip a hero means to
/// select it for matches.
/// </summary>
public sealed class CharacterDetailsPanel : StackPanel
{
    const string EquipTranslationKey = "CharacterPowers/cp_ui_button_equip";
    const int PowerSlots = 4;
    const int PowersPerRow = 2;
    const float PowersSpacing = 20;

    /// <summary>Width of both columns of powers. The hero's name above them is as wide.</summary>
    public const float PowersWidth =
        PowersPerRow * (CharacterPowerGauge.CardWidth + PowersSpacing) - PowersSpacing;

    /// <summary>Makes the row with the level as wide as the powers below it.</summary>
    const float CardsGaugeWidth = 830;

    readonly CharacterPowerGauge[] _powers = new CharacterPowerGauge[PowerSlots];

    CharacterModel? _character;
    readonly StackPanel _levelRow;
    readonly CharacterLevelView _levelView;
    readonly CharacterCardsGauge _cardsGauge;

    /// <summary>Covers the gauge of a hero that has reached its highest level. A click explains that.</summary>
    readonly Button _maxLevelButton;
    readonly Grid _powersGrid;
    readonly StackPanel _buttons;
    readonly RaisedButton _upgradeButton;
    readonly Label _upgradeLabel;
    readonly CurrencyLabel _price;
    readonly RaisedButton _equipButton;
    readonly Label _equipLabel;

    /// <summary>Creates the panel. Call Show or ShowOnlyEquipButton to fill it.</summary>
    /// <param name="onLockedUpgradeClick">Called on a click on the upgrade button if no upgrade is possible.</param>
    public CharacterDetailsPanel(
        UiKit kit,
        Action onUpgradeClick,
        Action onLockedUpgradeClick,
        Action onEquipClick
    )
        : base("Sheet")
    {
        Spacing = 24;
        Add(
            _levelRow = kit.Row(
                _levelView = new CharacterLevelView(kit),
                _cardsGauge = new CharacterCardsGauge(kit, CardsGaugeWidth)
            )
        );
        _cardsGauge.Add(_maxLevelButton = new Button("MaxLevel"));
        _maxLevelButton.FillParent();
        _maxLevelButton.Click += onLockedUpgradeClick;
        for (var i = 0; i < PowerSlots; i++)
            _powers[i] = new CharacterPowerGauge(kit);
        _powersGrid = kit.Grid(PowersPerRow, CharacterPowerGauge.CardSize, [.. _powers]);
        _powersGrid.Spacing = new(PowersSpacing);
        Add(_powersGrid);

        _upgradeButton = kit.Button("Upgrade", Palette.Green, onUpgradeClick, 590, 150);
        _upgradeLabel = _upgradeButton.ContentPanel.Object.GetInChildren<Label>(
            includeInactive: true
        )!;
        _upgradeLabel.Style = _upgradeLabel.Style with { Size = 58 };
        _upgradeButton.With(_price = kit.CurrencyLabel(52));
        _price.TurnsRedIfTooExpensive = true;
        _upgradeButton.LockedClick += onLockedUpgradeClick;
        _equipButton = kit.Button(EquipTranslationKey, Palette.PlayerBlue, onEquipClick, 390, 150);
        _equipLabel = _equipButton.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        _equipButton.LockedClick += onEquipClick;
        Add(_buttons = kit.Row(_upgradeButton, _equipButton));
    }

    /// <summary>The level on display. Lower than the hero's level until a new level is animated.</summary>
    public int ShownLevel { get; private set; }

    /// <summary>The button that upgrades the hero or, at its highest level, the one that equips it.</summary>
    public Element MainButton => _upgradeButton.Object.IsActive ? _upgradeButton : _equipButton;

    /// <summary>
    /// Elements that are hidden during an evolution (a level that unlocks a new power). The powers stay, because the new one
    /// appears among them.
    /// </summary>
    public Element[] HiddenDuringEvolution => [_levelView, _buttons];

    public Element ButtonRow => _buttons;

    public Element Cards => _cardsGauge;

    public Element Powers => _powersGrid;

    bool HasCardsForNextLevel =>
        _character?.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true) == true;

    public void Show(CharacterModel character)
    {
        (_character, ShownLevel) = (character, character.Level);
        SetShown(isCharacter: true);
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _levelView.Show(ShownLevel, character.Rarity.Colour, isLegendary);
        if (character.NextUpgrade is { } next)
            _cardsGauge.Setup(character, next.Cards);
        else
            _cardsGauge.ShowMaxLevel();
        var powers = character.PowerModels;
        for (var i = 0; i < PowerSlots; i++)
        {
            _powers[i].Object.IsActive = i < powers.Count;
            if (i < powers.Count)
                _powers[i]
                    .Setup(
                        powers[i],
                        ShownLevel,
                        character.RarityConfig.GetPowerUnlockLevel(i),
                        HasCardsForNextLevel
                    );
        }
        ShowUpgradePrice();
    }

    /// <summary>Shows only the button to equip, for a classic skin. Those have no levels and no powers.</summary>
    public void ShowOnlyEquipButton()
    {
        _character = null;
        SetShown(isCharacter: false);
    }

    /// <summary>Shows the price of the next level, or no upgrade button if the hero has reached its highest level.</summary>
    public void ShowUpgradePrice()
    {
        var isMaxLevel = _character is { NextUpgrade: null };
        _upgradeButton.Object.IsActive = !isMaxLevel;
        _maxLevelButton.Object.IsActive = isMaxLevel;
        if (_character?.NextUpgrade is not { } next)
            return;
        _upgradeButton.IsLocked = !HasCardsForNextLevel;
        _upgradeLabel.TranslationKey = next.IsEvolution
            ? "CharacterPowers/cp_ui_button_evolve"
            : "Upgrade";
        _price.ShowPrice(next.Price);
    }

    public void ShowEquippedState(bool isEquipped)
    {
        _equipButton.IsLocked = isEquipped;
        _equipLabel.TranslationKey = isEquipped
            ? "CharacterPowers/cp_ui_button_equipped"
            : EquipTranslationKey;
    }

    /// <summary>Makes the gauge with the cards pop in. Used when the player turns to another hero.</summary>
    public void PopInCardsGauge(float seconds)
    {
        _cardsGauge.Alpha = 0;
        _cardsGauge.Object.LocalScale = new(0.5f);
        _cardsGauge.FadeTo(1, seconds / 3).Delay(seconds / 3);
        _cardsGauge.GrowTo(1, seconds * 2 / 3, Ease.OutBack).Delay(seconds / 3);
    }

    /// <summary>Animates how a new level changes the hero's powers.</summary>
    /// <param name="newPowerTarget">Element to which the icon of a newly unlocked power flies: the picture of the hero.</param>
    public void AnimatePowerUpgrades(Element newPowerTarget)
    {
        ShownLevel = _character!.Level;
        var powers = _character.PowerModels;
        for (var i = 0; i < powers.Count; i++)
            _powers[i].UpgradeTo(powers[i], ShownLevel, HasCardsForNextLevel, newPowerTarget);
    }

    /// <summary>Animates the number of the level, after the hero has reached a new one.</summary>
    /// <param name="secondsUntilNumberChanges">Seconds until the number changes, which is half of the animation.</param>
    public void AnimateLevelChange(float secondsUntilNumberChanges) =>
        _levelView.AnimateLevelTo(ShownLevel, secondsUntilNumberChanges);

    /// <summary>Fades in the gauge with the cards, which is full if the hero has reached its highest level.</summary>
    public void FadeInCardsGauge(float seconds)
    {
        if (_character?.NextUpgrade is { } next)
            _cardsGauge.UpdateFill(_character, next.Cards, seconds);
        else
        {
            _cardsGauge.ShowMaxLevel();
            _cardsGauge.Alpha = 0;
        }
        _cardsGauge.FadeTo(1, seconds).Ease(Ease.InCubic);
    }

    protected override void OnUpdate()
    {
        if (!Input.WasPointerPressed)
            return;
        foreach (var power in _powers)
            power.OnScreenTouched();
    }

    void SetShown(bool isCharacter)
    {
        foreach (var element in (Element[])[_levelRow, _powersGrid, _upgradeButton])
            element.Object.IsActive = isCharacter;
    }
}
