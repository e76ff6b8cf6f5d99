/*
 * Times 600 frames of a game loop that holds 1,000 endless tweens and 300 moving components,
 * against a baseline of plain easing calls.
 */
namespace Tolva2.Bench;

/// <summary>Measures frames with many tweens and moving components, but nothing to draw.</summary>
static class EngineBenchmarks
{
    const int Frames = 600;

    public static void RunAll()
    {
        GameLoop.Reset();
        // One slot for each tween and component. The baseline fills them all, which makes 780,000
        // evaluations in 600 frames.
        var numbers = new float[1300];
        for (var i = 0; i < 1000; i++)
        {
            // A for loop has a single i, so without this copy all tweens would read and write
            // numbers[1000].
            var n = i;
            Tweens
                .To(() => numbers[n], v => numbers[n] = v, 1, 1f)
                .Loops(Tween.Endless, LoopKind.BackAndForth);
        }
        for (var i = 0; i < 300; i++)
            new SceneObject().Add<MovingComponent>();

        Bench.Measure(
            "1,000 tweens and 300 components, 600 frames",
            () =>
            {
                for (var i = 0; i < Frames; i++)
                    GameLoop.RunFrame(1.0 / 60);
            },
            () =>
            {
                for (var i = 0; i < Frames; i++)
                for (var n = 0; n < numbers.Length; n++)
                    numbers[n] = Easing.Evaluate(Ease.OutQuad, i, Frames);
            }
        );
        GameLoop.Reset();
    }

    sealed class MovingComponent : Component
    {
        protected override void OnUpdate() => Position += Vector3.UnitX * Clock.Delta;
    }
}
