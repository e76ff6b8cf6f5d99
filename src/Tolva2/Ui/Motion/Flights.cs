namespace Tolva2.Ui;

/// <summary>Small pictures that fly to an element of the interface: what was gained, on its way to where it is counted.</summary>
public static class Flights
{
    const int Most = 50;
    const float Size = 74;
    const float Spread = 420;

    static readonly Spread Seconds = (0.45f, 0.75f);

    /// <summary>All start at one place of the world, together.</summary>
    /// <param name="arrived">Called for each; also when the target is switched off meanwhile.</param>
    public static void Burst(
        Picture picture,
        int count,
        Vector3 from,
        Element to,
        Action<Arrival> arrived,
        float delay = 0
    )
    {
        var emitter = Make(picture, from, to, arrived);
        (emitter.Burst, emitter.Delay) = (Math.Clamp(count, 1, Most), delay);
    }

    /// <summary>They leave a thing one after another, wherever that moves.</summary>
    public static void Stream(
        Picture picture,
        int count,
        float seconds,
        SceneObject from,
        Element to,
        Action<Arrival> arrived
    )
    {
        var emitter = Make(picture, from.Position, to, arrived);
        emitter.Burst = 1;
        emitter.Duration = seconds;
        emitter.Rate = (Math.Clamp(count, 1, Most) - 1) / seconds;
        Tweens
            .Number(0, 1, seconds, _ => emitter.Position = from.Position)
            .WithTarget(from)
            .On(Pace.Unscaled);
    }

    static ParticleEmitter Make(Picture picture, Vector3 from, Element to, Action<Arrival> arrived)
    {
        var canvas = to;
        while (canvas.ParentElement is { } above)
            canvas = above;
        // The wallet may stand beside the canvas.
        var frame = Element.New<FullWidthElement>($"Flight of {picture.Name}", canvas.Object);
        var emitter = Element
            .New<Element>("Flight", frame.Object)
            .Object.Add(
                new ParticleEmitter
                {
                    Look = new(picture)
                    {
                        Size = Size,
                        Life = Seconds,
                        Speed = (Spread / 4, Spread),
                        SizeOverLife = new((0, 0.3f), (0.2f, 1), (1, 0.8f)),
                    },
                    Target = to.Object,
                    Pace = Pace.Unscaled,
                }
            );
        emitter.Position = from;
        emitter.Arrived += arrived;
        emitter.Arrived += arrival =>
        {
            if (arrival.IsLast)
                frame.Object.Destroy();
        };
        return emitter;
    }
}
