using Tolva2.Sdk;

namespace Tolva2.Boot;

/// <summary>Reads the configuration of all features.</summary>
public sealed class ABTestLoader : IService
{
    const int StoreFirstAppearance = 3;

    public void OnServiceInitialize()
    {
        TrackingHelper.TrackFunnel("open_app", 0);
        ZandorHalvex.SetCrashReportingUserId(AnalyticsHelper.GetUserId());
        ZandorHalvex.LogCrashReportingMessage("AB Test Loader Start");
        TrackingHelper.TrackFunnel("zh_init_finished", 1);
        try
        {
            FeatureManager.Initialize(AnalyticsHelper.GetGameCount);
            FeatureManager.ReadConfiguration();
        }
        catch (Exception e)
        {
            Log.Error("Failed to load remote configs, fallback to defaults", e);
        }
        InitializeConfiguration();
    }

    static void InitializeConfiguration()
    {
        var features = FeatureManager.Configuration;
        // With country milestones, the shop appears after 3 matches, whatever its own configuration says.
        if (features.CountryMilestones.IsEnabled)
            features.IAPStore.Config.FirstTimeAppearance = StoreFirstAppearance;
        GameWindow.KeepsScreenOn = features.ScreenAlwaysOn.IsEnabled;
        FeatureManager.IsInitialized = true;
    }
}
