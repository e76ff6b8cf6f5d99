using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.SeasonPass;

namespace Tolva2.Stage;

/// <summary>Records which events, seasons, missions, offers and chests a player comes across in a year.</summary>
sealed class ContentCoverage
{
    /// <summary>Analytics names of everything that the player can take or buy outside matches.</summary>
    static readonly Placement[] Offers =
    [
        Placement.store_free,
        Placement.store_purchase,
        Placement.shop_buy_cards,
        Placement.shop_buy_chest,
        Placement.special_offer,
        Placement.character_outfits,
        Placement.skin_shop_v2,
        Placement.golden_shield,
        Placement.worldv3_claim,
        Placement.endless_reward,
        Placement.chest_room,
        Placement.season_pass_daily_bonus,
    ];

    /// <summary>Analytics names of everything that gives chests.</summary>
    static readonly string[] ChestSources =
    [
        "gameplaymilestones",
        "iap_store",
        "season_pass_milestone",
        "season_pass_daily_bonus",
        "xp_road_rankup",
        "kill_to_win",
        "collect_to_win",
        "chest_room",
        "invite_friends",
    ];

    readonly HashSet<string> _seen = [];

    static IEnumerable<string> AllContent =>
        [
            .. Events.Select(config => $"event {config.GetEventId()}"),
            .. Enumerable.Range(1, Season.Count).Select(index => $"season {index}"),
            .. SeasonMissionKind.All.Where(IsConfigured).Select(kind => $"mission {kind.Id}"),
            .. Offers.Select(offer => $"offer {offer}"),
            .. Enum.GetValues<CharacterRarityType>().Select(rarity => $"chest {rarity}"),
            .. ChestSources.Select(giver => $"chest from {giver}"),
        ];

    static IEnumerable<EventConfig> Events =>
        EventsController.Events.Where(config => config.IsEnabled);

    static SeasonPassConfig SeasonPass => FeatureManager.Configuration.SeasonPass.Config;

    public string[] FindMissedContent()
    {
        foreach (var config in Events)
            if (EventsController.IsEventActive(config.GetEventId()))
                _seen.Add($"event {config.GetEventId()}");
        if (ServiceController.TryGet<SeasonPassManager>() is { FtueValidated: true } pass)
            _seen.Add($"season {pass.Season.Index}");
        return [.. AllContent.Except(_seen)];
    }

    public void MarkContentSeen(AnalyticsEvent analyticsEvent)
    {
        if (analyticsEvent.Properties is ItemTransactionParameters payment)
            _seen.Add($"offer {payment.Placement}");
        else if (analyticsEvent.Context is IReadOnlyDictionary<string, object> about)
            _seen.Add(
                analyticsEvent.Name switch
                {
                    "season_mission_init" => $"mission {about["mission_id"]}",
                    "cp_chest_open" => $"chest {about["final_chest_rarity"]}",
                    "new_item" => $"{about["name"]} from {about["source"]}",
                    _ => analyticsEvent.Name,
                }
            );
    }

    static bool IsConfigured(SeasonMissionKind kind) =>
        !kind.IsClassic
        && Json.Parse<Dictionary<string, int[]>>(SeasonPass.MissionsRequirements)!
            .GetValueOrDefault(kind.Id, [])
            .Any(goal => goal > 0);
}
