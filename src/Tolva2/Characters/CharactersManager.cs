using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>Cards that the player has gained for a hero.</summary>
/// <param name="Source">Element from which pictures of the cards fly away, or null to show none.</param>
public readonly record struct CardGain(CharacterModel Character, int Count, Element? Source);

/// <summary>Manages all heroes (characters with powers): their levels and cards, and which one the player has selected.</summary>
public sealed partial class CharactersManager : IService
{
    const string SelectedKey = "CharactersDataModel.SelectedCharacterId";
    const string DiscoveredKey = "CharactersDataModel.DiscoveredPowersId";

    readonly CachedService<SkinController> _skins = new();

    List<CharacterModel> _characters = [];

    /// <summary>The classic skin that the player wears, as a character without powers. Null until it is needed.</summary>
    CharacterModel? _legacyCharacter;

    public event Action<CardGain>? OnCardsGained;

    public CharactersConfiguration CharactersConfiguration { get; private set; } = new();

    public bool IsEnabled => Feature.IsEnabled;

    /// <summary>Whether the game shows heroes and powers. False until the player gets the first hero or card.</summary>
    public bool CanShowPowers =>
        _characters.Count > 0 && TolvaStorage.GetInt(DiscoveredKey) != 0 && IsEnabled;

    /// <summary>The selected hero or classic skin, or null if heroes are disabled.</summary>
    public static CharacterModel? Selected =>
        ServiceController.Get<CharactersManager>() is { IsEnabled: true } characters
            ? characters.GetSelectedCharacter()
            : null;

    /// <summary>The hero that the player has selected, or null if they play without powers.</summary>
    public static CharacterModel? SelectedHero =>
        ServiceController.Get<CharactersManager>() is { CanShowPowers: true } characters
        && characters.GetSelectedCharacter() is { IsLegacy: false } character
            ? character
            : null;

    /// <summary>Powers that a tester has chosen to replace those of the player's hero. Unused places are None.</summary>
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
        // PowersChestController listens to this event already. It takes the cards that heroes of the highest level no longer
        // need, and pays the player coins or gems for them.
        foreach (var character in _characters)
            EventBus.FireCharacterCardCountChanged(character);
    }

    /// <summary>Returns all heroes, including locked ones, in the order in which menus show them.</summary>
    public IReadOnlyList<CharacterModel> GetAllCharacters() => _characters;

    public CharacterModel? GetCharacterById(string? id)
    {
        foreach (var character in _characters)
            if (character.Id == id)
                return character;
        return null;
    }

    /// <summary>Returns the selected hero, or the classic skin that the player wears instead of a hero.</summary>
    public CharacterModel GetSelectedCharacter() =>
        GetCharacterById(TolvaStorage.GetString(SelectedKey))
        ?? (_legacyCharacter ??= MakeLegacyCharacter(_skins.Get().GetCurrentSkin()));

    /// <summary>Selects a hero or classic skin for the next matches. A locked hero is unlocked by this.</summary>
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

    /// <summary>Makes the player wear a classic skin, so that they play without powers.</summary>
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

    /// <summary>Raises a hero by one level, and takes the cards and the coins or gems for it from the player.</summary>
    public void UpgradeCharacter(CharacterModel character)
    {
        if (character.NextUpgrade is not { } next)
            return;
        if (!character.CanUpgradeOrEvolve())
        {
            Log.Error($"Cannot upgrade character {character.Id}, not enough resources");
            return;
        }
        CurrenciesController.SpendCurrency(next.Price, next.Placement);
        character.AddCards(-next.Cards);
        character.AddLevels(1);
        TrackingHelper.TrackCharacterLevelUp(character.Id, character.Rarity, character.Level);
        if (_characters.TrueForAll(c => c.Rarity != character.Rarity || c.IsMaxLevel))
            TrackingHelper.TrackCharacterRarityMaxed(character.Rarity);
    }

    public bool HasNewCharacter() => _characters.Exists(character => character.IsNew);

    /// <summary>Returns whether the player has enough cards for the next level of any hero, whatever its price.</summary>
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

    /// <summary>
    /// Puts on the selected hero's skin. If the game shows no heroes yet, replaces a hero's skin with the cube.
    /// </summary>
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

    /// <summary>Deselects the hero when the player puts on a classic skin, because those have no powers.</summary>
    void OnSkinSelected(SkinModel skin)
    {
        if (skin.IsCharacterPowerSkin)
            return;
        _legacyCharacter = MakeLegacyCharacter(skin);
        TolvaStorage.SetString(SelectedKey, CharactersUtils.LegacyId);
        EventBus.FireCharacterSelected(_legacyCharacter);
    }

    /// <summary>Returns a character that has no powers and wears the given skin.</summary>
    public static CharacterModel MakeLegacyCharacter(SkinModel skin) =>
        new(new() { CharacterId = CharactersUtils.LegacyId }, new(), skin);
}
