using Tolva2.Audio;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Engagement;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Breaks;

/// <summary>Gives the player rewards in return for waiting a few seconds or for a ticket.</summary>
public sealed class ZandorHalvexWrapper : IService, IDebuggable, IDisposable
{
    const string FailedToast = "Oops! The reward couldn’t be granted.<br>Please try again.";

    static event Action<bool>? OnSkipItsAvailable;

    /// <summary>Whether testers want rewards for waiting to be available, or null to use the real state.</summary>
    bool? _availabilityOverride;

    public bool IsRVOrSkipItsAvailable =>
        HasTicket || (_availabilityOverride ?? IsRewardedVideoAvailable);

    public static bool IsRewardedVideoAvailable =>
        ServiceController.TryGet<UIController>()?.HasViewConfig(typeof(RewardedBreakView)) == true;

    /// <summary>Whether the player has a ticket. If so, the next reward costs a ticket instead of a wait.</summary>
    public static bool HasTicket =>
        FeatureManager.Configuration.SkipItsConfig.IsEnabled
        && CurrenciesController.GetCurrency(Currency.SK) > 0;

    public void OnServiceInitialize()
    {
        CurrenciesController.OnCurrencyChanged += CurrencyChanged;
        ServiceController.Get<TolvaDebugger>().Add(this, "Short Breaks");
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

    /// <summary>Spends a ticket if the player has one. Otherwise makes the player wait a few seconds for the reward.</summary>
    /// <param name="onComplete">Called once, with true if the player has earned the reward.</param>
    /// <param name="source">Element from which the spent ticket rises, or null for the middle of the screen.</param>
    /// <param name="tipTranslationKey">The tip that the player can read while waiting, or null for a random one.</param>
    public void ShowRVOrConsumeSkipIts(
        Action<bool>? onComplete,
        Placement placement,
        Element? source = null,
        string? tipTranslationKey = null
    )
    {
        if (HasTicket)
        {
            SpendTicket(placement, source);
            onComplete?.Invoke(true);
        }
        else
            StartRewardedBreak(onComplete, placement, tipTranslationKey);
    }

    /// <summary>Makes the player wait a few seconds for a reward, even if they have a ticket.</summary>
    public static void StartRewardedBreak(
        Action<bool>? onComplete,
        Placement placement,
        string? tipTranslationKey = null
    )
    {
        Feedback.Play("RV");
        TrackingHelper.TrackTransaction(Currency.RV, 1, balance: 0, placement, "");
        CountAdImpression();
        ShowRewardedVideo(
            isEarned =>
            {
                if (!isEarned)
                    ShowRewardFailedToast();
                onComplete?.Invoke(isEarned);
            },
            $"{placement}",
            tipTranslationKey
        );
    }

    /// <summary>Lets the player wait a few seconds for a reward. Calls back once, with whether the reward was earned.</summary>
    public static void ShowRewardedVideo(
        Action<bool>? onComplete,
        string rewardedType,
        string? tipTranslationKey = null
    )
    {
        ZandorHalvex.LogCrashReportingMessage($"Break for {rewardedType}");
        if (
            IsRewardedVideoAvailable
            && ServiceController.Get<UIController>().GetPopupSync<RewardedBreakView>() is { } pause
        )
            pause.Show(onComplete, tipTranslationKey);
        else
            onComplete?.Invoke(false);
    }

    /// <summary>
    /// Called between two matches, where a full-screen ad could appear. The game has no ads, so nothing is shown.
    /// </summary>
    /// <param name="onComplete">Always called at once. The game continues whether the value is true or false.</param>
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

    /// <summary>Calls back now with whether rewards are available, and again when this may have changed.</summary>
    public void SubscribeOnRVOrSkipItsAvailable(Action<bool> callback)
    {
        OnSkipItsAvailable += callback;
        callback(IsRVOrSkipItsAvailable);
    }

    public void UnsubscribeOnRVOrSkipItsAvailable(Action<bool> callback) =>
        OnSkipItsAvailable -= callback;

    /// <summary>Spends a ticket. Errors are only logged, so that the player gets the reward in any case.</summary>
    static void SpendTicket(Placement placement, Element? source)
    {
        Safely.Run(
            () => CurrenciesController.SpendCurrency(Currency.SK, 1, placement),
            "Taking a ticket from the player"
        );
        Safely.Run(
            () =>
                ServiceController
                    .Get<ToastController>()
                    .ShowSkipItsRemoval(source?.Object.Position),
            "Showing the spent ticket"
        );
    }

    static void CountAdImpression() =>
        ServiceController.Get<UserQualityController>().IncreaseAdImpressions();

    void OverrideBreakAvailability(bool? areAvailable)
    {
        _availabilityOverride = areAvailable;
        Safely.Raise(OnSkipItsAvailable, IsRVOrSkipItsAvailable);
    }

    static void ShowRewardFailedToast()
    {
        if (FeatureManager.Configuration.RvUxImprovements.IsEnabled)
            ServiceController
                .Get<ToastController>()
                .ShowLocalizedToast("VideoFailedToast", FailedToast);
    }

    static void CurrencyChanged(CurrencyChange change)
    {
        if (change is { Currency: Currency.SK, Balance: > 0 })
            Safely.Raise(OnSkipItsAvailable, true);
    }
}
