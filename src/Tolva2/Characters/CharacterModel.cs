using Tolva2.Skins;

namespace Tolva2.Characters;

/// <summary>A hero (a character with powers) and the player's progress with it, or a classic skin without powers.</summary>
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

    /// <summary>The hero's level, or 0 if the player has not unlocked the hero.</summary>
    public int Level => Math.Clamp(TolvaStorage.GetInt(_levelKey), 0, rarityConfig.MaxLevel);

    /// <summary>Number of cards that the player has for this hero. A new level uses some of them up.</summary>
    public int CardCount => TolvaStorage.GetInt(_cardCountKey);

    /// <summary>Whether the player has unlocked the hero, but has not looked at it yet.</summary>
    public bool IsNew
    {
        get => TolvaStorage.GetInt(_isNewKey) == 1;
        set => TolvaStorage.SetInt(_isNewKey, value ? 1 : 0);
    }

    public bool IsUnlocked => Level > 0;

    public bool IsMaxLevel => !this.IsLegacy && Level >= rarityConfig.MaxLevel;

    /// <summary>How many more cards the player needs to bring the hero to its highest level.</summary>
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

    /// <summary>Raises the hero's level, up to the highest one. A locked hero is unlocked by this, and marked as new.</summary>
    public void AddLevels(int count)
    {
        if (!IsUnlocked)
        {
            IsNew = true;
            ServiceController.Get<CharactersManager>().MarkPowersDiscovered();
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
