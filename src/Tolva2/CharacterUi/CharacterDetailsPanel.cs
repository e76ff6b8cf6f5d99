using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>What a character can do: its level and the cards for the next one, its powers, and the buttons to raise it and to take it along.</summary>
public sealed class CharacterDetailsPanel : StackPanel
{
    const string EquipTranslationKey = "CharacterPowers/cp_ui_button_equip";
    const int PowerSlots = 4;
    const int PowersPerRow = 2;

    readonly CharacterPowerGauge[] _powers = new CharacterPowerGauge[PowerSlots];

    CharacterModel? _character;
    StackPanel _levelRow = null!;
    CharacterLevelView _levelView = null!;
    CharacterCardsGauge _cardsGauge = null!;
    Grid _powersGrid = null!;
    StackPanel _buttons = null!;
    RaisedButton _upgradeButton = null!;
    Label _upgradeLabel = null!;
    CurrencyLabel _price = null!;
    RaisedButton _equipButton = null!;
    Label _equipLabel = null!;

    /// <summary>The character may have grown since.</summary>
    public int ShownLevel { get; private set; }

    public bool HasTwoPowerRows => _character?.Config.PowerTypes.Count > PowersPerRow;

    public Element UpgradeButton => _upgradeButton;

    /// <summary>What makes room while the character evolves; the powers stay, for one of them is new.</summary>
    public Element[] HiddenDuringEvolution => [_levelView, _buttons];

    public Element ButtonRow => _buttons;

    public Element Cards => _cardsGauge;

    public Element Powers => _powersGrid;

    bool HasCardsForNextLevel =>
        _character?.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true) == true;

    /// <param name="onLockedUpgradeClick">Why it cannot be raised.</param>
    public static CharacterDetailsPanel Make(
        UiKit kit,
        Action onUpgradeClick,
        Action onLockedUpgradeClick,
        Action onEquipClick
    )
    {
        var sheet = New<CharacterDetailsPanel>("Sheet");
        sheet.Spacing = 24;
        sheet.Add(
            sheet._levelRow = kit.Row(
                sheet._levelView = CharacterLevelView.Make(kit),
                sheet._cardsGauge = CharacterCardsGauge.Make(kit, 560)
            )
        );
        for (var i = 0; i < PowerSlots; i++)
            sheet._powers[i] = CharacterPowerGauge.Make(kit);
        sheet._powersGrid = kit.Grid(
            PowersPerRow,
            CharacterPowerGauge.CardSize,
            [.. sheet._powers]
        );
        sheet._powersGrid.Spacing = new(20, 20);
        sheet.Add(sheet._powersGrid);
        sheet.BuildButtons(kit, onUpgradeClick, onLockedUpgradeClick, onEquipClick);
        return sheet;
    }

    public void Show(CharacterModel character)
    {
        (_character, ShownLevel) = (character, character.Level);
        SetShown(isCharacter: true);
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _levelView.Show(ShownLevel, character.Rarity.Colour, isLegendary);
        _levelRow.LayoutAnimationSeconds = 0;
        _cardsGauge.Object.IsActive = character.NextUpgrade is not null;
        if (character.NextUpgrade is { } next)
            _cardsGauge.Setup(character, next.Cards);
        var powers = character.PowerModels;
        for (var i = 0; i < PowerSlots; i++)
        {
            _powers[i].Object.IsActive = i < powers.Count;
            if (i < powers.Count)
                _powers[i]
                    .Setup(powers[i], ShownLevel, GetPowerUnlockLevel(i), HasCardsForNextLevel);
        }
        ShowUpgradePrice();
    }

    /// <summary>A classic skin has no level and no powers; it can only be taken along.</summary>
    public void ShowOnlyEquipButton()
    {
        _character = null;
        SetShown(isCharacter: false);
    }

    public void ShowUpgradePrice()
    {
        _upgradeButton.IsLocked = !HasCardsForNextLevel;
        _price.Object.IsActive = _character?.NextUpgrade is not null;
        if (_character?.NextUpgrade is not { } next)
        {
            _upgradeLabel.TranslationKey = "CharacterPowers/cp_ui_power_maxed";
            return;
        }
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

    /// <summary>The cards of somebody else come up.</summary>
    public void PopInCardsGauge(float seconds)
    {
        (_cardsGauge.Alpha, _cardsGauge.Object.LocalScale) = (0, new(0.5f));
        _cardsGauge.FadeTo(1, seconds / 3).Delay(seconds / 3);
        _cardsGauge.GrowTo(1, seconds * 2 / 3, Ease.OutBack).Delay(seconds / 3);
    }

    /// <summary>The powers show what the new level made of them.</summary>
    /// <param name="newPowerTarget">Where a new power flies to.</param>
    public void AnimatePowerUpgrades(Element newPowerTarget)
    {
        ShownLevel = _character!.Level;
        var powers = _character.PowerModels;
        for (var i = 0; i < powers.Count; i++)
            _powers[i].UpgradeTo(powers[i], ShownLevel, HasCardsForNextLevel, newPowerTarget);
    }

    /// <param name="halfDurationSeconds">Until the number changes, and as long again until it rests.</param>
    public void AnimateLevelChange(float halfDurationSeconds) =>
        _levelView.AnimateLevelTo(ShownLevel, halfDurationSeconds);

    /// <summary>Cards are only shown where they are asked for; without them, the level moves into the middle.</summary>
    public void FadeInCardsGauge(float seconds)
    {
        if (_character?.NextUpgrade is not { } next)
        {
            _levelRow.LayoutAnimationSeconds = seconds;
            _cardsGauge.Object.IsActive = false;
            return;
        }
        _cardsGauge.FadeTo(1, seconds).Ease(Ease.InCubic);
        _cardsGauge.UpdateFill(_character, next.Cards, seconds);
    }

    protected override void OnUpdate()
    {
        if (!Input.WasPointerPressed)
            return;
        foreach (var power in _powers)
            power.OnScreenTouched();
    }

    void BuildButtons(
        UiKit kit,
        Action onUpgradeClick,
        Action onLockedUpgradeClick,
        Action onEquipClick
    )
    {
        _upgradeButton = kit.Button("Upgrade", Palette.Amber, onUpgradeClick, 590, 150);
        _upgradeLabel = _upgradeButton.ContentPanel.Object.GetInChildren<Label>(
            includeInactive: true
        )!;
        _upgradeLabel.Style = _upgradeLabel.Style with { Size = 58 };
        _upgradeButton.With(_price = kit.CurrencyLabel(52));
        _upgradeButton.LockedClick += onLockedUpgradeClick;
        _equipButton = kit.Button(EquipTranslationKey, Palette.PlayerBlue, onEquipClick, 390, 150);
        _equipLabel = _equipButton.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        _equipButton.LockedClick += onEquipClick;
        Add(_buttons = kit.Row(_upgradeButton, _equipButton));
    }

    void SetShown(bool isCharacter)
    {
        foreach (var part in (Element[])[_levelRow, _powersGrid, _upgradeButton])
            part.Object.IsActive = isCharacter;
    }

    /// <summary>The first power is there from the start.</summary>
    int GetPowerUnlockLevel(int powerIndex) =>
        powerIndex == 0 ? 0 : _character!.RarityConfig.EvolutionsLevels[powerIndex - 1];
}
