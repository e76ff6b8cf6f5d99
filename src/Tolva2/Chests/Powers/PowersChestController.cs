using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.Chests;

/// <summary>
/// Fills chests with cards of characters, keeps what was drawn until it is claimed, and hands it out.
/// <see cref="ChestsController"/> says when.
/// </summary>
public sealed class PowersChestController : IService
{
    const string OpenedKey = "PowersChestController.NewCharChestsOpened";
    const string CachedKey = "PowersChestController.CachedChestJson";

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<EconomyController> _economy = new();

    PowersChestConfig _config = new();

    /// <summary>What was drawn last and is not claimed yet.</summary>
    PowersChestOpenModel? _chest;

    /// <summary>Cards that a complete character had left became this, which is in the wallet already.</summary>
    public event Action<CharacterModel, CurrencyAmount>? SurplusCardsPaid;

    /// <summary>Chests hold cards instead of coins, gems and skins.</summary>
    public bool ChestsHoldCards => _characters.TryGet()?.GetAllCharacters().Count > 0;

    static int NewCharChestsOpened
    {
        get => TolvaStorage.GetInt(OpenedKey);
        set => TolvaStorage.SetInt(OpenedKey, value);
    }

    static CharacterPowersConfig Feature => FeatureManager.Configuration.CharacterPowers.Config;

    /// <summary>How much of the first chest is shown to those who were given it.</summary>
    public FtueChestSequenceType FirstChestSequence =>
        Enum.IsDefined((FtueChestSequenceType)Feature.FtueChestSequenceType)
            ? (FtueChestSequenceType)Feature.FtueChestSequenceType
            : FtueChestSequenceType.Default;

    /// <summary>It is claimed by itself, without being seen.</summary>
    public bool SkipsFirstChestPopup => FirstChestSequence >= FtueChestSequenceType.SkipToCharInfo;

    public void OnServiceInitialize()
    {
        ReadChestConfig();
        EventBus.CharacterLevelChanged += ConvertSurplusCards;
        EventBus.CharacterCardCountChanged += ConvertSurplusCards;
    }

    void ReadChestConfig()
    {
        if (Feature.ChestsConfigJson == "")
            return;
        if (Json.TryParse<PowersChestConfig>(Feature.ChestsConfigJson, out var config))
            _config = config;
        else
            Log.Error("The chests of the configuration cannot be read");
    }

    /// <summary>What lies in this chest: the same each time, until it is claimed.</summary>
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

    /// <summary>Gives all of it to the player: cards, new characters, and what there is instead of cards.</summary>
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

    /// <summary>What a player gets who cannot have such a chest yet.</summary>
    public CurrencyAmount GetChestFallbackCurrency(ChestType type) =>
        _economy.Get().GetTap(_config.ChestsFallbackTaps.GetClamped((int)GetChestRarity(type), ""));

    /// <summary>What there is for each card that nobody needs, as an identifier of the economy.</summary>
    public string GetCardReplacementAmountId(CharacterRarityType rarity) =>
        _config.CardsToCurrencyPerRarity.GetClamped((int)rarity, "");

    public int GetMinimalCardCountForRarity(CharacterRarityType rarity) =>
        _config.StartCardCounts.GetClamped((int)rarity);

    /// <summary>Whoever conquered countries without finding a character is given one now.</summary>
    public bool TryForceFtueChest()
    {
        if (!IsFtueChest())
            return false;
        ServiceController.Get<ChestsController>().Open(ChestType.CommonFtue, "existing_user");
        return true;
    }

    public bool IsFtueChest() =>
        _characters.TryGet() is { IsEnabled: true, CanShowPowers: false }
        && ChestsHoldCards
        && ServiceController.TryGet<WorldJourneyAdapter>()?.TotalCountriesConqueredCount
            >= (
                JourneyController.IsEnabled
                    ? JourneyRewardCacheController.CountriesNeededForFirstCharacter
                    : _config.ForceFtueChestCountries
            );

    /// <summary>Whoever is complete needs no card any more.</summary>
    void ConvertSurplusCards(CharacterModel character)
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

    /// <summary>Chests of coins, gems and skins count as ever rarer ones, but as common ones until there is a character.</summary>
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

    /// <summary>Characters that are gone are left out. Where nothing else is in the chest it is filled anew.</summary>
    PowersChestOpenModel? LoadSavedChest()
    {
        var text = TolvaStorage.GetString(CachedKey);
        if (text == "")
            return null;
        if (!Json.TryParse<PowersChestOpenModel>(text, out var chest))
        {
            Log.Error($"The chest that waits cannot be read: {text}");
            return null;
        }
        var left = chest
            .Characters.Where(entry =>
                _characters.Get().GetCharacterById(entry?.CharacterId) is not null
            )
            .ToArray();
        if (left.Length < chest.Characters.Count)
            Log.Error($"The chest that waits names characters that are not there: {text}");
        chest.Characters = left;
        return left.Length > 0 ? chest : null;
    }
}
