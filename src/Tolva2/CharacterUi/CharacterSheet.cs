using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>What a character can do: its level and the cards for the next one, its powers, and the buttons to raise it and to take it along.</summary>
public sealed class CharacterSheet : StackPanel
{
    const string EquipTerm = "CharacterPowers/cp_ui_button_equip";
    const int PowerSlots = 4;
    const int PowersInRow = 2;

    readonly CharacterPowerGauge[] _powers = new CharacterPowerGauge[PowerSlots];

    CharacterModel? _character;
    StackPanel _growth = null!;
    CharacterLevelView _level = null!;
    CharacterCardsGauge _cards = null!;
    Grid _grid = null!;
    StackPanel _buttons = null!;
    RaisedButton _upgrade = null!;
    Label _upgradeLabel = null!;
    CurrencyLabel _price = null!;
    RaisedButton _equip = null!;
    Label _equipLabel = null!;

    /// <summary>The character may have grown since.</summary>
    public int ShownLevel { get; private set; }

    public bool HasTwoRows => _character?.Config.PowerTypes.Count > PowersInRow;

    public Element UpgradeButton => _upgrade;

    /// <summary>What makes room while the character evolves; the powers stay, for one of them is new.</summary>
    public Element[] Controls => [_level, _buttons];

    public Element Buttons => _buttons;

    public Element Cards => _cards;

    public Element Powers => _grid;

    bool HasCards => _character?.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true) == true;

    /// <param name="explain">Why it cannot be raised.</param>
    public static CharacterSheet Make(Kit kit, Action upgrade, Action explain, Action equip)
    {
        var sheet = New<CharacterSheet>("Sheet");
        sheet.Spacing = 24;
        sheet.Add(
            sheet._growth = kit.Row(
                sheet._level = CharacterLevelView.Make(kit),
                sheet._cards = CharacterCardsGauge.Make(kit, 560)
            )
        );
        for (var i = 0; i < PowerSlots; i++)
            sheet._powers[i] = CharacterPowerGauge.Make(kit);
        sheet._grid = kit.Grid(PowersInRow, CharacterPowerGauge.CardSize, [.. sheet._powers]);
        sheet._grid.Spacing = new(20, 20);
        sheet.Add(sheet._grid);
        sheet.BuildButtons(kit, upgrade, explain, equip);
        return sheet;
    }

    public void Show(CharacterModel character)
    {
        (_character, ShownLevel) = (character, character.Level);
        SetShown(isCharacter: true);
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _level.Show(ShownLevel, character.Rarity.Colour, isLegendary);
        _growth.LayoutAnimationSeconds = 0;
        _cards.Object.IsActive = character.NextUpgrade is not null;
        if (character.NextUpgrade is { } next)
            _cards.Setup(character, next.Cards);
        var powers = character.PowerModels;
        for (var i = 0; i < PowerSlots; i++)
        {
            _powers[i].Object.IsActive = i < powers.Count;
            if (i < powers.Count)
                _powers[i].Setup(powers[i], ShownLevel, EvolutionLevelOf(i), HasCards);
        }
        ShowPrice();
    }

    /// <summary>A classic skin has no level and no powers; it can only be taken along.</summary>
    public void ShowClassic()
    {
        _character = null;
        SetShown(isCharacter: false);
    }

    public void ShowPrice()
    {
        _upgrade.IsLocked = !HasCards;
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

    public void ShowEquipped(bool isEquipped)
    {
        _equip.IsLocked = isEquipped;
        _equipLabel.TranslationKey = isEquipped
            ? "CharacterPowers/cp_ui_button_equipped"
            : EquipTerm;
    }

    /// <summary>The cards of somebody else come up.</summary>
    public void PlaySwap(float seconds)
    {
        (_cards.Alpha, _cards.Object.LocalScale) = (0, new(0.5f));
        _cards.FadeTo(1, seconds / 3).Delay(seconds / 3);
        _cards.GrowTo(1, seconds * 2 / 3, Ease.OutBack).Delay(seconds / 3);
    }

    /// <summary>The powers show what the new level made of them.</summary>
    /// <param name="figure">Where a new power flies to.</param>
    public void GrowPowers(Element figure)
    {
        ShownLevel = _character!.Level;
        var powers = _character.PowerModels;
        for (var i = 0; i < powers.Count; i++)
            _powers[i].UpgradeTo(powers[i], ShownLevel, HasCards, figure);
    }

    /// <param name="seconds">Until the number changes, and as long again until it rests.</param>
    public void RaiseLevel(float seconds) => _level.RaiseTo(ShownLevel, seconds);

    /// <summary>Cards are only shown where they are asked for; without them, the level moves into the middle.</summary>
    public void ReturnCards(float seconds)
    {
        if (_character?.NextUpgrade is not { } next)
        {
            _growth.LayoutAnimationSeconds = seconds;
            _cards.Object.IsActive = false;
            return;
        }
        _cards.FadeTo(1, seconds).Ease(Ease.InCubic);
        _cards.UpdateFill(_character, next.Cards, seconds);
    }

    protected override void OnUpdate()
    {
        if (!Input.WasPointerPressed)
            return;
        foreach (var power in _powers)
            power.OnScreenTouched();
    }

    void BuildButtons(Kit kit, Action upgrade, Action explain, Action equip)
    {
        _upgrade = kit.Button("Upgrade", Palette.Amber, upgrade, 590, 150);
        _upgradeLabel = _upgrade.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        _upgradeLabel.Style = _upgradeLabel.Style with { Size = 58 };
        _upgrade.With(_price = kit.CurrencyLabel(52));
        _upgrade.LockedClick += explain;
        _equip = kit.Button(EquipTerm, Palette.PlayerBlue, equip, 390, 150);
        _equipLabel = _equip.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        _equip.LockedClick += equip;
        Add(_buttons = kit.Row(_upgrade, _equip));
    }

    void SetShown(bool isCharacter)
    {
        foreach (var part in (Element[])[_growth, _grid, _upgrade])
            part.Object.IsActive = isCharacter;
    }

    /// <summary>The first power is there from the start.</summary>
    int EvolutionLevelOf(int power) =>
        power == 0 ? 0 : _character!.RarityConfig.EvolutionsLevels[power - 1];
}
