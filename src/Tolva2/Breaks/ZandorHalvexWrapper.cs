using Tolva2.Audio;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Engagement;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Breaks;

/// <summary>Gives the player something for a short break, or for a ticket.</summary>
public sealed class ZandorHalvexWrapper : IService, IDebuggable, IDisposable
{
    const string FailedToast = "Oops! The reward couldn’t be granted.<br>Please try again.";

    static event Action<bool>? OnSkipItsAvailable;

    /// <summary>What a tester says about breaks, whether or not there are any.</summary>
    bool? _availabilityOverride;

    public bool IsRVOrSkipItsAvailable =>
        HasTicket || (_availabilityOverride ?? ZandorHalvex.IsRewardedVideoAvailable);

    /// <summary>Tickets go first: the player pays with one instead of a break.</summary>
    public static bool HasTicket =>
        FeatureManager.Configuration.SkipItsConfig.IsEnabled
        && CurrenciesController.GetCurrency(Currency.SK) > 0;

    public void OnServiceInitialize()
    {
        CurrenciesController.OnCurrencyChanged += CurrencyChanged;
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Short Breaks");
    }

    public void Dispose()
    {
        CurrenciesController.OnCurrencyChanged -= CurrencyChanged;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
        ZandorHalvex.IsInterstitialAvailable = false;
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField(
            "Override RV availability",
            _availabilityOverride is not null,
            isOn => OverrideBreakAvailability(isOn ? IsRVOrSkipItsAvailable : null),
            () => _availabilityOverride is not null
        );
        group.ToggleField(
            "Is RV available",
            IsRVOrSkipItsAvailable,
            isOn => OverrideBreakAvailability(isOn),
            () => IsRVOrSkipItsAvailable
        );
        group.ToggleField("Breaks after kills", ZandorHalvex.IsInterstitialAvailable, isOn =>
            ZandorHalvex.IsInterstitialAvailable = isOn
        );
        group.LabelField("Banner", () =>
            ZandorHalvex.IsAdBannerRequested ? "Would be there" : "None"
        );
    }

    /// <param name="onComplete">Called once, with whether the reward was earned.</param>
    /// <param name="source">Where a ticket is seen to go.</param>
    /// <param name="tip">To be read in the break.</param>
    public void ShowRVOrConsumeSkipIts(
        Action<bool>? onComplete,
        Placement placement,
        Element? source = null,
        GameplayTip? tip = null
    )
    {
        if (HasTicket)
        {
            SpendTicket(placement, source);
            onComplete?.Invoke(true);
        }
        else
            StartRewardedBreak(onComplete, placement, tip);
    }

    /// <summary>The same for those things for which no ticket stands in.</summary>
    public static void StartRewardedBreak(
        Action<bool>? onComplete,
        Placement placement,
        GameplayTip? tip = null
    )
    {
        Feedback.Play("RV");
        TrackingHelper.TrackTransaction(Currency.RV, 1, placement, "");
        CountAdImpression();
        ZandorHalvex.ShowRewardedVideo(
            isEarned =>
            {
                if (!isEarned)
                    ShowRewardFailedToast();
                onComplete?.Invoke(isEarned);
            },
            $"{placement}",
            tip
        );
    }

    /// <summary>Between two matches, where others advertise. The first matches are not even asked for.</summary>
    /// <param name="onComplete">Always called; whatever it hears, the game goes on.</param>
    public static void ShowInterstitial(
        Action<bool>? onComplete,
        bool ignoreConditions,
        string interstitialType
    )
    {
        var grace = FeatureManager.Configuration.FSGracePeriodConfig;
        if (
            !ignoreConditions
            && grace.IsEnabled
            && AnalyticsHelper.GetGameCount() < grace.Config.FSDisabledUntilMatch
        )
        {
            onComplete?.Invoke(true);
            return;
        }
        CountAdImpression();
        ZandorHalvex.ShowInterstitial(onComplete, ignoreConditions, interstitialType);
    }

    /// <summary>Calls back at once, and again whenever that changes.</summary>
    public void SubscribeOnRVOrSkipItsAvailable(Action<bool> callback)
    {
        OnSkipItsAvailable += callback;
        callback(IsRVOrSkipItsAvailable);
    }

    public void UnsubscribeOnRVOrSkipItsAvailable(Action<bool> callback) =>
        OnSkipItsAvailable -= callback;

    /// <summary>Once the ticket is spent the reward is due, whatever else fails.</summary>
    static void SpendTicket(Placement placement, Element? source)
    {
        Safely.Run(
            () => CurrenciesController.SpendCurrency(Currency.SK, 1, placement),
            "Paying with a ticket"
        );
        Safely.Run(
            () =>
                ServiceController
                    .TryGet<ToastController>()
                    ?.ShowSkipItsRemoval(source?.Object.Position),
            "Showing the ticket"
        );
    }

    static void CountAdImpression() =>
        ServiceController.TryGet<UserQualityController>()?.IncreaseAdImpressions();

    void OverrideBreakAvailability(bool? areAvailable)
    {
        _availabilityOverride = areAvailable;
        Safely.Raise(OnSkipItsAvailable, IsRVOrSkipItsAvailable);
    }

    static void ShowRewardFailedToast()
    {
        if (FeatureManager.Configuration.RvUxImprovements.IsEnabled)
            ServiceController
                .TryGet<ToastController>()
                ?.ShowLocalizedToast("VideoFailedToast", FailedToast);
    }

    static void CurrencyChanged(CurrencyChange change)
    {
        if (change is { Currency: Currency.SK, Balance: > 0 })
            Safely.Raise(OnSkipItsAvailable, true);
    }
}
