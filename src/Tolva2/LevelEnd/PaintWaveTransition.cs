using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Opens the screen after a match behind a wave of the player's paint. When the screen closes, it fades out while its country moves
/// to where the next screen shows it.
/// </summary>
public sealed class PaintWaveTransition : UITransition
{
    public override Sequence InTransitionSequence(UIView view, UITransitionParams? transitionParams)
    {
        view.Alpha = 1;
        return ((LevelEndScreenView)view).Wave.Play(Duration);
    }

    public override Sequence OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        Tweens
            .Sequence()
            .Append(view.FadeTo(0, OutDuration).Ease(Ease.InExpo))
            .Join(((LevelEndScreenView)view).MoveCountryToNextScreen(OutDuration));
}
