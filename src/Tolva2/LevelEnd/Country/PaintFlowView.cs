using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The paint of a match on its way into the country, drop by drop.</summary>
public sealed class PaintFlowView : Element
{
    const float DropsPerSecond = 45;

    /// <summary>Around the middle of this element, where the drops come out.</summary>
    const float SourceRadius = 150;

    ParticleEmitter _drops = null!;

    /// <param name="front">Where the country fills now.</param>
    public static PaintFlowView Make(Element front)
    {
        var view = New<PaintFlowView>("Paint");
        view._drops = view.Object.Add(
            new ParticleEmitter
            {
                Look = new(ParticleSprites.Drop)
                {
                    Size = (22, 50),
                    Speed = (60, 320),
                    Life = (0.4f, 0.7f),
                    SizeOverLife = new((0, 0), (0.2f, 1), (1, 0.7f)),
                },
                Rate = DropsPerSecond,
                Loops = true,
                Emits = false,
                Shape = EmissionShape.Circle(SourceRadius),
                Target = front.Object,
                Pace = Pace.Unscaled,
            }
        );
        return view;
    }

    public void SetColour(Colour colour) => _drops.StartColours = new(colour, colour.Lighter(0.5f));

    /// <summary>What is in the air when it ends still arrives.</summary>
    public void SetFlowing(bool isFlowing) => _drops.Emits = isFlowing;
}
