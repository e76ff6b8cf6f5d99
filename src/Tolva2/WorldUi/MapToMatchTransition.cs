using Tolva2.Match;
using Tolva2.Screens;

namespace Tolva2.WorldUi;

/// <summary>Transition from a map to the next match: clouds cover the map, then clear to show the match.</summary>
static class MapToMatchTransition
{
    /// <summary>Seconds until the clouds cover the whole map.</summary>
    const float CloudSeconds = 1.9f;

    /// <summary>Seconds for which the clouds hide the start of the match.</summary>
    const float CloudDelay = 0.25f;

    /// <summary>
    /// Seconds from the moment when the clouds begin to clear until the player sees enough to steer. The match is paused until
    /// then.
    /// </summary>
    const float ClearingSeconds = 0.6f;

    /// <summary>Starts the next match. If that fails, opens the home screen and returns false.</summary>
    /// <param name="closeMap">Called when the clouds cover the map, to close it.</param>
    public static async Task<bool> TryStartMatch(
        Component map,
        LoadingView.LoadingViewType clouds,
        Action? closeMap = null
    )
    {
        var loading = ServiceController.Get<LoadingView>();
        try
        {
            loading.Show(clouds);
            if (!await Wait.Seconds(CloudSeconds, TimeSource.Unscaled).CancelIfDestroyed(map))
                return true;
            ServiceController.Get<CountryShapesController>().RebuildCountryShape(force: false);
            closeMap?.Invoke();
            ServiceController.Get<GameplayController>().Play(fromWorldV3: true);
            await Wait.NextFrame;
            Clock.PauseUntilReleased(map);
            await Wait.Seconds(CloudDelay, TimeSource.Unscaled).CancelIfDestroyed(map);
            loading.Hide();
            await Wait.Seconds(ClearingSeconds, TimeSource.Unscaled).CancelIfDestroyed(map);
            return true;
        }
        catch (Exception e)
        {
            Log.Error("The match could not start from the map; the home screen opens instead", e);
            loading.Hide();
            ServiceController.Get<HomeController>().Open();
            return false;
        }
        finally
        {
            Clock.ReleasePause(map);
        }
    }
}
