using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>What the map does when a continent is unlocked: its coasts flash, and its countries come up in a wave.</summary>
public sealed class WorldContinentMapView : Component, IService
{
    /// <summary>Says which continent it will be.</summary>
    public void StartUnlockAnimation(WorldV3PendingContinentUnlockModel pending) { }

    public void PlayFlashAnimation() { }

    /// <summary>The wave, from the middle of the map outwards.</summary>
    public Task PlayContinentUnlockAnimation(WorldV3PendingContinentUnlockModel pending) =>
        Task.CompletedTask;

    public Task StopFlashAnimation() => Task.CompletedTask;
}
