using Tolva2.Characters;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.WeeklyMissions;

/// <summary>Checks whether the player can complete a mission at the moment.</summary>
static class MissionRequirementExtensions
{
    /// <summary>Missions ask the player to beat their best score only if it is above this percentage of the arena.</summary>
    const float LowestScore = 5;

    /// <summary>At this best score, the player has owned the whole arena and cannot beat it.</summary>
    const float HighestScore = 100;

    static FeatureConfiguration Features => FeatureManager.Configuration;

    public static bool IsMet(this MissionRequirement requirement, int missionTarget) =>
        requirement switch
        {
            MissionRequirement.Countries => CountUnownedCountries() >= missionTarget,
            MissionRequirement.Highscore => StatisticsDataModel.Instance.BestScore
                is > LowestScore
                    and < HighestScore,
            MissionRequirement.Powerups => Features.PowerUps.IsEnabled,
            MissionRequirement.PowerupsAtStart => Features.PowerUps.IsEnabled
                && !Features.CharacterPowers.IsEnabled,
            MissionRequirement.Chestroom => Features.ChestroomV2.IsEnabled,
            MissionRequirement.SkinShop => Features.SkinShop.IsEnabled,
            MissionRequirement.CharacterPowers => ServiceController
                .Get<CharactersManager>()
                .CanShowPowers,
            MissionRequirement.CommonSkins => CountLockedSkins(SkinShopCategories.Common)
                >= missionTarget,
            MissionRequirement.RareSkins => CountLockedSkins(SkinShopCategories.Rare)
                >= missionTarget,
            MissionRequirement.EpicSkins => CountLockedSkins(SkinShopCategories.Epic)
                >= missionTarget,
            _ => CountLockedSkins(category: null) >= missionTarget,
        };

    static int CountUnownedCountries() =>
        ServiceController.Get<WorldCountryController>().AllActiveCountries.Count
        - ServiceController.Get<WorldJourneyAdapter>().OwnedCountryCount;

    static int CountLockedSkins(SkinShopCategories? category) =>
        ServiceController
            .Get<SkinController>()
            .GetAllShopSkins()
            .Count(skin =>
                skin is { IsLocked: true, Category: not SkinShopCategories.Special }
                && (category is null || skin.Category == category)
            );
}
