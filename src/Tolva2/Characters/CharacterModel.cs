using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>A character with what the player has of it: its stored level and cards.</summary>
public sealed class CharacterModel(
    CharacterConfig config,
    CharacterRarityConfig rarityConfig,
    SkinModel skin
) : ICharacterModel
{
    readonly string _levelKey = $"CharactersDataModel.CharacterLevel_{config.CharacterId}";
    readonly string _cardCountKey = $"CharactersDataModel.CharacterCardCount_{config.CharacterId}";
    readonly string _isNewKey = $"CharactersDataModel.CharacterIsNew_{config.CharacterId}";

    public string Id => config.CharacterId;

    public CharacterConfig Config => config;

    public CharacterRarityConfig RarityConfig => rarityConfig;

    public CharacterRarityType Rarity => config.Rarity;

    public SkinModel Skin => skin;

    /// <summary>0 as long as the player does not have it.</summary>
    public int Level => Math.Clamp(TolvaStorage.GetInt(_levelKey), 0, rarityConfig.MaxLevel);

    /// <summary>Gathered, and not used for a level yet.</summary>
    public int CardCount => TolvaStorage.GetInt(_cardCountKey);

    /// <summary>The player has it, but did not look at it yet.</summary>
    public bool IsNew
    {
        get => TolvaStorage.GetInt(_isNewKey) == 1;
        set => TolvaStorage.SetInt(_isNewKey, value ? 1 : 0);
    }

    public bool IsUnlocked => Level > 0;

    public bool IsMaxLevel => !this.IsLegacy && Level >= rarityConfig.MaxLevel;

    /// <summary>So many more cards take it to its last level; further ones are of no use to it.</summary>
    public int CardsUntilMaxLevel
    {
        get
        {
            var missing = -CardCount;
            for (var level = Math.Max(Level, 1); level < rarityConfig.MaxLevel; level++)
                missing += rarityConfig.GetCardRequirement(level);
            return Math.Max(missing, 0);
        }
    }

    /// <summary>Raises it. Out of level 0 it is a new one, with which the player discovers what powers are.</summary>
    public void AddLevels(int count)
    {
        if (!IsUnlocked)
        {
            IsNew = true;
            ServiceController.TryGet<CharactersManager>()?.MarkPowersDiscovered();
        }
        SetLevel(Math.Clamp(Level + count, 0, rarityConfig.MaxLevel));
    }

    internal void AddCards(int count) => SetCardCount(Math.Max(0, CardCount + count));

    internal void Reset()
    {
        SetLevel(0);
        SetCardCount(0);
    }

    void SetLevel(int level)
    {
        TolvaStorage.SetInt(_levelKey, level);
        EventBus.FireCharacterLevelChanged(this);
    }

    void SetCardCount(int count)
    {
        TolvaStorage.SetInt(_cardCountKey, count);
        EventBus.FireCharacterCardCountChanged(this);
    }
}
