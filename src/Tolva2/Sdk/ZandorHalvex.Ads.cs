using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Sdk;

/// <summary>
/// Replaces ads, which the game does not have. To get a reward, players wait a few seconds instead of watching a video.
/// </summary>
public static partial class ZandorHalvex
{
    public static bool IsBannerAvailable => false;

    /// <summary>Whether a banner would be visible now if the game had ads.</summary>
    public static bool IsAdBannerRequested { get; private set; }

    /// <summary>Raised when a tester pretends that an ad was shown, with its revenue. Any thread can raise it.</summary>
    public static event Action<double?>? AdImpressionTracked;

    public static void ShowBanner() => IsAdBannerRequested = true;

    public static void HideBanner() => IsAdBannerRequested = false;

    public static void TrackAdImpression(double? revenue) =>
        Safely.Raise(AdImpressionTracked, revenue);

    /// <summary>Whether a full-screen ad could be shown. Always false, unless a tester changes it.</summary>
    public static bool IsInterstitialAvailable { get; internal set; }

    public static void ShowInterstitial(
        Action<bool>? onComplete,
        bool ignoreConditions,
        string interstitialType
    ) => onComplete?.Invoke(false);

    public static bool IsRewardedVideoAvailable =>
        ServiceController.TryGet<UIController>()?.HasViewConfig(typeof(RewardedBreakView)) == true;

    /// <summary>Calls back immediately, with whether the player can get a reward for waiting a few seconds.</summary>
    public static void SubscribeOnRewardedVideoLoaded(Action<bool> callback) =>
        callback(IsRewardedVideoAvailable);

    public static void UnSubscribeOnRewardedVideoLoaded(Action<bool> callback) { }

    /// <summary>Lets the player wait a few seconds for a reward. Calls back once, with whether the reward was earned.</summary>
    public static void ShowRewardedVideo(
        Action<bool>? onComplete,
        string rewardedType,
        string? tipTranslationKey = null
    )
    {
        LogCrashReportingMessage($"Break for {rewardedType}");
        if (
            IsRewardedVideoAvailable
            && ServiceController.Get<UIController>().GetPopupSync<RewardedBreakView>() is { } pause
        )
            pause.Show(onComplete, tipTranslationKey);
        else
            onComplete?.Invoke(false);
    }
}
