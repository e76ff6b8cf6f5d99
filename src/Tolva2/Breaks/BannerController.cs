using Tolva2.Sdk;

namespace Tolva2.Breaks;

/// <summary>Decides whether an ad banner is requested. The game has no ads, so only the debug menu shows the result.</summary>
public sealed class BannerController : IService, IDisposable
{
    /// <summary>Seconds from the start of a match until it requests a banner. Very short matches request none.</summary>
    const float MatchBannerDelay = 0.6f;

    bool _isInGame;

    static Feature<UIBannerConfig> ScreenBannerFeature => FeatureManager.Configuration.UIBanner;

    static Feature<InGameBannerConfig> MatchBannerFeature =>
        FeatureManager.Configuration.InGameBanner;

    public void OnServiceInitialize()
    {
        if (ScreenBannerFeature.IsEnabled)
            ZandorHalvex.ShowBanner();
        EventBus.GameStartedAllModes += GameRunning;
        EventBus.GameFinishedAllModes += UIOpened;
        EventBus.RevivePopupOpened += UIOpened;
        EventBus.ReviveSuccess += GameRunning;
        EventBus.BreakTimePopUp += BreakTimeToggle;
        EventBus.BonusGameplayStartEnd += BonusGameplayStartEnd;
    }

    public void Dispose()
    {
        EventBus.GameStartedAllModes -= GameRunning;
        EventBus.GameFinishedAllModes -= UIOpened;
        EventBus.RevivePopupOpened -= UIOpened;
        EventBus.ReviveSuccess -= GameRunning;
        EventBus.BreakTimePopUp -= BreakTimeToggle;
        EventBus.BonusGameplayStartEnd -= BonusGameplayStartEnd;
    }

    void UIOpened(GameMode mode)
    {
        _isInGame = false;
        SetBannerVisible(ScreenBannerFeature.IsEnabled);
    }

    void GameRunning(GameMode mode)
    {
        _isInGame = true;
        if (!MatchBannerFeature.IsEnabled)
            ZandorHalvex.HideBanner();
        else
            DelayedCall.After(MatchBannerDelay, () =>
            {
                if (_isInGame)
                    ZandorHalvex.ShowBanner();
            });
    }

    static void BreakTimeToggle(bool isOpen) => SetBannerUnlessPermanent(!isOpen);

    static void BonusGameplayStartEnd(bool isStarted) => SetBannerUnlessPermanent(isStarted);

    /// <summary>Requests or hides the banner. Does nothing if the configuration wants a banner on all screens.</summary>
    static void SetBannerUnlessPermanent(bool isVisible)
    {
        if (!ScreenBannerFeature.Config.IsEnabled)
            SetBannerVisible(isVisible);
    }

    static void SetBannerVisible(bool isVisible)
    {
        if (isVisible)
            ZandorHalvex.ShowBanner();
        else
            ZandorHalvex.HideBanner();
    }
}
