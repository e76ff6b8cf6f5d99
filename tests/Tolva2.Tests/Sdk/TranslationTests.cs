using System.Text.RegularExpressions;
using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Tests.Engine;
using Tolva2.World;
using Tolva2.XPRoad;

namespace Tolva2.Tests.Sdk;

public partial class TranslationTests : EngineTest
{
    [Fact]
    public void Every_skin_and_power_and_mission_and_rank_in_the_game_data_has_a_text()
    {
        var skins = new SkinController().AllSkinsIncludingNonPurchasable;
        var outfits = skins.SelectMany(skin => skin.SkinOutfits).ToArray();
        string[] words =
        [
            .. skins.Select(skin => skin.Title),
            .. outfits.Select(outfit => outfit.Name),
            .. outfits
                .Where(outfit => outfit.Id != SkinOutfitData.DefaultId)
                .Select(outfit => outfit.Description),
            .. DataFiles
                .Load<MissionModel[]>("mission-models.json")
                .Select(model => $"WeeklyMissions/{model.DescriptionKey}")
                .Select(LocalizationManager.GetTranslation),
            .. Enum.GetValues<PowerType>()
                .Where(power => power != PowerType.None)
                .SelectMany(power =>
                    new[]
                    {
                        CharactersUtils.GetPowerName(power),
                        CharactersUtils.GetPowerDescription(power),
                    }
                ),
            .. PowerUps.All.Select(bonus =>
                LocalizationManager.GetTranslation(bonus.TitleTranslationKey)
            ),
            .. DataFiles.Load<XPRoadRankModel[]>("ranks.json").Select(rank => rank.Title),
            .. QuestTable.Instance.AllQuests.Select(task => task.Describe(requiredCount: 2)),
            .. GameplayTips.All.Select(key => LocalizationManager.GetTranslation(key)),
        ];

        Assert.False(
            words.Contains(""),
            $"data/texts has no words for {string.Join(", ", LocalizationManager.MissingTranslationKeys)}"
        );
    }

    [Fact]
    public void Every_mission_description_has_a_placeholder_for_the_required_amount()
    {
        var rows = LocalizationManager.LoadTranslations();

        Assert.All(DataFiles.Load<MissionModel[]>("mission-models.json"), mission =>
            Assert.Contains(
                $"{{[{mission.DescriptionParameterKey}]}}",
                rows[$"WeeklyMissions/{mission.DescriptionKey}"]["en"]
            )
        );
    }

    [Fact]
    public void Every_text_exists_in_all_languages_with_the_same_placeholders_as_in_English()
    {
        var faults = new List<string>();
        foreach (var (term, words) in LocalizationManager.LoadTranslations())
        foreach (var language in Enum.GetValues<SupportedLanguage>().Select(each => each.Code))
            if (string.IsNullOrWhiteSpace(words.GetValueOrDefault(language)))
                faults.Add($"{language}: {term} is missing");
            else if (GetPlaceholdersAndTags(words[language]) != GetPlaceholdersAndTags(words["en"]))
                faults.Add(
                    $"{language}: {term} needs {GetPlaceholdersAndTags(words["en"])}, has {GetPlaceholdersAndTags(words[language])}"
                );

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Returns the placeholders and tags of a text. They are sorted, because their order differs between languages.
    /// </summary>
    static string GetPlaceholdersAndTags(string text) =>
        $"'{string.Join(' ', PlaceholderOrTag().Matches(text).Select(mark => mark.Value).Order(StringComparer.Ordinal))}'";

    [GeneratedRegex("{[^}]*}|<[^>]*>")]
    private static partial Regex PlaceholderOrTag();
}
