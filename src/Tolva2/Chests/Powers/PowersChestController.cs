using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.Chests;

/// <summary>
/// Chooses the cards in chests for heroes, and gives them to the player. <see cref="ChestsController"/> decides when a chest
/// opens.
/// </summary>
public sealed class PowersChestController : IService
{
    const string OpenedKey = "PowersChestController.NewCharChestsOpened";
    const string CachedKey = "PowersChestController.CachedChestJson";

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<EconomyController> _economy = new();

    PowersChestConfig _config = new();

    /// <summary>Contents of the chest that was shown last, or null if the player has got them.</summary>
    PowersChestOpenModel? _chest;

    /// <summary>Raised after the player was paid for cards that a hero of the highest level does not need.</summary>
    public event Action<CharacterModel, CurrencyAmount>? SurplusCardsPaid;

    /// <summary>Whether chests hold cards for heroes, instead of coins, gems and skins.</summary>
    public bool ChestsHoldCards => _characters.Get().GetAllCharacters().Count > 0;

    static int NewCharChestsOpened
    {
        get => TolvaStorage.GetInt(OpenedKey);
        set => TolvaStorage.SetInt(OpenedKey, value);
    }

    static CharacterPowersConfig Feature => FeatureManager.Configuration.CharacterPowers.Config;

    /// <summary>How much is skipped when the player gets the chest with the first hero.</summary>
    public FtueChestSequenceType FirstChestSequence =>
        Enum.IsDefined((FtueChestSequenceType)Feature.FtueChestSequenceType)
            ? (FtueChestSequenceType)Feature.FtueChestSequenceType
            : FtueChestSequenceType.Default;

    /// <summary>Whether the player gets the contents of the chest with the first hero without seeing the chest.</summary>
    public bool SkipsFirstChestPopup => FirstChestSequence >= FtueChestSequenceType.SkipToCharInfo;

    public void OnServiceInitialize()
    {
        ReadChestConfig();
        EventBus.CharacterLevelChanged += ConvertSurplusCardsToCurrency;
        EventBus.CharacterCardCountChanged += ConvertSurplusCardsToCurrency;
    }

    void ReadChestConfig()
    {
        if (Feature.ChestsConfigJson == "")
            return;
        if (Json.TryParse<PowersChestConfig>(Feature.ChestsConfigJson, out var config))
            _config = config;
        else
            Log.Error("The configured contents of chests cannot be read, so the defaults are used");
    }

    /// <summary>Returns the contents of a chest. They are chosen at random on the first call, and then saved.</summary>
    public PowersChestOpenModel GetOrGenerateChest(ChestsController.Prize prize)
    {
        _chest ??= LoadSavedChest();
        if (_chest?.PrizeId == prize.Id)
            return _chest;
        _chest = GenerateChest(
            GetChestRarity(prize.Chest),
            newChar: prize.Chest >= ChestType.CommonNewChar
        );
        _chest.PrizeId = prize.Id;
        TolvaStorage.SetString(CachedKey, Json.Serialize(_chest));
        return _chest;
    }

    public PowersChestOpenModel GenerateChest(CharacterRarityType rarity, bool newChar) =>
        new PowersChestGenerator(
            _config,
            _characters.Get(),
            _economy.Get(),
            isFirstChest: NewCharChestsOpened == 0,
            Dice.Game
        ).GenerateChest(rarity, newChar);

    /// <summary>Gives the player the contents of a chest: cards, new heroes, and coins instead of unneeded cards.</summary>
    public void ApplyChest(PowersChestOpenModel chest)
    {
        NewCharChestsOpened++;
        _chest = null;
        TolvaStorage.DeleteKey(CachedKey);
        foreach (var entry in chest.Characters)
            if (entry.IsCurrency)
                CurrenciesController.AddCurrency(entry.Currency, Placement.character_chest);
            else
                GrantCards(entry);
        TrackingHelper.TrackPowersChestOpened(
            chest.FinalRarity,
            (
                CountNewCards(CharacterRarityType.Common),
                CountNewCards(CharacterRarityType.Rare),
                CountNewCards(CharacterRarityType.Epic),
                CountNewCards(CharacterRarityType.Legendary)
            ),
            chest.Upgrades.Count(tap => tap.UpgradeType == ChestUpgradeType.UpgradeRarity),
            chest.HasNewCharacter
        );

        int CountNewCards(CharacterRarityType rarity) =>
            chest
                .Characters.Where(entry => !entry.IsCurrency && entry.Character.Rarity == rarity)
                .Sum(entry => entry.NewCards);
    }

    /// <summary>Returns what a player without heroes gets instead of a chest with cards.</summary>
    public CurrencyAmount GetChestFallbackCurrency(ChestType type) =>
        _economy.Get().GetTap(_config.ChestsFallbackTaps.GetClamped((int)GetChestRarity(type), ""));

    /// <summary>Returns the ID in data/economy.json of what the player gets for a card that a hero no longer needs.</summary>
    public string GetCardReplacementAmountId(CharacterRarityType rarity) =>
        _config.CardsToCurrencyPerRarity.GetClamped((int)rarity, "");

    public int GetMinimalCardCountForRarity(CharacterRarityType rarity) =>
        _config.StartCardCounts.GetClamped((int)rarity);

    /// <summary>Opens the chest with the first hero if the player should get it now. Returns whether it does.</summary>
    public bool TryForceFtueChest()
    {
        if (!IsFtueChest())
            return false;
        ServiceController.Get<ChestsController>().Open(ChestType.CommonFtue, "existing_user");
        return true;
    }

    /// <summary>Whether the player has no hero yet, but has conquered enough countries to get the first one.</summary>
    public bool IsFtueChest() =>
        _characters.Get() is { IsEnabled: true, CanShowPowers: false }
        && ChestsHoldCards
        && ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount
            >= (
                JourneyController.IsEnabled
                    ? JourneyRewardCacheController.CountriesNeededForFirstCharacter
                    : _config.ForceFtueChestCountries
            );

    /// <summary>Replaces the remaining cards of a hero with coins or gems if the hero has the highest level.</summary>
    void ConvertSurplusCardsToCurrency(CharacterModel character)
    {
        if (!character.IsMaxLevel || character.CardCount is not (> 0 and var cards))
            return;
        character.AddCards(-cards);
        var worth = _economy.Get().GetTap(GetCardReplacementAmountId(character.Rarity)) * cards;
        CurrenciesController.AddCurrency(worth, Placement.character_chest);
        Safely.Raise(SurplusCardsPaid, character, worth);
    }

    void GrantCards(PowersChestCharacterModel entry)
    {
        var character = entry.Character;
        if (entry.IsNew && !character.IsUnlocked)
        {
            character.AddLevels(1);
            TrackingHelper.TrackCharacterUnlocked(character.Id, character.Rarity, "chest");
        }
        _characters.Get().AddCharacterCardCount(character, entry.NewCards);
        if (entry.AutoEquip)
            _characters.Get().SelectCharacter(character);
    }

    /// <summary>Returns the rarity of a chest. Until the player has a hero, chests with gems or a skin count as common.</summary>
    CharacterRarityType GetChestRarity(ChestType type) =>
        type switch
        {
            ChestType.Gems when _characters.Get().CanShowPowers => CharacterRarityType.Rare,
            ChestType.Skin when _characters.Get().CanShowPowers => CharacterRarityType.Legendary,
            ChestType.Rare or ChestType.RareNewChar => CharacterRarityType.Rare,
            ChestType.Epic or ChestType.EpicNewChar => CharacterRarityType.Epic,
            ChestType.Legendary or ChestType.LegendaryNewChar => CharacterRarityType.Legendary,
            _ => CharacterRarityType.Common,
        };

    /// <summary>Returns the saved contents, without heroes that are no longer in the game. Null if nothing is left.</summary>
    PowersChestOpenModel? LoadSavedChest()
    {
        if (TolvaStorage.GetJson<PowersChestOpenModel>(CachedKey) is not { } chest)
            return null;
        var left = chest
            .Characters.Where(entry =>
                _characters.Get().GetCharacterById(entry?.CharacterId) is not null
            )
            .ToArray();
        if (left.Length < chest.Characters.Count)
            Log.Error(
                "The saved contents of a chest include unknown characters, which are left out"
            );
        chest.Characters = left;
        return left.Length > 0 ? chest : null;
    }
}
