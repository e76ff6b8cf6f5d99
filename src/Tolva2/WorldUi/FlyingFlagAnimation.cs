using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Animates the flag of a conquered country: it flies from the map to the number of conquered countries.</summary>
static class FlyingFlagAnimation
{
    const float FlightSeconds = 1;

    static readonly Vector2 Size = new(108, 72);

    /// <summary>How far the path of the flag bends away from a straight line, in canvas units.</summary>
    static readonly Vector2 BendOffset = new(-260, 160);

    static readonly Curve PathProgress = new((0, 0), (0.35f, 0.18f), (1, 1));
    static readonly Curve Scale = new((0, 1), (0.45f, 1.5f), (1, 0.6f));

    /// <summary>Lets the country's flag fly to the target, then removes the flag.</summary>
    /// <param name="parent">The element in which the flag flies, above everything else in that element.</param>
    public static async Task FlyToTarget(
        WorldV3CountryModel country,
        Vector3 startPosition,
        Element target,
        Element parent
    )
    {
        var flag = new Image("Flag");
        flag.Picture = Flags.GetBorderedFlag(country.Code);
        flag.SetSize(Size);
        parent.Add(flag);
        flag.Position = startPosition;
        await flag.PopIn(0.2f);
        Feedback.Play("LandCompleted_Fly");
        var bend =
            (startPosition + target.Position) / 2
            + UserInterface.CanvasToWorld(Camera.CanvasSize / 2 + BendOffset);
        await Tweens
            .FromTo(0, 1, FlightSeconds, Move)
            .Ease(Ease.Linear)
            .WithTarget(flag)
            .On(TimeSource.Unscaled);
        flag.Object.Destroy();

        void Move(float time)
        {
            var progress = PathProgress.Evaluate(time);
            var (first, second) = (
                Vector3.Lerp(startPosition, bend, progress),
                Vector3.Lerp(bend, target.Position, progress)
            );
            flag.Position = Vector3.Lerp(first, second, progress);
            flag.Object.LocalScale = new(Scale.Evaluate(time));
        }
    }
}
