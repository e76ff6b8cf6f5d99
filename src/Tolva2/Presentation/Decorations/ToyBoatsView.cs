using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A few toy boats that rock in the corners of the sea.</summary>
public sealed class ToyBoatsView : Element
{
    /// <summary>How much larger the boats are in a wide window.</summary>
    const float MaxScale = 1.5f;

    static readonly Colour Violet = "#A65BFF";

    /// <summary>How far the waves move a boat to each side and up, in canvas units.</summary>
    static readonly Vector2 MaxDrift = new(16, 5);

    /// <summary>
    /// Where each boat is, as fractions of the sea from its lower left corner, and its width. Distant boats are smaller.
    /// </summary>
    static readonly (Vector2 Place, float Width, Colour Colour)[] All =
    [
        (new(0.97f, 0.83f), 70, Palette.Green),
        (new(0.02f, 0.86f), 84, Palette.Gold),
        (new(0.005f, 0.05f), 125, Violet),
        (new(0.96f, 0.01f), 140, Palette.Gold),
    ];

    readonly Picture[] _pictures = Array.ConvertAll(All, boat => FestivePictures.Boat(boat.Colour));

    public ToyBoatsView()
        : base("Boats") => FillParent();

    /// <summary>Returns how far the waves have moved a boat or whale from its place at a time, in canvas units.</summary>
    /// <param name="time">Time in seconds. Different offsets keep neighbours from moving together.</param>
    public static Vector2 GetDrift(float time) =>
        MaxDrift * new Vector2(MathF.Sin(time * 0.5f), MathF.Sin(time * 1.6f));

    protected override void Draw(Painter painter)
    {
        for (var i = 0; i < All.Length; i++)
        {
            var (place, width, _) = All[i];
            width *= FullWidthElement.GetWideWindowScale(MaxScale);
            var position =
                place * new Vector2(Width - width, Height) + GetDrift(Clock.UnscaledTime + i);
            painter.Add(
                _pictures[i],
                new(LocalArea.X + position.X, LocalArea.Y + position.Y, width, width),
                Colour.White
            );
        }
    }
}
