using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Sdk;

/// <summary>
/// The breaks that stand in for advertisements, since nobody advertises on a desktop. What would be earned with a video is
/// earned with a short break.
/// </summary>
public static partial class ZandorHalvex
{
    public static bool IsBannerAvailable => false;

    /// <summary>Whether there would be one now.</summary>
    public static bool IsAdBannerRequested { get; private set; }

    /// <summary>An advertisement was seen, and brought so much; any thread may tell. Only testers do.</summary>
    public static event Action<double?>? AdImpressionTracked;

    public static void ShowBanner() => IsAdBannerRequested = true;

    public static void HideBanner() => IsAdBannerRequested = false;

    public static void TrackAdImpression(double? revenue) =>
        Safely.Raise(AdImpressionTracked, revenue);

    /// <summary>Only testers can pretend that.</summary>
    public static bool IsInterstitialAvailable { get; internal set; }

    public static void ShowInterstitial(
        Action<bool>? onComplete,
        bool ignoreConditions,
        string interstitialType
    ) => onComplete?.Invoke(false);

    public static bool IsRewardedVideoAvailable =>
        ServiceController.TryGet<UIController>()?.HasViewConfig(typeof(RewardedBreakView)) == true;

    /// <summary>Calls back at once with whether there is something to watch, and again when that changes.</summary>
    public static void SubscribeOnRewardedVideoLoaded(Action<bool> callback) =>
        callback(IsRewardedVideoAvailable);

    public static void UnSubscribeOnRewardedVideoLoaded(Action<bool> callback) { }

    /// <summary>Calls back once, with whether the reward was earned.</summary>
    public static void ShowRewardedVideo(
        Action<bool>? onComplete,
        string rewardedType,
        GameplayTip? tip = null
    )
    {
        LogCrashReportingMessage($"Break for {rewardedType}");
        if (
            IsRewardedVideoAvailable
            && ServiceController.TryGet<UIController>()?.GetPopupSync<RewardedBreakView>()
                is { } pause
        )
            pause.Show(onComplete, tip);
        else
            onComplete?.Invoke(false);
    }
}
