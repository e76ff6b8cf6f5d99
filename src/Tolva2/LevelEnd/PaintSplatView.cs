using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A large splat of the player's paint. It lies behind the result of a match.</summary>
public sealed class PaintSplatView : Element
{
    const float SplashSeconds = 0.45f;
    const float WobbleSeconds = 0.5f;
    const float WobbleGrowth = 0.07f;
    const float Thickness = 20;
    const float RimWidth = 11;
    const int DropCount = 30;
    const float SplashRadius = 150;

    static readonly Vector2 PictureSize = new(1060, 440);
    static readonly Vector2 Centre = new(530, 208);

    /// <summary>
    /// Balls of paint that melt into one splat, as positions from its centre and radii. The first ones are its body, the others run
    /// out of it in all directions.
    /// </summary>
    static readonly (float X, float Y, float Radius)[] Balls =
    [
        (-270, 4, 104),
        (-140, -4, 122),
        (0, 0, 128),
        (140, 4, 122),
        (270, -4, 104),
        (-414, -72, 24),
        (-452, 30, 27),
        (-376, 120, 22),
        (-312, -150, 26),
        (-196, 176, 20),
        (-128, -182, 18),
        (36, -186, 26),
        (64, 180, 24),
        (206, -170, 17),
        (246, 166, 26),
        (350, -142, 28),
        (388, 108, 20),
        (456, -40, 26),
    ];

    /// <summary>Drops that lie beside the splat, as positions from its centre and radii.</summary>
    static readonly (float X, float Y, float Radius)[] Drops =
    [
        (-490, -60, 14),
        (482, 128, 19),
        (432, 172, 10),
        (-458, 142, 17),
        (-412, 184, 10),
    ];

    static readonly Lazy<Shape> Outline = new(() =>
        PaintBlobs.MakeOutline(Centre, Centre.X, Balls)
    );

    readonly Image _picture;
    readonly ParticleEmitter _splash;

    public PaintSplatView()
        : base("Splat")
    {
        SetSize(PictureSize);
        _splash = new SceneObject("Splash", Object).Add(
            new ParticleEmitter
            {
                Material = ParticleSprites.RimMaterial,
                ParticleSettings = new(ParticleSprites.RimmedDrop)
                {
                    LifetimeSeconds = (0.45f, 0.9f),
                    Size = (22, 66),
                    Speed = (500, 1500),
                    Gravity = new(0, -2400),
                },
                ParticlesPerBurst = DropCount,
                PlaysWhenEnabled = false,
                Shape = EmissionShape.Circle(SplashRadius),
                TimeSource = TimeSource.Unscaled,
            }
        );
        Add(_picture = new Image("Paint"));
        _picture.FillParent();
        Object.IsActive = false;
    }

    public void SetColour(Colour colour)
    {
        _picture.Picture = GetPicture(colour);
        _splash.RandomStartColours = new(colour, colour.Lighter(0.25f));
    }

    /// <summary>Throws the paint onto the screen.</summary>
    public void Splash()
    {
        Object.IsActive = true;
        // Only the picture grows. The drops would not fly apart if they started at a scale of 0.
        _ = _picture.PopIn(SplashSeconds);
        _splash.Play();
    }

    public void Wobble()
    {
        // If the player has skipped the pause before this, the splat is still growing, and would stay small.
        Tweens.Kill(_picture, complete: true);
        _picture
            .PunchScale(WobbleGrowth, WobbleSeconds, swingsPerSecond: 3)
            .On(TimeSource.Unscaled);
    }

    static Picture GetPicture(Colour colour) =>
        Picture.GetOrMake(
            $"Splat {colour.ToHex()}",
            PictureSize.X,
            PictureSize.Y,
            drawing =>
            {
                foreach (var (x, y, radius) in Drops)
                    DrawPaint(
                        drawing,
                        Shape.Circle(Centre.X + x, Centre.Y + y, radius),
                        colour,
                        thickness: radius / 2
                    );
                var splat = Outline.Value;
                DrawPaint(drawing, splat, colour, Thickness);
                drawing.DrawInside(splat, () =>
                {
                    // Light falls on the upper edge of the thick paint.
                    drawing.Stroke(splat.Transformed(0, -4), Colour.White.WithAlpha(0.25f), 15);
                    drawing.Fill(
                        Shape.Ellipse(0, 0, 78, 13).Transformed(270, 118, degrees: -12),
                        Colour.White.WithAlpha(0.45f)
                    );
                    drawing.Fill(Shape.Circle(172, 148, 10), Colour.White.WithAlpha(0.45f));
                });
            },
            overhang: 40
        );

    static void DrawPaint(DrawingContext drawing, Shape top, Colour colour, float thickness)
    {
        var rim = top.Stroked(2 * RimWidth);
        drawing.DrawShadow(top.Transformed(0, thickness), Palette.Ink.WithAlpha(0.3f), 10, 14);
        drawing.DrawSide(rim, thickness, Colour.White);
        drawing.Fill(rim, Colour.White);
        drawing.DrawSide(top, thickness, colour.Darker(0.35f));
        drawing.Fill(top, colour.Lighter(0.1f), colour);
    }
}
