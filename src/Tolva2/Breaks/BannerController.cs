using Tolva2.Sdk;

namespace Tolva2.Breaks;

/// <summary>Says when there would be a banner below the screens, and when below a match.</summary>
public sealed class BannerController : IService, IDisposable
{
    /// <summary>A match that is over sooner never had one.</summary>
    const float SecondsIntoMatch = 0.6f;

    bool _isInGame;

    static Feature<UIBannerConfig> OfScreens => FeatureManager.Configuration.UIBanner;

    static Feature<InGameBannerConfig> OfMatches => FeatureManager.Configuration.InGameBanner;

    public void OnServiceInitialize()
    {
        if (OfScreens.IsEnabled)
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
        Show(OfScreens.IsEnabled);
    }

    void GameRunning(GameMode mode)
    {
        _isInGame = true;
        if (!OfMatches.IsEnabled)
            ZandorHalvex.HideBanner();
        else
            DelayedCall.After(SecondsIntoMatch, () =>
            {
                if (_isInGame)
                    ZandorHalvex.ShowBanner();
            });
    }

    static void BreakTimeToggle(bool isOpen) => ShowUnlessAlways(!isOpen);

    static void BonusGameplayStartEnd(bool isStarted) => ShowUnlessAlways(isStarted);

    /// <summary>Whoever wants a banner on all screens has it there, too.</summary>
    static void ShowUnlessAlways(bool isShown)
    {
        if (!OfScreens.Config.IsEnabled)
            Show(isShown);
    }

    static void Show(bool isShown)
    {
        if (isShown)
            ZandorHalvex.ShowBanner();
        else
            ZandorHalvex.HideBanner();
    }
}
