using Tolva2.Audio;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>The golden shield, which the player can buy. It protects all their countries from attacks for a few days.</summary>
[UnusedInGame(
    nameof(OnGoldenShieldBecomeActive),
    Reason = "other code reads IsGoldenShieldActive when it needs it"
)]
public sealed class WorldGoldenShieldController : Component, IService
{
    readonly CachedService<WorldSimulationController> _simulation = new();

    public event Action<bool>? OnGoldenShieldBecomeActive;

    public bool IsGoldenShieldActive { get; private set; }

    public DateTime GoldenShieldActivatedTime { get; private set; }

    public static TimeSpan Duration => TimeSpan.FromSeconds(Feature.Config.DurationInSeconds);

    /// <summary>Remaining time of the golden shield. Negative after its end.</summary>
    public TimeSpan MissingTime => Duration - (WorldClock.UtcNow - GoldenShieldActivatedTime);

    static Feature<GoldenShieldConfig> Feature => FeatureManager.Configuration.GoldenShield;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    public void OnServiceInitialize()
    {
        // A shield that was paid for keeps its effect, even if the player has played fewer matches than new buyers need.
        IsGoldenShieldActive = DataModel.IsGoldenShieldActive && Feature.Config.IsEnabled;
        GoldenShieldActivatedTime = DataModel.GoldenShieldActivatedTime.UtcDateTime;
        _simulation.Get().SetGoldenShieldActive(IsGoldenShieldActive);
    }

    /// <summary>Starts the golden shield with its full duration, or ends it.</summary>
    /// <param name="silently">True to raise no event and play no sound.</param>
    public void SetActivated(bool isActivated, bool silently)
    {
        IsGoldenShieldActive = isActivated;
        if (isActivated)
            GoldenShieldActivatedTime = WorldClock.UtcNow;
        DataModel.IsGoldenShieldActive = isActivated;
        DataModel.GoldenShieldActivatedTime = new(GoldenShieldActivatedTime);
        DataModel.Save();
        _simulation.Get().SetGoldenShieldActive(isActivated);
        if (!silently)
        {
            Safely.Raise(OnGoldenShieldBecomeActive, isActivated);
            Feedback.Play("ConfettiBig");
        }
        TrackingHelper.OnGoldenShieldActivationChanged(isActivated);
    }

    protected override void OnUpdate()
    {
        if (!IsGoldenShieldActive)
            return;
        if (WorldClock.IsInFuture(GoldenShieldActivatedTime))
            SetActivated(isActivated: true, silently: true);
        if (MissingTime <= TimeSpan.Zero)
            SetActivated(isActivated: false, silently: false);
    }
}
