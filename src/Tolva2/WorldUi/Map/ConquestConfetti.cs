using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Confetti that bursts out of a conquered country. Large countries get more of it.</summary>
public sealed class ConquestConfetti
{
    const int MinPieces = 70;

    /// <summary>Diagonal of a small country, in world units. Countries up to this size get the least confetti.</summary>
    const float SmallCountry = 30;
    const float ExtraPerSize = 0.75f;

    /// <summary>Largest number of extra pieces for a large country, as a multiple of <see cref="MinPieces"/>.</summary>
    const float MaxExtra = 3;

    readonly ParticleEmitter _pieces;

    public ConquestConfetti(SceneObject map) =>
        _pieces = new SceneObject("Confetti", map).Add(
            new ParticleEmitter
            {
                RenderQueue = MapRenderQueues.Effects,
                ParticleSettings = new(PersistentConfettiView.PiecePicture)
                {
                    LifetimeSeconds = (0.9f, 1.8f),
                    StartAngleDegrees = (0, 360),
                    SpinDegreesPerSecond = (-500, 500),
                    Drag = 0.9f,
                },
                RandomStartColours = PersistentConfettiView.Colours,
                PlaysWhenEnabled = false,
            }
        );

    /// <summary>Celebrates a conquest with confetti, sounds, vibration and a shake of the camera.</summary>
    public void PlayConquestEffects(MapCountry country, WorldCameraController camera)
    {
        // From every height, the pieces look equally large and fast.
        var scale = -camera.Position.Z / MapStyle.ReferenceCameraHeight;
        _pieces.ParticleSettings = _pieces.ParticleSettings with
        {
            Size = (3 * scale, 5.6f * scale),
            Speed = (25 * scale, 130 * scale),
            Gravity = new(0, -70 * scale),
        };
        Play(country);
        camera.PlayShakeAnimation();
        Feedback.Play(HapticGroups.Confetti);
        Feedback.Play("ConfettiBig");
        Feedback.Play("LandCompleted");
    }

    void Play(MapCountry country)
    {
        var size = country.Shape.Bounds.Size.Length() / SmallCountry;
        var more = Math.Clamp((size - 1) * ExtraPerSize, 0, MaxExtra);
        _pieces.Shape = EmissionShape.Surface(country.Shape.TopMesh, country.Object);
        _pieces.ParticlesPerBurst = (int)(MinPieces * (1 + more));
        _pieces.Play();
    }
}
