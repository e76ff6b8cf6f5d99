using Tolva2.Debugging;
using Tolva2.Journey;

namespace Tolva2.Match;

/// <summary>
/// Base class for services that decide how large the arena is. The area of the country's outline is multiplied by
/// <see cref="GetScaleFactor"/>.
/// </summary>
public abstract class AbstractLevelSizeController : IService
{
    public abstract float GetScaleFactor();
}

/// <summary>Makes the arenas of large countries larger.</summary>
public sealed class DefaultLevelSizeController : AbstractLevelSizeController
{
    const float ScaleWithoutCountry = 0.5f;
    const float SmallestCountrySize = 1.76f;
    const float LargestCountrySize = 32.75f;

    public override float GetScaleFactor()
    {
        var config = FeatureManager.Configuration.ReducedLevelSize.Config;
        if (config.UniformScale)
            return config.UniformMultiplier;
        if (
            ServiceController.Get<WorldJourneyAdapter>().CurrentPlayerPlayingCountry
            is not { } country
        )
            return ScaleWithoutCountry;
        var size = Maths.InverseLerp(
            SmallestCountrySize,
            LargestCountrySize,
            country.BoundsSizeMagnitude
        );
        return Maths.Lerp(config.RangeMultiplierMin, config.RangeMultiplierMax, size);
    }
}

/// <summary>Uses the size that a tester has set.</summary>
public sealed class DebugLevelSizeController : AbstractLevelSizeController
{
    public float ScaleFactor { get; set; } = 1;

    public override float GetScaleFactor() =>
        ScaleFactor
        * (
            ServiceController
                .Get<WorldJourneyAdapter>()
                .CurrentPlayerPlayingCountry?.ArenaSizeFactor
            ?? 1
        );
}

/// <summary>
/// Chooses the service that decides how large the arena is. If a tester changes the size, the arena is rebuilt.
/// </summary>
public sealed class LevelSizeProvider : AbstractServiceProvider, IDebuggable, IDisposable
{
    readonly CachedService<DynamicDifficultyController> _difficulty = new();

    AbstractLevelSizeController? _instance;

    public bool IsDebugSizeEnabled { get; set; }

    public override Type BindingType => typeof(AbstractLevelSizeController);

    public override bool IsLazy => false;

    public override void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Level Size");

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        var debug = ServiceController.Get<DebugLevelSizeController>();
        group.ToggleField("Enable Debug", IsDebugSizeEnabled, SetDebugSizeEnabled);
        group.FloatField("Apply Scale Factor", debug.ScaleFactor, SetDebugArenaScale);
        group.LabelField("Scale Factor", () => $"{_instance?.GetScaleFactor():0.###}");

        void SetDebugArenaScale(float arenaScale)
        {
            debug.ScaleFactor = arenaScale;
            if (IsDebugSizeEnabled)
                Rebuild();
        }
    }

    public override IService Get()
    {
        var (before, wanted) = (_instance, Choose());
        _instance = wanted;
        // If dynamic difficulty has just been unlocked, the player may be in a match. Only the next arena gets the new size.
        var isKept =
            before is null or DefaultLevelSizeController && wanted is not DebugLevelSizeController;
        if (before != wanted && !isKept)
            Rebuild();
        return wanted;
    }

    AbstractLevelSizeController Choose()
    {
        if (IsDebugSizeEnabled)
            return ServiceController.Get<DebugLevelSizeController>();
        return _difficulty.Get().IsEnabled
            ? ServiceController.Get<DynamicLevelSizeController>()
            : ServiceController.Get<DefaultLevelSizeController>();
    }

    void SetDebugSizeEnabled(bool isEnabled)
    {
        IsDebugSizeEnabled = isEnabled;
        ServiceController.InvalidateCachedServices();
        Get();
    }

    static void Rebuild() =>
        ServiceController.TryGet<CountryShapesController>()?.RebuildCountryShape(force: true);
}
