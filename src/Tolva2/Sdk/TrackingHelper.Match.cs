namespace Tolva2.Sdk;

/// <summary>Statistics on matches, on the first steps of new players, and on what players earn and pay.</summary>
public static partial class TrackingHelper
{
    const string FirstStepsFunnel = "ftue_funnel";
    const int LastMatchInFunnel = 10;

    /// <summary>Numbers of the steps in the first three matches. Later matches do not report revives.</summary>
    static readonly (
        int Start,
        int ReviveStarted,
        int ReviveCompleted,
        int End
    )[] FirstMatchSteps = [(4, 5, 6, 7), (10, 11, 12, 13), (16, 17, 18, 20)];

    /// <summary>Reports a step that a new player has reached. Each step is reported only once, even after a restart.</summary>
    public static void TrackFunnel(string step, int position)
    {
        var key = $"{FirstStepsFunnel}{step}{position}";
        if (Preferences.Has(key))
            return;
        ZandorHalvex.TrackCustomEvent(
            "funnel",
            context: MakeDictionary([
                ("funnel_name", FirstStepsFunnel),
                ("step_name", step),
                ("step_position", position),
            ]),
            type: "app"
        );
        Preferences.Set(key, 1);
        PreferencesSaver.Save();
    }

    /// <summary>Reports a step that the player has reached in an event. Repeated steps are reported again.</summary>
    public static void TrackFunnel(string funnel, string step) =>
        ZandorHalvex.TrackCustomEvent(
            "funnel",
            context: MakeDictionary([("funnel_name", funnel), ("step_name", step)]),
            type: "app"
        );

    public static void TrackStartMatchFunnel()
    {
        var match = AnalyticsHelper.GetGameCount();
        if (match <= LastMatchInFunnel)
            TrackFunnel($"start_match_{match}", GetFirstMatchSteps(match)?.Start ?? 2 * match + 16);
    }

    public static void TrackGameFinishedFunnel()
    {
        var match = AnalyticsHelper.GetGameCount();
        if (match <= LastMatchInFunnel)
            TrackFunnel($"end_match_{match}", GetFirstMatchSteps(match)?.End ?? 2 * match + 15);
    }

    public static void TrackStartReviveFunnel()
    {
        var match = AnalyticsHelper.GetGameCount();
        if (GetFirstMatchSteps(match) is { } steps)
            TrackFunnel($"revive_started_{match}", steps.ReviveStarted);
    }

    public static void TrackReviveCompletedFunnel()
    {
        var match = AnalyticsHelper.GetGameCount();
        if (GetFirstMatchSteps(match) is { } steps)
            TrackFunnel($"revive_completed_{match}", steps.ReviveCompleted);
    }

    /// <summary>Reports that the player wanted to wait a few seconds for a revive, but cancelled the wait.</summary>
    public static void TrackReviveRvCancelled() => TrackCustom("revive_rv_cancelled");

    /// <summary>Reports a gain or, if the amount is negative, a payment.</summary>
    /// <param name="balance">What the player has of the currency after that.</param>
    public static void TrackTransaction(
        Currency currency,
        float amount,
        long balance,
        Placement placement,
        string? placementId = null
    )
    {
        if (currency == Currency.CO_Multiplier)
            currency = Currency.CO;
        ZandorHalvex.OnItemTransaction(
            new(
                $"{currency}",
                GetItemType(currency),
                Math.Abs(amount),
                amount > 0 ? "In" : "Out",
                $"{placement}",
                placementId,
                balance
            )
        );
    }

    /// <summary>Reports that the player can get a reward in return for waiting a few seconds.</summary>
    public static void TrackShowRVButton(Placement placement) =>
        SendEventWithContext("rewarded_button_shown", ("placement", $"{placement}"));

    public static void TrackColorPumpUse(
        bool isLocalPlayer,
        float share,
        int opponentsAlive,
        float matchSeconds
    ) =>
        SendEventWithContext(
            "pump_tower_used",
            ("is_local_player", isLocalPlayer),
            ("map_percentage_conquered", $"{share}"),
            ("opponents_alive_count", opponentsAlive),
            ("time_since_game_start", matchSeconds)
        );

    public static void TrackTowerUse(
        Enum towerType,
        float share,
        int opponentsAlive,
        float matchSeconds
    ) =>
        SendEventWithContext(
            "tower_used",
            ("tower_name", $"{towerType}"),
            ("map_percentage_conquered", $"{share}"),
            ("opponents_alive_count", opponentsAlive),
            ("time_since_game_start", matchSeconds)
        );

    static (int Start, int ReviveStarted, int ReviveCompleted, int End)? GetFirstMatchSteps(
        int match
    ) => match >= 1 && match <= FirstMatchSteps.Length ? FirstMatchSteps[match - 1] : null;

    static string GetItemType(Currency currency) =>
        currency switch
        {
            Currency.CO => "soft_currency",
            Currency.GE or Currency.SK => "hard_currency",
            Currency.FREE or Currency.RV or Currency.XP => "other",
            Currency.SKIN_COMMON_TOKEN
            or Currency.SKIN_RARE_TOKEN
            or Currency.SKIN_SPECIAL_TOKEN
            or Currency.SKIN_EPIC_TOKEN => "persistent",
            _ => "unknown",
        };
}
