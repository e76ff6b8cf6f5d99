using System.Runtime.InteropServices;

namespace Tolva2.Sdk;

/// <summary>Statistics on single features, such as missions, accounts and chests.</summary>
public static partial class TrackingHelper
{
    public static void TrackWeeklyMissionOffered(int dayIndex, string missionId, int target) =>
        SendWeeklyMissionEvent("mission_offered", dayIndex, missionId, target);

    public static void TrackWeeklyMissionCompleted(int dayIndex, string missionId, int target) =>
        SendWeeklyMissionEvent("mission_completed", dayIndex, missionId, target);

    public static void TrackWeeklyMissionClaimed(int dayIndex, string missionId, int target) =>
        SendWeeklyMissionEvent("mission_claimed", dayIndex, missionId, target);

    public static void TrackWeeklyMissionReplaced(int dayIndex, string missionId, int target) =>
        SendWeeklyMissionEvent("mission_replaced", dayIndex, missionId, target);

    public static void TrackWeeklyMissionDayCompleted(int dayIndex) =>
        SendEventWithContextAndProperties("day_completed", ("dayIndex", dayIndex));

    public static void TrackWeeklyMissionDayClaimed(int dayIndex) =>
        SendEventWithContextAndProperties("day_claimed", ("dayIndex", dayIndex));

    public static void TrackLogin() => SendAccountEvent("sign in", "login");

    public static void TrackAuthenticate(bool isSuccess) =>
        SendAccountEvent("authenticate", "authenticate", ("isSuccess", isSuccess));

    public static void TrackSignOut() => SendAccountEvent("sign out", "sign_out");

    public static void TrackDeleteAccount() => SendAccountEvent("delete account", "delete_account");

    public static void TrackAccountMerged(Enum mergeOption) =>
        SendAccountEvent("merge account", "merge_account", ("mergeOption", $"{mergeOption}"));

    public static void OnQuestStarted(Enum task) =>
        SendEventWithContext("quest_start", ("name", $"{task}"));

    public static void OnQuestCompleted(Enum task) =>
        SendEventWithContext("quest_end", ("name", $"{task}"));

    public static void OnCountryCompleted(string code, bool byQuest, bool isByFixedOrder) =>
        SendEventWithContext(
            "country_completed",
            ("country_code", code),
            ("by_quest", byQuest),
            ("fixed_order_applied", isByFixedOrder)
        );

    public static void OnCountryLost(string code, int countriesLeft) =>
        SendEventWithContext(
            "country_lost",
            ("country_code", code),
            ("country_own_count", countriesLeft)
        );

    public static void OnWorldCompleted(int completeCount) =>
        SendEventWithContext("world_completed", ("complete_count", completeCount));

    public static void OnGoldenShieldActivationChanged(bool isActivated) =>
        SendEventWithContext("golden_shield_activation_changed", ("is_activated", isActivated));

    public static void TrackJourneyCountryCompleted(string code) =>
        SendEventWithContext("country_completed", ("country_code", code));

    public static void TrackJourneyCountryLost(string code) =>
        SendEventWithContext("country_lost", ("country_code", code));

    public static void TrackJourneyCountriesChanged(
        string code,
        string reason,
        int playerCountries,
        int leaderboardPosition
    ) =>
        SendEventWithContext(
            "journey_countries_changed",
            ("country_code", code),
            ("reason", reason),
            ("player_countries_count", playerCountries),
            ("player_leaderboard_position", leaderboardPosition)
        );

    public static void TrackJourneyCountryCompletionGoalReached(int goal) =>
        SendEventWithContext("journey_country_completion_goal_reached", ("goal", $"{goal}"));

    public static void TrackJourneyEntered(bool isFollowingOrder) =>
        SendEventWithContext("journey_entered", ("is_following_order", $"{isFollowingOrder}"));

    public static void TrackJourneyExited(bool success) =>
        SendEventWithContext("journey_exited", ("data_conversion_successful", $"{success}"));

    public static void TrackXPRankReached(
        string rankId,
        string stepName,
        int xpRequired,
        string lastRankUpDateTime
    ) =>
        SendEventWithContext(
            "xp_rank_reached",
            ("rank_id", rankId),
            ("step_name", stepName),
            ("xp_required", xpRequired),
            ("last_rank_up_date_time", lastRankUpDateTime)
        );

    public static void TrackSeasonCurrencyCount(int count) =>
        SendEventWithContext("season_currency", ("count", count));

    public static void TrackSeasonMilestoneReached(int season, int milestone, int dayOfSeason) =>
        SendEventWithContext(
            "season_milestone_reached",
            ("season_id", season),
            ("milestone", milestone),
            ("day_of_season", dayOfSeason)
        );

    public static void TrackSeasonRewardClaimed(
        int season,
        int milestone,
        bool isPremium,
        bool isCards,
        bool hasEnded
    ) =>
        SendEventWithContext(
            "season_reward_claimed",
            ("season_id", season),
            ("milestone", milestone),
            ("type", isPremium ? "premium" : "free"),
            ("is_cards", isCards),
            ("season_ended", hasEnded)
        );

    public static void TrackDailyBonusClaimed(int claimedCount) =>
        SendEventWithContext("daily_bonus_claimed", ("claimed_count", claimedCount));

    /// <summary>Reports what happens to a mission of the season.</summary>
    /// <param name="eventName">"init" for a new mission, and "completed", "claimed" or "skipped" after that.</param>
    /// <param name="round">Number of the current set of daily missions, or null for other missions.</param>
    /// <param name="reason">Why a new mission was picked, for example "mission_skipped". Null for other events.</param>
    public static void TrackSeasonMissionEvent(
        string eventName,
        string missionId,
        string section,
        int? round = null,
        string? reason = null
    )
    {
        var values = MakeDictionary([("mission_id", missionId), ("mission_section", section)]);
        if (round is { } number)
            values.Add("round", number);
        if (reason is not null)
            values.Add("reason", reason);
        ZandorHalvex.TrackCustomEvent($"season_mission_{eventName}", context: values);
    }

    public static void TrackXPScreenOpen() => TrackCustom("xp_screen_open");

    public static void TrackXPLeaderboardOpen() => TrackCustom("xp_leaderboard_open");

    public static void TrackCharacterUnlocked(string id, Enum rarity, string unlockSource) =>
        SendEventWithContext(
            "cp_char_unlock",
            ("char_id", id),
            ("char_rarity", $"{rarity}"),
            ("char_unlock_source", unlockSource)
        );

    public static void TrackCharacterLevelUp(string id, Enum rarity, int level) =>
        SendEventWithContext(
            "cp_char_levelup",
            ("char_id", id),
            ("char_rarity", $"{rarity}"),
            ("char_level", $"{level}")
        );

    public static void TrackCharacterRarityMaxed(Enum rarity) =>
        SendEventWithContext("cp_rarity_maxed", ("char_rarity", $"{rarity}"));

    public static void TrackCharacterScreenSortingChanged(Enum sorting) =>
        SendEventWithContext("cp_sorting_changed", ("char_sorting", $"{sorting}"));

    public static void TrackCharacterBreaktimeOpen(string breaktimeType) =>
        SendEventWithContext("cp_breaktime_show", ("breaktime_type", breaktimeType));

    public static void TrackCharacterOutfitUnlocked(string id, bool isDeal, string unlockSource) =>
        SendEventWithContext(
            "cp_char_outfit_unlock",
            ("outfit_id", id),
            ("outfit_placement", unlockSource),
            ("is_deal", isDeal)
        );

    /// <summary>Reports an opened chest with cards for heroes. <paramref name="cards"/> are the numbers of new cards.</summary>
    public static void TrackPowersChestOpened(
        Enum finalRarity,
        (int Common, int Rare, int Epic, int Legendary) cards,
        int rarityUpgrades,
        bool hasNewCharacter
    ) =>
        SendEventWithContext(
            "cp_chest_open",
            ("final_chest_rarity", $"{finalRarity}"),
            ("common_cards", $"{cards.Common}"),
            ("rare_cards", $"{cards.Rare}"),
            ("epic_cards", $"{cards.Epic}"),
            ("legendary_cards", $"{cards.Legendary}"),
            ("chest_upgrades", $"{rarityUpgrades}"),
            ("new_char", $"{hasNewCharacter}")
        );

    public static void TrackPowerupShopOpen() => SendPowerupShopEvent("shop_open");

    public static void TrackPowerupShopClosed() => SendPowerupShopEvent("shop_closed");

    public static void TrackBonusGameStarted() => TrackCustom("bonus_game_started");

    public static void TrackBonusGameEnded(int duration, int additionalDuration) =>
        SendEventWithContext(
            "bonus_game_ended",
            ("bonus_game_duration", duration),
            ("additional_bonus_game_duration", additionalDuration)
        );

    public static void TrackBonusGameRvPopupOpen() => TrackCustom("bonus_game_rv_popup_open");

    public static void TrackBonusGameRvPopupClosed(bool accepted) =>
        SendEventWithContext("bonus_game_rv_popup_closed", ("additional_time_gained", accepted));

    public static void TrackBattleRoyaleScreenOpened() => TrackCustom("battle_royale_screen_open");

    public static void TrackBattleRoyaleLeaderboardOpened() =>
        TrackCustom("battle_royale_leaderboard_open");

    static void SendWeeklyMissionEvent(
        string eventName,
        int dayIndex,
        string missionId,
        int target
    ) =>
        SendEventWithContextAndProperties(
            eventName,
            ("dayIndex", dayIndex),
            ("missionId", missionId),
            ("missionTarget", target)
        );

    static void SendAccountEvent(
        string eventName,
        string action,
        params ReadOnlySpan<(string, object)> extraProperties
    ) =>
        SendEventWithProperties(
            eventName,
            [
                ("user_action", action),
                ("platform", RuntimeInformation.RuntimeIdentifier),
                .. extraProperties,
            ]
        );

    static void SendPowerupShopEvent(string eventName) =>
        SendEventWithProperties(eventName, ("shop_name", "powerup_shop"));
}
