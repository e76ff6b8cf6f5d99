using Tolva2.Characters;
using Tolva2.Ui;
using static Tolva2.Ui.CharacterHeaderBackground;

namespace Tolva2.CharacterUi;

/// <summary>How the page shows whoever is in the middle, whatever it showed before.</summary>
public sealed partial class CharacterInfosScreenView
{
    const float SwapSeconds = 0.3f;

    static readonly (Colour Centre, Colour Foot) LegacyLight = ("#7D8DBE", "#3A4670");

    /// <summary>Where the character stands in a tall window, and how large: the more powers it has, the less room is left.</summary>
    static readonly (float Height, float Scale) AboveOneRow = (104, 0.98f);
    static readonly (float Height, float Scale) AboveTwoRows = (226, 0.8f);
    static readonly (float Height, float Scale) AboveNothing = (20, 1.15f);

    bool IsEquipped =>
        _focusedLegacySkin is { } skin
            ? _characters.Get().GetSelectedCharacter().Skin == skin
            : _characters.Get().GetSelectedCharacter() == _focusedCharacter;

    /// <summary>Everything at once, and at rest.</summary>
    void ShowFocus()
    {
        if (_focusedCharacter is { } character)
            ShowCharacter(character);
        else
            ShowLegacySkin();
        ShowEquipped();
        ShowOutfitsButton();
        ShowControls();
    }

    void ShowCharacter(CharacterModel character)
    {
        character.IsNew = false;
        var (previous, next) = (NeighbourOf(character, -1), NeighbourOf(character, 1));
        _carousel.SetSkins(character.Skin, previous?.Skin, next?.Skin);
        SetNavigation(next is not null);
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _name.ShowName(character.Name, character.Rarity);
        ShowLight(character.Rarity.Light, isLegendary);
        _classBadge.Setup(character.Config.Class);
        SetShown(isCharacter: true);
        ShowGrowth();
    }

    void ShowLegacySkin()
    {
        _carousel.SetSkins(_focusedLegacySkin!, null, null);
        SetNavigation(false);
        _name.SetBackground(BackgroundType.Legacy);
        _name.SetAnimation(AnimationType.None);
        _name.Label.Text = _focusedLegacySkin!.Title;
        ShowLight(LegacyLight, isLegendary: false);
        SetShown(isCharacter: false);
        MovePicture(AboveNothing);
    }

    /// <summary>A classic skin has no class, no level and no powers.</summary>
    void SetShown(bool isCharacter)
    {
        foreach (var part in (Element[])[_classBadge, _growth, _powers, _upgradeButton])
            part.Object.IsActive = isCharacter;
    }

    void SetNavigation(bool isPossible) =>
        _carousel.CanTurn = _navigation.Object.IsActive = isPossible;

    void ShowLight((Colour Centre, Colour Foot) light, bool isLegendary)
    {
        var seconds = IsOpen ? SwapSeconds : 0;
        Tweens.Kill(_rays);
        Tweens
            .To(() => _rays.Centre, colour => _rays.Centre = colour, light.Centre, seconds)
            .WithTarget(_rays)
            .On(Pace.Unscaled);
        Tweens
            .To(() => _rays.Foot, colour => _rays.Foot = colour, light.Foot, seconds)
            .WithTarget(_rays)
            .On(Pace.Unscaled);
        Tweens.Kill(_prismEffect);
        _prismEffect.FadeTo(isLegendary ? 1 : 0, seconds);
    }

    /// <summary>Level, cards and powers, and what the next level costs.</summary>
    void ShowGrowth()
    {
        var character = _focusedCharacter!;
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _shownLevel = character.Level;
        _level.Show(_shownLevel, character.Rarity.Colour, isLegendary);
        _cardsGauge.Setup(character.CardCount, NextUpgrade?.Cards ?? 0);
        var powers = character.PowerModels;
        for (var i = 0; i < _powerGauges.Length; i++)
        {
            _powerGauges[i].Object.IsActive = i < powers.Count;
            if (i < powers.Count)
                _powerGauges[i].Setup(powers[i], _shownLevel, EvolutionLevelOf(i), HasCards);
        }
        MovePicture(powers.Count > PowersInRow ? AboveTwoRows : AboveOneRow);
        ShowUpgrade();
    }

    /// <summary>The first power is there from the start.</summary>
    int EvolutionLevelOf(int power) =>
        power == 0 ? 0 : _focusedCharacter!.RarityConfig.EvolutionsLevels[power - 1];

    void ShowUpgrade()
    {
        _upgradeButton.IsLocked = !HasCards;
        _upgradePrice.Object.IsActive = NextUpgrade is not null;
        if (NextUpgrade is not { } next)
        {
            _upgradeLabel.Term = "CharacterPowers/cp_ui_power_maxed";
            return;
        }
        _upgradeLabel.Term = next.IsEvolution ? "CharacterPowers/cp_ui_button_evolve" : "Upgrade";
        _upgradePrice.ShowPrice(next.Price);
    }

    void ShowEquipped()
    {
        _equipButton.IsLocked = IsEquipped;
        _equipLabel.Term = IsEquipped ? "CharacterPowers/cp_ui_button_equipped" : EquipTerm;
        Tweens.Kill(_equippedBadge);
        _equippedBadge.Object.LocalScale = Vector3.One;
        _equippedBadge.Object.IsActive = IsEquipped;
    }

    /// <summary>What belongs to a character gives way to that of the next one.</summary>
    void PlaySwap(bool wasEquipped)
    {
        Tweens.Kill(_halo);
        (_halo.Alpha, _cardsGauge.Alpha, _cardsGauge.Object.LocalScale) = (0, 0, new(0.5f));
        _halo.FadeTo(1, SwapSeconds).Ease(Ease.OutCubic);
        if (NextUpgrade is not null)
            _cardsGauge.FadeTo(1, SwapSeconds / 3).Delay(SwapSeconds / 3);
        _cardsGauge.GrowTo(1, SwapSeconds * 2 / 3, Ease.OutBack).Delay(SwapSeconds / 3);
        if (IsEquipped)
            _equippedBadge.PopIn(SwapSeconds);
        else if (wasEquipped)
        {
            _equippedBadge.Object.IsActive = true;
            _equippedBadge.PopOut(SwapSeconds);
        }
    }

    void MovePicture((float Height, float Scale) place) =>
        _sides.MovePicture(place.Height, place.Scale, IsOpen ? SwapSeconds : 0);
}
