using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>Cards for a character.</summary>
/// <param name="Source">What they come from on the screen, if anything.</param>
public readonly record struct CardGain(CharacterModel Character, int Count, Element? Source);

/// <summary>Knows all characters, what the player has of them and which one is played.</summary>
public sealed partial class CharactersManager : IService
{
    const string SelectedKey = "CharactersDataModel.SelectedCharacterId";
    const string DiscoveredKey = "CharactersDataModel.DiscoveredPowersId";

    readonly CachedService<SkinController> _skins = new();

    List<CharacterModel> _characters = [];

    /// <summary>The classic skin that the player wears in place of a character.</summary>
    CharacterModel? _legacyCharacter;

    public event Action<CardGain>? OnCardsGained;

    public CharactersConfiguration CharactersConfiguration { get; private set; } = new();

    public bool IsEnabled => Feature.IsEnabled;

    /// <summary>The player has seen what powers are.</summary>
    public bool CanShowPowers =>
        _characters.Count > 0 && TolvaStorage.GetInt(DiscoveredKey) != 0 && IsEnabled;

    /// <summary>The selected character, for those who ask whether or not there are any.</summary>
    public static CharacterModel? Selected =>
        ServiceController.TryGet<CharactersManager>() is { IsEnabled: true } characters
            ? characters.GetSelectedCharacter()
            : null;

    /// <summary>Who plays: the selected character, unless the player wears a classic skin. Everything that happens in a match is told with it.</summary>
    public static CharacterModel? SelectedHero =>
        ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true } characters
        && characters.GetSelectedCharacter() is { IsLegacy: false } character
            ? character
            : null;

    /// <summary>What testers gave the player in place of the character's powers.</summary>
    public static PowerType[] DebugPowers { get; } = new PowerType[4];

    public static bool IsDebugPowersEnabled =>
        Array.Exists(DebugPowers, power => power != PowerType.None);

    static Feature<CharacterPowersConfig> Feature => FeatureManager.Configuration.CharacterPowers;

    public void OnServiceInitialize()
    {
        if (!Feature.Config.IsEnabled)
            return;
        LoadCharacters();
        _skins.Get().OnSkinSelected += OnSkinSelected;
        RestoreWornSkin();
        // Whoever pays for the cards that complete ones have left was there before them.
        foreach (var character in _characters)
            EventBus.FireCharacterCardCountChanged(character);
    }

    /// <summary>All of them, also those that the player does not have, in the order of the roster.</summary>
    public IReadOnlyList<CharacterModel> GetAllCharacters() => _characters;

    public CharacterModel? GetCharacterById(string? id)
    {
        foreach (var character in _characters)
            if (character.Id == id)
                return character;
        return null;
    }

    /// <summary>The character, or the classic skin that the player wears instead.</summary>
    public CharacterModel GetSelectedCharacter() =>
        GetCharacterById(TolvaStorage.GetString(SelectedKey))
        ?? (_legacyCharacter ??= MakeLegacyCharacter(_skins.Get().GetCurrentSkin()));

    /// <summary>Plays this one from now on. One that the player does not have is unlocked by that.</summary>
    public void SelectCharacter(CharacterModel character)
    {
        if (character.IsLegacy)
        {
            SelectLegacyCharacter(character.Skin);
            return;
        }
        if (GetSelectedCharacter() == character)
            return;
        if (!character.IsUnlocked)
            character.AddLevels(1);
        TolvaStorage.SetString(SelectedKey, character.Id);
        _skins.Get().SetCurrentSkin(character.Skin);
        EventBus.FireCharacterSelected(character);
    }

    /// <summary>Plays without powers, in this skin.</summary>
    public void SelectLegacyCharacter(SkinModel skin) => _skins.Get().SetCurrentSkin(skin);

    public void AddCharacterCardCount(
        CharacterModel character,
        int count,
        Element? gainSource = null
    )
    {
        character.AddCards(count);
        MarkPowersDiscovered();
        Safely.Raise(OnCardsGained, new CardGain(character, count, gainSource));
        EventBus.FireCardsGained(character, count);
    }

    public void MarkPowersDiscovered()
    {
        if (TolvaStorage.GetInt(DiscoveredKey) != 0)
            return;
        TolvaStorage.SetInt(DiscoveredKey, 1);
        EventBus.FireCharacterPowersDiscovered();
    }

    /// <summary>Pays for the next level with cards and coins or gems, and raises the character.</summary>
    public void UpgradeCharacter(CharacterModel character)
    {
        if (character.NextUpgrade is not { } next)
            return;
        if (!character.CanUpgradeOrEvolve())
        {
            Log.Error($"Cannot upgrade character {character.Id}, not enough resources");
            return;
        }
        CurrenciesController.SpendCurrency(
            next.Price,
            next.IsEvolution ? Placement.character_evolve : Placement.character_upgrade
        );
        character.AddCards(-next.Cards);
        character.AddLevels(1);
        TrackingHelper.TrackCharacterLevelUp(character.Id, character.Rarity, character.Level);
        if (_characters.TrueForAll(c => c.Rarity != character.Rarity || c.IsMaxLevel))
            TrackingHelper.TrackCharacterRarityMaxed(character.Rarity);
    }

    public bool HasNewCharacter() => _characters.Exists(character => character.IsNew);

    /// <summary>Some character has the cards for its next level, whatever that costs besides.</summary>
    public bool HasUpgradeAvailable() =>
        _characters.Exists(character =>
            character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true)
        );

    public CharacterModel[] GetLockedCharacters(CharacterRarityType rarity) =>
        [.. _characters.Where(character => character.Rarity == rarity && !character.IsUnlocked)];

    public CharacterModel[] GetUnlockedCharacters(CharacterRarityType rarity) =>
        [.. _characters.Where(character => character.Rarity == rarity && character.IsUnlocked)];

    void LoadCharacters()
    {
        CharactersConfiguration = CharactersConfiguration.Load();
        CharactersConfiguration.RemoveInvalidCharacters();
        _characters = CharactersConfiguration.CharacterConfigs.ConvertAll(
            config => new CharacterModel(
                config,
                CharactersConfiguration.GetRarityConfig(config.Rarity)!,
                _skins.Get().GetSkinById(config.SkinId)
            )
        );
    }

    /// <summary>Has the player wear what was selected, or a classic skin as long as there are no powers.</summary>
    void RestoreWornSkin()
    {
        var skins = _skins.Get();
        var worn = skins.GetCurrentSkin();
        var wanted = SelectedHero?.Skin
            ?? (worn.IsCharacterPowerSkin ? skins.GetSkinById(SkinController.CubeSkin) : worn);
        if (wanted != worn)
            skins.SetCurrentSkin(wanted);
        else
            OnSkinSelected(worn);
    }

    /// <summary>Whoever puts on a classic skin plays without powers.</summary>
    void OnSkinSelected(SkinModel skin)
    {
        if (skin.IsCharacterPowerSkin)
            return;
        _legacyCharacter = MakeLegacyCharacter(skin);
        TolvaStorage.SetString(SelectedKey, CharactersUtils.LegacyId);
        EventBus.FireCharacterSelected(_legacyCharacter);
    }

    /// <summary>Somebody without powers, in this skin.</summary>
    public static CharacterModel MakeLegacyCharacter(SkinModel skin) =>
        new(new() { CharacterId = CharactersUtils.LegacyId }, new(), skin);
}
