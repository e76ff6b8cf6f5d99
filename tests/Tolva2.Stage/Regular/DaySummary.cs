using System.Diagnostics;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>Statistics of a day on which the player has played some matches, printed as a line of JSON.</summary>
sealed class DaySummary
{
    const string LinePrefix = "day ";
    const string CountryLostEvent = "country_lost";

    readonly ContentCoverage _contentCoverage = new();

    public int Matches { get; set; }

    /// <summary>Number of countries that the player has conquered since the first day.</summary>
    public int Countries { get; set; }

    /// <summary>Number of countries that opponents have taken from the player on this day.</summary>
    public int CountriesLost { get; set; }

    public long CoinsEarned { get; set; }
    public long CoinsSpent { get; set; }
    public long GemsEarned { get; set; }
    public long GemsSpent { get; set; }
    public int RewardedBreaks { get; set; }

    /// <summary>Sum of the player's land at the end of each match, in percent of the arena.</summary>
    public float TotalLandPercent { get; set; }

    public float SecondsInMatch { get; set; }

    /// <summary>Seconds from the start of the process until the first screen was open.</summary>
    public double SecondsToStart { get; set; }

    /// <summary>How long it took to load the saved state.</summary>
    public double MillisecondsToLoad { get; set; }

    public long SaveFileBytes { get; set; }

    /// <summary>Content that the player has not come across. See <see cref="ContentCoverage"/>.</summary>
    public string[] MissedContent { get; set; } = [];

    /// <summary>Starts counting matches, payments and content.</summary>
    public static DaySummary StartCounting()
    {
        var day = new DaySummary();
        ZandorHalvex.EventTracked += day._contentCoverage.MarkContentSeen;
        EventBus.CoreMatchFinished += day.CountMatch;
        ZandorHalvex.EventTracked += day.CountPayment;
        return day;
    }

    /// <summary>Call this as soon as the first screen is open.</summary>
    public void RecordStartupDurations()
    {
        using var process = Process.GetCurrentProcess();
        SecondsToStart = (DateTime.Now - process.StartTime).TotalSeconds;
        MillisecondsToLoad = ScriptedRun.SaveFileLoadDuration.TotalMilliseconds;
    }

    public void Print()
    {
        Countries = ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount;
        MissedContent = _contentCoverage.FindMissedContent();
        Console.WriteLine(LinePrefix + Json.Serialize(this));
    }

    public static DaySummary? Parse(string output) =>
        Array.Find(output.Split('\n'), line => line.StartsWith(LinePrefix)) is { } line
            ? Json.Parse<DaySummary>(line[LinePrefix.Length..])
            : null;

    void CountMatch(int landPercent)
    {
        Matches++;
        TotalLandPercent += landPercent;
        SecondsInMatch += ServiceController.Get<GameplayController>().MatchDurationInSeconds;
    }

    void CountPayment(AnalyticsEvent analyticsEvent)
    {
        if (analyticsEvent.Name == CountryLostEvent)
            CountriesLost++;
        if (analyticsEvent.Properties is not ItemTransactionParameters payment)
            return;
        var (isIncome, units) = (payment.Transaction == "In", Math.Abs((long)payment.Units));
        switch (payment.Item)
        {
            case nameof(Currency.CO) when isIncome:
                CoinsEarned += units;
                break;
            case nameof(Currency.CO):
                CoinsSpent += units;
                break;
            case nameof(Currency.GE) when isIncome:
                GemsEarned += units;
                break;
            case nameof(Currency.GE):
                GemsSpent += units;
                break;
            case nameof(Currency.RV):
                RewardedBreaks++;
                break;
        }
    }
}
