using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Boot;

/// <summary>
/// Starts a match at once when the game is launched for the first time, if this is configured. The player's character stands
/// still until the first input.
/// </summary>
public sealed class SkipMainMenuController : IService, IDisposable
{
    const string MovementLockKey = nameof(SkipMainMenuController);

    readonly CachedService<ZoneManager> _characters = new();

    public static bool IsEnabled =>
        FeatureManager.Configuration.SkipMainMenuOnFirstLaunch.IsEnabled;

    public void OnServiceInitialize() => EventBus.GameModeLoaded += OnGameModeLoaded;

    public void Dispose()
    {
        EventBus.GameModeLoaded -= OnGameModeLoaded;
        _characters.TryGet()?.PlayerSpawn -= OnPlayerSpawned;
    }

    /// <summary>Starts the first match. Later game modes are ignored, and so are players who have played before.</summary>
    void OnGameModeLoaded(IGameModeController mode)
    {
        EventBus.GameModeLoaded -= OnGameModeLoaded;
        if (
            !IsEnabled
            || AnalyticsHelper.GetSessionCount() > 1
            || AnalyticsHelper.GetGameCount() > 0
        )
            return;
        _characters.Get().PlayerSpawn += OnPlayerSpawned;
        (mode as GameplayController)?.Play();
    }

    void OnPlayerSpawned(Player player)
    {
        if (!player.IsLocalPlayer)
            return;
        _characters.Get().PlayerSpawn -= OnPlayerSpawned;
        player.SetMovementEnabled(false, MovementLockKey);
        player.StartRoutine(UnlockMovementOnFirstInput(player));
    }

    static IEnumerator<Wait> UnlockMovementOnFirstInput(Player player)
    {
        while (Input.GetAxis("Horizontal") == 0 && Input.GetAxis("Vertical") == 0)
            yield return Wait.NextFrame;
        player.SetMovementEnabled(true, MovementLockKey);
    }
}
