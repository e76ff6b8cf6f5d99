using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Background for an <see cref="IslandView"/>: the sea, on which a few toy boats sail slowly to the right.</summary>
public sealed class BoatSea : FullWidthElement
{
    public BoatSea()
        : base("Boat Sea")
    {
        Add(new SeaBackground());
        var boats = new Boats();
        boats.FillParent();
        Add(boats);
    }

    sealed class Boats() : Element("Boats")
    {
        /// <summary>How fast the nearest boat sails, in canvas units per second.</summary>
        const float Speed = 26;
        const float NearestWidth = 140;

        /// <summary>How much larger the boats are in a wide window.</summary>
        const float MaxScale = 1.5f;
        const float BobHeight = 5;

        /// <summary>
        /// Where each boat is at first, as fractions of the sea from its lower left corner, and its width. Distant boats are smaller
        /// and slower.
        /// </summary>
        static readonly (Vector2 Start, float Width, Colour Colour)[] All =
        [
            (new(0.47f, 0.87f), 70, Palette.Danger),
            (new(0.06f, 0.77f), 84, Palette.Gold),
            (new(0.62f, 0.06f), 125, Palette.PlayerBlue),
            (new(0.03f, 0.02f), NearestWidth, Palette.Danger),
        ];

        readonly Picture[] _pictures = Array.ConvertAll(All, boat =>
            FestivePictures.Boat(boat.Colour)
        );

        protected override void Draw(Painter painter)
        {
            for (var i = 0; i < All.Length; i++)
            {
                var (start, width, _) = All[i];
                width *= GetWideWindowScale(MaxScale);
                var range = Width + 2 * width;
                var x = start.X * range + Clock.UnscaledTime * Speed * width / NearestWidth;
                var y = start.Y * Height + MathF.Sin(Clock.UnscaledTime * 1.6f + width) * BobHeight;
                painter.Add(
                    _pictures[i],
                    new(LocalArea.X - width + x % range, LocalArea.Y + y, width, width),
                    Colour.White
                );
            }
        }
    }
}
