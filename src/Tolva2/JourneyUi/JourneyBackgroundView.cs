using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>The country that is being filled, as a slab behind the home screen and the end of a match.</summary>
[StandIn("the journey")]
public sealed class JourneyBackgroundView : Component, IService
{
    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    public void SetCountry(WorldV3CountryModel country) { }

    /// <param name="progress">From 0 to 1.</param>
    public void SetProgress(float progress, bool updateMinimum, float duration) { }

    public void SetIsOwnedByEnemy(bool isOwnedByEnemy) { }

    /// <param name="to">From 0 to 1.</param>
    public Task AnimateProgress(float to, float duration, Ease easing) => Task.CompletedTask;
}
