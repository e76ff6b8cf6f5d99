using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Large tears that run down the cheeks of a <see cref="Skins.CharacterFigure"/>. Add it to the figure.</summary>
sealed class TearsView : Element
{
    /// <summary>How many tears are on each cheek at the same time.</summary>
    const int TearsPerEye = 2;
    const float RunSeconds = 1.6f;

    /// <summary>Part of its path on which a tear grows, and part on which it shrinks away at the end.</summary>
    const float GrowFraction = 0.2f;

    /// <summary>Height of a tear, in widths of the character's cube.</summary>
    const float TearHeight = 0.19f;

    /// <summary>Where a tear leaves the right eye, and where it ends, in widths of the cube from its middle.</summary>
    static readonly (Vector2 Start, Vector2 End) Path = (new(0.27f, -0.1f), new(0.34f, -0.44f));

    static readonly Vector2 PictureSize = new(40, 56);

    readonly float _cubeWidthFraction;

    /// <param name="cubeWidthFraction">Width of the character's cube, as a fraction of this element's width.</param>
    public TearsView(float cubeWidthFraction)
        : base("Tears")
    {
        _cubeWidthFraction = cubeWidthFraction;
        FillParent();
    }

    protected override void Draw(Painter painter)
    {
        var cubeWidth = Width * _cubeWidthFraction;
        var fullSize = PictureSize * (TearHeight * cubeWidth / PictureSize.Y);
        for (var i = 0; i < 2 * TearsPerEye; i++)
        {
            var side = i % 2 == 0 ? -1 : 1;
            // The eyes take turns.
            var progress = (Clock.UnscaledTime / RunSeconds + i / (2f * TearsPerEye)) % 1;
            var scale = Math.Min(1, Math.Min(progress, 1 - progress) / GrowFraction);
            var place =
                Vector2.Lerp(Path.Start, Path.End, progress * progress) * new Vector2(side, 1);
            painter.Add(
                Tear,
                Rect.Around(LocalArea.Centre + place * cubeWidth, fullSize * scale),
                Colour.White
            );
        }
    }

    static Picture Tear { get; } =
        Picture.GetOrMake("Tear", PictureSize.X, PictureSize.Y, drawing =>
        {
            var drop = Shape.Parse(
                "M 20 4 C 23 15 35 24 35 36 C 35 46 29 52 20 52 C 11 52 5 46 5 36 C 5 24 17 15 20 4"
            );
            drawing.Stroke(drop, "#2F93D8", 6);
            drawing.Fill(drop, Colour.White, "#8FDCFF");
            drawing.Fill(Shape.Ellipse(14, 34, 3.5f, 6), Colour.White);
        });
}
