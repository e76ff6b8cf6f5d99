namespace Tolva2.Sdk;

/// <summary>Replaces ads, which the game does not have.</summary>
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
}
