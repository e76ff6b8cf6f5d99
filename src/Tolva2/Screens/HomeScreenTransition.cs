using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>
/// Hides the home screen behind a wave of the player's paint when a match starts. Between the tabs of the nav bar, the screen slides
/// like the others.
/// </summary>
/// <param name="slide">Transition between the tabs.</param>
public sealed class HomeScreenTransition(UITransition slide) : UITransition
{
    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        ((HomeScreenView)view).Wave.Reset();
        return slide.InTransitionSequence(view, transitionParams);
    }

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        // On the journey, clouds hide the start of a match.
        if (IGameModeController.Current is not { IsInGame: true } || JourneyController.IsEnabled)
            return slide.OutTransitionSequence(view, transitionParams);
        var wave = ((HomeScreenView)view).Wave;
        wave.Colour = ServiceController.Get<SkinController>().GetCurrentSkin().ZoneColor;
        return wave.Play(OutDuration, showsScreen: false);
    }
}
