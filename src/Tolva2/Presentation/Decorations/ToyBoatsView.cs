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
        (new(0.005f, 0.05f), 125, Violet),
        (new(0.96f, 0.01f), 140, Palette.Gold),
        (new(0.97f, 0.83f), 70, Palette.Green),
        (new(0.02f, 0.86f), 84, Palette.Gold),
    ];

    readonly Picture[] _pictures;

    /// <param name="count">Number of boats, up to 4. The first one is in the lower left corner.</param>
    public ToyBoatsView(int count = 4)
        : base("Boats")
    {
        _pictures = [.. All.Take(count).Select(boat => FestivePictures.Boat(boat.Colour))];
        FillParent();
    }

    protected override void Draw(Painter painter)
    {
        for (var i = 0; i < _pictures.Length; i++)
        {
            var (place, width, _) = All[i];
            width *= FullWidthElement.GetWideWindowScale(MaxScale);
            // Boats do not move together.
            var time = Clock.UnscaledTime + i;
            var drift = MaxDrift * new Vector2(MathF.Sin(time * 0.5f), MathF.Sin(time * 1.6f));
            var position = place * new Vector2(Width - width, Height) + drift;
            painter.Add(
                _pictures[i],
                new(LocalArea.X + position.X, LocalArea.Y + position.Y, width, width),
                Colour.White
            );
        }
    }
}
