using System.Diagnostics;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>What some matches in a row brought.</summary>
sealed class DaySummary
{
    const string LinePrefix = "day ";
    const string CountryLostEvent = "country_lost";

    readonly ContentCoverage _contentCoverage = new();

    public int Matches { get; set; }

    /// <summary>Conquered since the game was new.</summary>
    public int Countries { get; set; }

    /// <summary>Those that opponents took back.</summary>
    public int Lost { get; set; }

    public long CoinsEarned { get; set; }
    public long CoinsSpent { get; set; }
    public long GemsEarned { get; set; }
    public long GemsSpent { get; set; }
    public int Breaks { get; set; }

    /// <summary>Of all matches together, each as it ended.</summary>
    public float Percent { get; set; }

    public float SecondsInMatch { get; set; }

    /// <summary>Until the first screen could be used, and what of that the saved state took.</summary>
    public double SecondsToStart { get; set; }
    public double MillisecondsToLoad { get; set; }

    public long SaveBytes { get; set; }

    /// <summary>What did not come up, of all that there is.</summary>
    public string[] Missed { get; set; } = [];

    /// <summary>Counts from now on.</summary>
    public static DaySummary StartCounting()
    {
        var day = new DaySummary();
        ZandorHalvex.EventTracked += day._contentCoverage.MarkContentSeen;
        EventBus.CoreMatchFinished += day.CountMatch;
        ZandorHalvex.EventTracked += day.CountPayment;
        return day;
    }

    /// <summary>The game has begun.</summary>
    public void RecordStartupDurations()
    {
        using var process = Process.GetCurrentProcess();
        SecondsToStart = (DateTime.Now - process.StartTime).TotalSeconds;
        MillisecondsToLoad = ScriptedRun.SaveFileLoadDuration.TotalMilliseconds;
    }

    public void Print()
    {
        Countries = ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount;
        Missed = _contentCoverage.FindMissedContent();
        Console.WriteLine(LinePrefix + Json.Serialize(this));
    }

    public static DaySummary? Parse(string output) =>
        Array.Find(output.Split('\n'), line => line.StartsWith(LinePrefix)) is { } line
            ? Json.Parse<DaySummary>(line[LinePrefix.Length..])
            : null;

    void CountMatch(int landPercent)
    {
        Matches++;
        Percent += landPercent;
        SecondsInMatch += ServiceController.Get<GameplayController>().MatchDurationInSeconds;
    }

    void CountPayment(AnalyticsEvent analyticsEvent)
    {
        if (analyticsEvent.Name == CountryLostEvent)
            Lost++;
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
                Breaks++;
                break;
        }
    }
}
