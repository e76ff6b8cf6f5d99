using Tolva2.Screens;

namespace Tolva2.LevelEnd;

/// <summary>Shows what a match brought.</summary>
[StandIn("the end of a match")]
public sealed class LevelEndController : IService, IDisposable
{
    public void OnServiceInitialize() => EventBus.CoreMatchFinished += OnCoreMatchFinished;

    public void Dispose() => EventBus.CoreMatchFinished -= OnCoreMatchFinished;

    static void OnCoreMatchFinished(int percent) => ServiceController.Get<HomeController>()?.Open();
}
