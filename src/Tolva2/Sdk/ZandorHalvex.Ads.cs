namespace Tolva2.Sdk;

/// <summary>Nobody advertises on a desktop: nothing is ever shown, and whoever waits for an end gets it at once.</summary>
public static partial class ZandorHalvex
{
    public static bool IsBannerAvailable => false;

    public static void ShowBanner() { }

    public static void HideBanner() { }

    public static bool IsInterstitialAvailable => false;

    public static bool AreInterstitialDisplayConditionsMet => false;

    public static void ShowInterstitial(
        Action<bool>? onComplete,
        bool ignoreConditions,
        string interstitialType
    ) => onComplete?.Invoke(false);

    [StandIn("a short break of our own")]
    public static bool IsRewardedVideoAvailable => false;

    /// <summary>Calls back at once with whether there is something to watch, and again when that changes.</summary>
    public static void SubscribeOnRewardedVideoLoaded(Action<bool> callback) =>
        callback(IsRewardedVideoAvailable);

    public static void UnSubscribeOnRewardedVideoLoaded(Action<bool> callback) { }

    /// <summary>Calls back once, with whether the reward was earned.</summary>
    [StandIn("a short break of our own")]
    public static void ShowRewardedVideo(Action<bool>? onComplete, string rewardedType) =>
        onComplete?.Invoke(false);
}
