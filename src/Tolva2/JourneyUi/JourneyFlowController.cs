using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>Ties the matches to the journey: what was painted fills the country, and a full country leads over the map to the next.</summary>
[StandIn("the journey")]
public sealed class JourneyFlowController : IService
{
    /// <summary>Opens the map as it is now, from the foot of the menu.</summary>
    public void OpenMap(UITransitionParams? transitionParams) { }

    /// <summary>Opens the screen of the map, which shows nothing of the campaign until it is told to.</summary>
    public void OpenScreen(UITransitionParams? transitionParams) { }

    public void UpdateMapToCurrent() { }

    /// <summary>Puts the country behind whatever screen is open.</summary>
    public static void ShowBackgroundView(
        WorldV3CountryModel country,
        float progress,
        bool isOwnedByEnemy
    ) { }

    public static void HideBackgroundView() { }
}
