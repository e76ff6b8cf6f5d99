using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Debugging;
using Tolva2.Skins;

namespace Tolva2.Powers;

/// <summary>Page of the debug menu on which testers unlock and change heroes, cards, powers, chests and outfits.</summary>
public sealed class CharactersDebugger : IService, IDebuggable
{
    const int ListLength = 3;
    const int DefaultCardCount = 100;

    static readonly ChestType[] ChestTypes =
    [
        ChestType.Common,
        ChestType.Rare,
        ChestType.Epic,
        ChestType.Legendary,
    ];

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<ChestsController> _chests = new();
    readonly CachedService<PowerOwnersRegistry> _match = new();

    IReadOnlyList<CharacterModel> All => _characters.Get().GetAllCharacters();

    CharacterModel Selected => _characters.Get().GetSelectedCharacter();

    public void OnServiceInitialize()
    {
        if (FeatureManager.Configuration.CharacterPowers.Config.IsEnabled)
            ServiceController.Get<TolvaDebugger>().Add(this, "Character Powers", order: -1);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        AddSelectedCharacterFields(group);
        AddAllCharactersFields(group);
        AddDebugPowerFields(group);
        group.ButtonField("Charge Local Player", () =>
            _match.Get().LocalPlayerCharacter?.ChargePowersInstantly()
        );
        group.ButtonField("Charge All Players", () =>
            _match.Get().Controllers.ForEach(character => character.ChargePowersInstantly())
        );
        group.ButtonField("Verify Data", VerifyCharacterData);
        foreach (var chest in ChestTypes)
            group.ButtonField($"Open {chest} Chest", () => _chests.Get().Open(chest, "debug"));
        foreach (var chest in ChestTypes)
            group.ButtonField($"Open {chest} Chest (w/ New)", () =>
                _chests.Get().Open(chest - ChestType.Common + ChestType.CommonNewChar, "debug")
            );
        group.ButtonField("Unlock All Outfits", UnlockOutfits);
    }

    void AddSelectedCharacterFields(FieldGroup group)
    {
        group.LabelField("Selected Character", () =>
            $"Id: {Selected.Id}, Level: {Selected.Level}, Card Count: {Selected.CardCount}"
        );
        group.LabelField("Active Powers", () => DescribePowers(Selected));
        group.LabelField("Upgrade", () => DescribeNextUpgrade(Selected));
        group.NumberField("Add Level", 1, count =>
            ChangeSelectedHero(hero => hero.AddLevels(count))
        );
        group.NumberField("Add Card Count", 1, count =>
            ChangeSelectedHero(hero => AddCards(hero, count))
        );
        group.ButtonField("Upgrade Character", () =>
            ChangeSelectedHero(_characters.Get().UpgradeCharacter)
        );
        group.ButtonField("Reset Character", () => ChangeSelectedHero(ResetToFirstLevel));
    }

    /// <summary>Changes the selected hero. Does nothing for a classic skin, which has neither levels nor cards.</summary>
    void ChangeSelectedHero(Action<CharacterModel> change)
    {
        if (!Selected.IsLegacy)
            change(Selected);
    }

    void AddAllCharactersFields(FieldGroup group)
    {
        group.ButtonField("Unlock All Characters", () => AddLevels(c => !c.IsUnlocked, _ => 1));
        group.NumberField("Add Cards to all", DefaultCardCount, count =>
        {
            foreach (var character in All)
                if (character.IsUnlocked)
                    AddCards(character, count);
        });
        group.ButtonField("Max All Unlocked Characters", () =>
            AddLevels(c => c.IsUnlocked, GetLevelsUntilMax)
        );
        group.ButtonField("Max All Characters", () => AddLevels(_ => true, GetLevelsUntilMax));
        group.ButtonField("Reset All Characters", () =>
        {
            foreach (var character in All)
                character.Reset();
        });
        group.ListField(
            "Select Character",
            () => [.. All.Select(c => new ListFieldItem(c.Id, c.Skin.Id, () => c.Skin.Icon, c.Id))],
            ListLength,
            id => _characters.Get().SelectCharacter(_characters.Get().GetCharacterById(id)!)
        );
    }

    static void AddDebugPowerFields(FieldGroup group)
    {
        var powers = CharactersManager.DebugPowers;
        group.LabelField("Debug Powers", () =>
            CharactersManager.IsDebugPowersEnabled ? "Enabled" : "Disabled"
        );
        for (var i = 0; i < powers.Length; i++)
        {
            var place = i;
            group.EnumField(place == 0 ? "Base" : $"Evolution {place}", powers[place], power =>
                powers[place] = power
            );
        }
    }

    static string DescribePowers(CharacterModel character)
    {
        if (character.IsLegacy)
            return "Legacy";
        var powers = character.PowerModels;
        var active = powers
            .Where(power => power.Level > 0)
            .Select(power => $"{power.Type}, {power.GetUpgradeStatValueFormatted(power.Level)}");
        return $"Count: {powers.Count}, Powers: {string.Join("; ", active)}";
    }

    static string DescribeNextUpgrade(CharacterModel character) =>
        character switch
        {
            { IsLegacy: true } => "Legacy",
            { NextUpgrade: not { } } => "Max Level",
            { NextUpgrade: { IsEvolution: true } next } =>
                $"Evolution: {next.Level}, Cards Required: {next.Cards}, Gems Required: {next.Price.Quantity}",
            { NextUpgrade: { } next } =>
                $"Upgrade: {next.Level}, Cards Required: {next.Cards}, Coins Required: {next.Price.Quantity}",
        };

    void AddCards(CharacterModel character, int count) =>
        _characters.Get().AddCharacterCardCount(character, count);

    static void ResetToFirstLevel(CharacterModel character)
    {
        character.Reset();
        character.AddLevels(1);
    }

    void AddLevels(Func<CharacterModel, bool> isIncluded, Func<CharacterModel, int> getLevelCount)
    {
        foreach (var character in All.Where(isIncluded).ToArray())
            character.AddLevels(getLevelCount(character));
    }

    void UnlockOutfits()
    {
        foreach (var character in All.Where(character => character.IsUnlocked))
        foreach (var outfit in character.Skin.SkinOutfits)
            if (!outfit.IsUnlocked)
                CharacterOutfitPersistentData.UnlockOutfit(outfit.Id);
    }

    static int GetLevelsUntilMax(CharacterModel character) =>
        character.RarityConfig.MaxLevel - character.Level;

    void VerifyCharacterData()
    {
        var faults = _characters.Get().CharactersConfiguration.FindInvalidCharacters();
        TolvaLogger.LogWarning(
            $"Character Configuration data is valid: {faults.Count == 0}",
            LogCategory.Debugger
        );
    }
}
