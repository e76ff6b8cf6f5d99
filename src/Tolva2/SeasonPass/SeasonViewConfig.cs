using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>The landscape of a season, from data/seasons.json, and its pictures. They show a snail in that landscape.</summary>
public sealed class SeasonViewConfig
{
    public static readonly Vector2 SceneSize = new(984, 500);

    /// <summary>Smallest height of the picture with a larger snail, for wide windows.</summary>
    public const float HighSceneHeight = 740;

    /// <summary>Height of the picture that shows only the hills.</summary>
    public const float StripHeight = 172;

    /// <summary>Distance from the top of the whole scene to the part in the picture of the hills.</summary>
    const float StripTop = 240;

    const float SceneCorner = 56;

    /// <summary>Upper left corner and scale of the snail in the usual picture.</summary>
    static readonly (Vector2 Corner, float Scale) SnailPlace = (new(462, 88), 0.84f);

    /// <summary>Upper left corner and scale of the snail in the high picture, if that has its smallest height.</summary>
    static readonly (Vector2 Corner, float Scale) SnailPlaceInHighScene = (new(300, 190), 1.27f);

    /// <summary>How much the snail's scale grows for each canvas unit by which the picture is higher.</summary>
    const float SnailGrowthPerUnit = 0.0017f;

    /// <summary>How much more colourful the screen behind the picture is than darker shades of the shell.</summary>
    const float ThemeSaturation = 1.2f;

    static readonly Vector2 SnailSize = new(430, 322);

    static readonly Vector2 ShellMiddle = new(160, 166);
    const float ShellRadius = 142;

    /// <summary>Warm dark colour that is mixed into the shaded sides of the snail.</summary>
    static readonly Colour ShadeColour = "#4A1B3F";

    static readonly Colour BlushColour = new(1, 0.56f, 0.64f, 0.75f);

    static readonly SeasonViewConfig[] All = DataFiles.Load<SeasonViewConfig[]>("seasons.json");

    /// <summary>Colours at the top and at the bottom of the sky.</summary>
    public required Colour[] Sky { get; init; }

    /// <summary>Colours of the far hills and of the near ones.</summary>
    public required Colour[] Hills { get; init; }

    public required Colour Snail { get; init; }

    public required Colour Shell { get; init; }

    public bool HasClouds { get; init; } = true;

    /// <summary>What is behind the hills, such as the sun. Measured from the upper left corner of the picture.</summary>
    public SeasonThing[] InSky { get; init; } = [];

    /// <summary>What stands on the hills. Measured from the upper left corner of the usual picture.</summary>
    public SeasonThing[] OnHills { get; init; } = [];

    /// <summary>Name of the thing that is everywhere in the air, such as raindrops, or null.</summary>
    public string? InAir { get; init; }

    /// <summary>How many of the things in <see cref="InAir"/> the usual picture shows.</summary>
    public int InAirCount { get; init; }

    /// <summary>Background of the season's screen, in darker shades of the shell's colour.</summary>
    public ScreenTheme Theme =>
        new(
            Shell.Darker(0.24f).Saturated(ThemeSaturation),
            Shell.Darker(0.55f).Saturated(ThemeSaturation),
            CurrencyIcon
        );

    /// <summary>Picture of a shell. Missions bring shells, which move the player along the season road.</summary>
    public Picture CurrencyIcon =>
        Picture.GetOrMake($"Shell {Shell.ToHex()}", 100, 100, DrawCurrencyIcon);

    /// <summary>Picture of the snail without the landscape.</summary>
    public Picture SnailPicture =>
        Picture.GetOrMake($"Snail {Shell.ToHex()}", 100, 100, drawing =>
            drawing.DrawAt(new(3, 15), () => DrawSnail(drawing), scale: 0.22f)
        );

    /// <summary>The snail in the landscape, with free space for texts at the left and at the bottom.</summary>
    public Picture Background =>
        Picture.GetOrMake(
            $"Season {Shell.ToHex()}",
            SceneSize.X,
            SceneSize.Y,
            drawing => DrawSnailInLandscape(drawing, SnailPlace),
            overhang: SceneCorner
        );

    /// <summary>The hills without anything on them, cut to a strip for the collapsed header.</summary>
    public Picture HillsStripPicture =>
        Picture.GetOrMake(
            $"Season Strip {Shell.ToHex()}",
            SceneSize.X,
            StripHeight,
            drawing =>
                DrawInRoundedFrame(drawing, () =>
                    drawing.DrawAt(new(0, -StripTop), () => DrawLandscape(drawing, SceneSize.Y, []))
                ),
            overhang: SceneCorner
        );

    /// <summary>Returns the same as <see cref="Background"/>, but higher and with a larger snail.</summary>
    /// <param name="height">At least <see cref="HighSceneHeight"/>.</param>
    public Picture GetHighBackground(float height)
    {
        // The snail grows with the picture, but stays on the hills and to the right of the texts.
        var growth = (height - HighSceneHeight) * SnailGrowthPerUnit;
        var place = (
            SnailPlaceInHighScene.Corner
                + new Vector2(
                    -SnailSize.X * 0.7f * growth,
                    height - HighSceneHeight - SnailSize.Y * growth
                ),
            SnailPlaceInHighScene.Scale + growth
        );
        return Picture.GetOrMake(
            $"High Season {Shell.ToHex()} {height}",
            SceneSize.X,
            height,
            drawing => DrawSnailInLandscape(drawing, place),
            overhang: SceneCorner
        );
    }

    public static SeasonViewConfig ViewConfigForSeason(Season season) => All[season.Index - 1];

    void DrawSnailInLandscape(DrawingContext drawing, (Vector2 Corner, float Scale) snail) =>
        DrawInRoundedFrame(drawing, () =>
        {
            DrawLandscape(drawing, drawing.Height, OnHills);
            drawing.DrawAt(snail.Corner, () => DrawSnail(drawing), snail.Scale);
        });

    void DrawInRoundedFrame(DrawingContext drawing, Action drawInside)
    {
        var body = Shape.Box(0, 0, drawing.Width, drawing.Height - 14, SceneCorner);
        drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.3f), 13, 19);
        drawing.Fill(body.Transformed(0, 14), Hills[1].Darker(0.35f));
        drawing.DrawInside(body, drawInside);
        drawing.Stroke(body, Colour.White.WithAlpha(0.35f), 4);
    }

    void DrawLandscape(DrawingContext drawing, float height, SeasonThing[] onHills)
    {
        drawing.Fill(Shape.Box(0, 0, SceneSize.X, height), Sky[0], Sky[1]);
        drawing.FillRadialGradient(
            Shape.Circle(640, height * 0.38f, height * 0.66f),
            Colour.White.WithAlpha(0.55f),
            Colour.White.WithAlpha(0)
        );
        if (HasClouds)
            DrawClouds(drawing);
        foreach (var thing in InSky)
            thing.Draw(drawing);
        drawing.DrawAt(new(0, height - SceneSize.Y), () =>
        {
            DrawHills(drawing);
            foreach (var thing in onHills)
                thing.Draw(drawing);
        });
        if (InAir is not null)
            DrawAir(drawing, InAir, height);
    }

    void DrawAir(DrawingContext drawing, string name, float height)
    {
        var count = InAirCount * height / SceneSize.Y;
        for (var i = 1; i <= count; i++)
        {
            var place = SeasonPictures.GetScatteredPoint(i) * SceneSize with { Y = height };
            new SeasonThing
            {
                Name = name,
                X = place.X,
                Y = place.Y,
                Scale = 0.7f + i * 0.381f % 0.6f,
            }.Draw(drawing);
        }
    }

    void DrawHills(DrawingContext drawing)
    {
        DrawHill("M 0 330 Q 150 210 330 300 T 640 290 T 984 250 V 600 H 0 Z", Hills[0]);
        DrawHill("M 0 400 Q 260 330 520 372 T 984 350 V 600 H 0 Z", Hills[1]);

        void DrawHill(string outline, Colour colour)
        {
            var hill = Shape.Parse(outline);
            drawing.DrawShadow(hill, Hills[0].Darker(0.4f).WithAlpha(0.35f), 16, -6);
            drawing.Fill(hill, colour.Lighter(0.15f), colour.Darker(0.18f));
            drawing.DrawInside(hill, () =>
                drawing.Stroke(hill, colour.Lighter(0.55f).WithAlpha(0.8f), 14)
            );
        }
    }

    void DrawClouds(DrawingContext drawing)
    {
        foreach (
            var (x, y, size) in new[] { (90f, 60f, 1.1f), (430f, 36f, 0.7f), (880f, 70f, 0.9f) }
        )
            drawing.Fill(
                Shape
                    .Ellipse(0, 0, 60, 20)
                    .With(Shape.Circle(-18, -12, 24))
                    .With(Shape.Circle(16, -18, 30))
                    .Transformed(x, y, size),
                Colour.White.WithAlpha(0.4f)
            );
    }

    /// <summary>Draws the snail, which is about 430 units wide and 340 units high.</summary>
    void DrawSnail(DrawingContext drawing)
    {
        drawing.DrawShadow(Shape.Ellipse(215, 322, 200, 22), Palette.Ink.WithAlpha(0.35f), 10, 0);
        var foot = Shape.Parse(
            "M 24 322 C 10 322 8 300 40 294 L 250 268 C 290 262 292 232 288 196 "
                + "C 284 150 316 124 352 126 C 392 128 414 160 408 202 "
                + "C 402 250 400 322 330 322 Z"
        );
        var shade = Snail.Mix(ShadeColour, 0.5f);
        foreach (var (x, top) in new[] { (330f, 44f), (392f, 52f) })
            drawing.FillRounded(
                Shape.Polygon(new(x < 360 ? 336 : 378, 150), new(x, top + 26)).Stroked(24),
                Snail,
                9,
                shade: shade
            );
        drawing.DrawSide(foot, 12, Snail.Mix(ShadeColour, 0.35f));
        drawing.FillRounded(
            foot,
            Snail,
            20,
            () =>
                drawing.DrawShadow(
                    Shape.Circle(ShellMiddle.X, ShellMiddle.Y, ShellRadius),
                    shade.WithAlpha(0.6f),
                    12,
                    10
                ),
            shade
        );
        DrawEye(drawing, 330, 62);
        DrawEye(drawing, 394, 70);
        drawing.Fill(Shape.Ellipse(322, 196, 17, 11), BlushColour);
        drawing.Fill(Shape.Ellipse(392, 200, 13, 10), BlushColour);
        drawing.Stroke(Shape.Parse("M 342 204 Q 360 226 380 206"), Palette.Ink, 9);
        DrawShell(drawing, ShellMiddle, ShellRadius);
    }

    static void DrawEye(DrawingContext drawing, float x, float y)
    {
        drawing.Fill(Shape.Circle(x, y + 6, 37), Palette.Ink.WithAlpha(0.25f));
        drawing.FillRounded(Shape.Circle(x, y, 36), Colour.White, 10, shade: "#6F7FB8");
        drawing.Fill(Shape.Ellipse(x + 9, y + 4, 19, 24), Palette.Ink.Lighter(0.1f), Palette.Ink);
        drawing.Fill(Shape.Circle(x + 3, y - 7, 8), Colour.White);
        drawing.Fill(Shape.Circle(x + 15, y + 14, 4), Colour.White.WithAlpha(0.7f));
    }

    void DrawCurrencyIcon(DrawingContext drawing)
    {
        drawing.DrawShadow(Shape.Ellipse(50, 90, 34, 7), Palette.Ink.WithAlpha(0.3f), 4, 0);
        DrawShell(drawing, new(48, 46), 41);
    }

    void DrawShell(DrawingContext drawing, Vector2 middle, float radius)
    {
        var unit = radius / 100;
        drawing.DrawAt(
            middle,
            () =>
            {
                var shell = Shape
                    .Circle(0, 0, 100)
                    .With(Shape.Parse("M 0 100 L 96 104 Q 122 96 112 66 L 94 30 Z"));
                var spiral = Shape
                    .Parse(
                        "M 92 44 C 70 92 -10 96 -48 58 C -86 18 -70 -46 -18 -60 C 34 -72 68 -26 52 14 "
                            + "C 38 46 -8 50 -24 20 C -34 -4 -16 -26 6 -22"
                    )
                    .Stroked(19);
                var shade = Shell.Mix(ShadeColour, 0.65f);
                drawing.DrawSide(shell, 12, shade);
                drawing.FillRounded(
                    shell,
                    Shell,
                    20,
                    () =>
                    {
                        drawing.FillRadialGradient(
                            Shape.Circle(-30, -42, 110),
                            Shell.Lighter(0.6f).WithAlpha(0.75f),
                            Shell.Lighter(0.6f).WithAlpha(0)
                        );
                        drawing.DrawShadow(spiral, shade.WithAlpha(0.75f), 5, 9);
                        drawing.FillRounded(spiral, Shell.Lighter(0.78f), 6, shade: shade);
                    },
                    shade
                );
                drawing.Fill(
                    Shape.Ellipse(0, 0, 27, 10).Transformed(-44, -72, degrees: -32),
                    Colour.White.WithAlpha(0.85f)
                );
            },
            scale: unit
        );
    }
}
