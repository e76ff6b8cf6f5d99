using Tolva2.Match;
using Tolva2.Screens;

namespace Tolva2.WorldUi;

/// <summary>Leads from a map into the next match: clouds close over the one and open over the other.</summary>
static class MapToMatchTransition
{
    /// <summary>Until clouds cover the map, how long they hide how the match begins, and until one sees enough to steer.</summary>
    const float CloudSeconds = 1.9f;
    const float CloudDelay = 0.25f;
    const float ClearingSeconds = 0.8f;

    /// <summary>False where it fails: then the player comes home, and time runs.</summary>
    /// <param name="closeMap">Closes the map under the clouds.</param>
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
            Log.Error("The match cannot begin from the map", e);
            loading.Hide();
            ServiceController.Get<HomeController>().Open();
            return false;
        }
        finally
        {
            Clock.Release(map);
        }
    }
}
