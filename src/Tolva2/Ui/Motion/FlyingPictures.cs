namespace Tolva2.Ui;

/// <summary>Makes small pictures fly to an element of the interface, for example coins to the balance in the header.</summary>
public static class FlyingPictures
{
    const int MaxPictures = 50;
    const float Size = 74;
    const float MaxSpeed = 420;

    static readonly RandomRange Seconds = (0.45f, 0.75f);

    /// <summary>Sends up to 50 pictures from one world position to the target, all at the same time.</summary>
    /// <param name="onArrival">Called for each picture that arrives, even if the target is inactive by then.</param>
    public static void SendBurst(
        Picture picture,
        int count,
        Vector3 startPosition,
        Element target,
        Action<ParticleArrival> onArrival,
        float delay = 0
    )
    {
        var emitter = MakeEmitter(picture, startPosition, target, onArrival);
        emitter.ParticlesPerBurst = Math.Clamp(count, 1, MaxPictures);
        emitter.Delay = delay;
    }

    /// <summary>Sends up to 50 pictures to the target, one by one. Each starts where the source is at that moment.</summary>
    public static void SendStream(
        Picture picture,
        int count,
        float seconds,
        SceneObject source,
        Element target,
        Action<ParticleArrival> onArrival
    )
    {
        var emitter = MakeEmitter(picture, source.Position, target, onArrival);
        emitter.ParticlesPerBurst = 1;
        emitter.Duration = seconds;
        emitter.ParticlesPerSecond = (Math.Clamp(count, 1, MaxPictures) - 1) / seconds;
        Tweens
            .FromTo(0, 1, seconds, _ => emitter.Position = source.Position)
            .WithTarget(source)
            .On(TimeSource.Unscaled);
    }

    static ParticleEmitter MakeEmitter(
        Picture picture,
        Vector3 startPosition,
        Element target,
        Action<ParticleArrival> onArrival
    )
    {
        var canvas = target;
        while (canvas.ParentElement is { } above)
            canvas = above;
        // In a wide window, the target may be outside the canvas.
        var frame = canvas.Add(new FullWidthElement($"Flight of {picture.Name}"));
        var emitter = frame
            .Add(new Element("Flight"))
            .Object.Add(
                new ParticleEmitter
                {
                    ParticleSettings = new(picture)
                    {
                        Size = Size,
                        LifetimeSeconds = Seconds,
                        Speed = (MaxSpeed / 4, MaxSpeed),
                        SizeOverLife = new((0, 0.3f), (0.2f, 1), (1, 0.8f)),
                    },
                    Target = target.Object,
                    TimeSource = TimeSource.Unscaled,
                }
            );
        emitter.Position = startPosition;
        emitter.ParticleArrived += onArrival;
        emitter.ParticleArrived += arrival =>
        {
            if (arrival.IsLast)
                frame.Object.Destroy();
        };
        return emitter;
    }
}
