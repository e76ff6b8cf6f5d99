using Tolva2.Sdk;

namespace Tolva2.Breaks;

/// <summary>Says when there would be a banner below the screens, and when below a match.</summary>
public sealed class BannerController : IService, IDisposable
{
    /// <summary>A match that is over sooner never had one.</summary>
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
        Show(ScreenBannerFeature.IsEnabled);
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

    /// <summary>Whoever wants a banner on all screens has it there, too.</summary>
    static void SetBannerUnlessPermanent(bool isVisible)
    {
        if (!ScreenBannerFeature.Config.IsEnabled)
            Show(isVisible);
    }

    static void Show(bool isVisible)
    {
        if (isVisible)
            ZandorHalvex.ShowBanner();
        else
            ZandorHalvex.HideBanner();
    }
}
