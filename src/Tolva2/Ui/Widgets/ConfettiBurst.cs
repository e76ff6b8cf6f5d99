namespace Tolva2.Ui;

/// <summary>Throws a handful of confetti up from the middle of an element.</summary>
public static class ConfettiBurst
{
    const int Pieces = 26;
    const float Seconds = 1.6f;

    public static void ThrowConfetti(this Element element)
    {
        var handful = new Element("Handful");
        handful.Object.SetParent(element.Object, keepWorldPlacement: false);
        handful.Object.Add(
            new ParticleEmitter
            {
                ParticleSettings = new(PersistentConfettiView.PiecePicture)
                {
                    LifetimeSeconds = (0.8f, Seconds),
                    Size = (14, 26),
                    Speed = (250, 800),
                    StartAngleDegrees = (0, 360),
                    SpinDegreesPerSecond = (-500, 500),
                    Gravity = new(0, -1300),
                    Drag = 0.6f,
                },
                RandomStartColours = PersistentConfettiView.Colours,
                Shape = EmissionShape.Cone(30, directionDegrees: 90, spreadDegrees: 110),
                ParticlesPerBurst = Pieces,
                TimeSource = TimeSource.Unscaled,
            }
        );
        DelayedCall.After(Seconds, handful.Object.Destroy, TimeSource.Unscaled, owner: handful);
    }
}
