using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Pictures for single particles. They are white and grey, so that an effect can give them any colour.</summary>
static class ParticleSprites
{
    const float Size = 48;
    const float SplatSize = 128;

    const string TongueOutline =
        "M 30 1 C 41 1 44 11 47 21 C 50 30 55 35 55 46 C 55 61 44 71 28 71 C 12 71 1 61 1 46 C 1 34 10 29 14 19 C 18 9 20 1 30 1";

    static readonly Vector2 TongueSize = new(56, 72);
    static readonly Colour FlameLight = "#FFF3C8";

    /// <summary>Balls of paint that melt into one splat, as positions from its centre and radii.</summary>
    static readonly (float X, float Y, float Radius)[] SplatBalls =
    [
        (-8, -2, 27),
        (9, 3, 28),
        (49, -8, 6),
        (32, -31, 5),
        (10, -47, 7),
        (-26, -38, 4.5f),
        (-48, -18, 7),
        (-40, 20, 4),
        (-22, 42, 6.5f),
        (12, 44, 4),
        (37, 33, 7),
    ];

    public static Picture PaintDrop => Draw(nameof(PaintDrop), drawing =>
        {
            drawing.Fill(Shape.Circle(24, 26, 21), "#B4B9C9");
            drawing.Fill(Shape.Circle(24, 22, 21), Colour.White);
        });

    /// <summary>A thick drop of wet paint with a white reflection. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture GlossyDrop => Draw(nameof(GlossyDrop), drawing =>
        {
            drawing.Fill(Shape.Circle(24, 27, 20), "#808080");
            drawing.Fill(Shape.Circle(24, 21, 20), "#C0C0C0");
            drawing.Fill(Shape.Ellipse(17, 13, 7, 4.5f), Colour.White);
        });

    /// <summary>A drop of the paint that also makes up splats, with a white rim. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture RimmedDrop => Draw(nameof(RimmedDrop), drawing =>
        {
            drawing.Fill(Shape.Circle(24, 24, 23), Colour.White);
            drawing.Fill(Shape.Circle(24, 25, 20), "#808080");
            drawing.Fill(Shape.Circle(24, 22, 19), "#C0C0C0");
            drawing.Fill(Shape.Ellipse(18, 15, 5.5f, 3.5f), Colour.White);
        });

    /// <summary>A rounded block, as a piece that breaks off a character or the ground.</summary>
    public static Picture CubePiece => Draw(nameof(CubePiece), drawing =>
        {
            drawing.Fill(Shape.Box(5, 10, 38, 35, 11), "#A9AFC2");
            drawing.Fill(Shape.Box(5, 4, 38, 33, 11), Colour.White);
        });

    /// <summary>The same with a white rim, if it is drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture RimmedCubePiece => Draw(nameof(RimmedCubePiece), drawing =>
        {
            drawing.Fill(Shape.Box(2, 1, 44, 46, 14), Colour.White);
            drawing.Fill(Shape.Box(6, 11, 36, 32, 10), "#808080");
            drawing.Fill(Shape.Box(6, 5, 36, 31, 10), "#C0C0C0");
        });

    /// <summary>Keeps white pixels of a picture white, and gives the character's colour to grey ones.</summary>
    public static readonly Material RimMaterial = new(
        """
        vec4 colour(vec4 texel, vec4 tint)
        {
            float rim = smoothstep(0.8, 1.0, texel.r / max(texel.a, 0.01));
            return texel * mix(vec4(tint.rgb * 1.33, tint.a), vec4(tint.a), rim);
        }
        """
    );

    /// <summary>A plain disc. Unlike a drop of paint, it has no dark side, because fire glows.</summary>
    public static Picture Flame =>
        Draw(nameof(Flame), drawing => drawing.Fill(Shape.Circle(24, 24, 22), Colour.White));

    /// <summary>A fat, soft tongue of fire.</summary>
    public static Picture FlameTongue =>
        Picture.GetOrMake("Flame Tongue", TongueSize.X, TongueSize.Y, static drawing =>
        {
            var tongue = Shape.Parse(TongueOutline);
            drawing.Fill(tongue, "#F4452A", "#FFA024");
            drawing.DrawInside(tongue, () =>
                drawing.DrawShadow(tongue.Transformed(0, 14), "#FFB52E", 5, 0)
            );
            drawing.Fill(
                Shape.Ellipse(0, 0, 3.5f, 9).Transformed(22, 21, degrees: 16),
                Colour.White.WithAlpha(0.6f)
            );
        });

    /// <summary>A light rim around <see cref="FlameTongue"/>, which shows the fire on land of its own colour.</summary>
    public static Picture FlameRim =>
        Picture.GetOrMake(
            "Flame Rim",
            TongueSize.X,
            TongueSize.Y,
            static drawing =>
            {
                var tongue = Shape.Parse(TongueOutline);
                drawing.Fill(tongue, FlameLight);
                drawing.Stroke(tongue, FlameLight, 7);
            },
            overhang: 10
        );

    /// <summary>The hottest part of <see cref="FlameTongue"/>.</summary>
    public static Picture FlameCore =>
        Picture.GetOrMake(
            "Flame Core",
            TongueSize.X,
            TongueSize.Y,
            static drawing => drawing.DrawShadow(Shape.Parse(TongueOutline), FlameLight, 4, 0),
            overhang: 10
        );

    public static Picture Puff =>
        Picture.GetOrMake("Particle Puff", Size, Size, drawing =>
            drawing.FillRadialGradient(Shape.Circle(24, 24, 24), Colour.White, Colour.Clear)
        );

    public static Picture Star =>
        Draw(nameof(Star), drawing => drawing.Fill(Shape.Star(24, 25, 22, 11, 5), Colour.White));

    /// <summary>Thick, wet paint that runs out to all sides, with a white rim. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture Splat =>
        Picture.GetOrMake("Particle Splat", SplatSize, SplatSize, drawing =>
        {
            var splat = PaintBlobs.MakeOutline(
                new(SplatSize / 2, SplatSize / 2 - 2),
                SplatSize / 2,
                SplatBalls
            );
            var rim = splat.Stroked(7);
            drawing.DrawSide(rim, 6, Colour.White);
            drawing.Fill(rim, Colour.White);
            drawing.DrawSide(splat, 6, "#808080");
            drawing.Fill(splat, "#C8C8C8", "#B8B8B8");
            drawing.Fill(
                Shape.Ellipse(0, 0, 13, 5).Transformed(46, 41, degrees: -24),
                Colour.White
            );
            drawing.Fill(Shape.Circle(31, 53, 3), Colour.White);
        });

    /// <summary>A flash of lightning with a dark outline. Drawn with <see cref="RimMaterial"/>.</summary>
    public static Picture Bolt => Draw(nameof(Bolt), drawing =>
        {
            var bolt = Shape.Parse("M 28 4 L 12 27 L 22 27 L 18 44 L 36 19 L 25 19 Z");
            drawing.Stroke(bolt, "#404040", 7);
            drawing.Fill(bolt, Colour.White, "#C0C0C0");
        });

    /// <summary>
    /// Draws ten thick white rays with an outline in the particle's colour on particles without a picture. The more transparent the
    /// colour is, the shorter they are.
    /// </summary>
    public static readonly Material RayMaterial = new(
        """
        const float anglePerRay = 0.628319;

        // Lengths as fractions of half the particle's size.
        const float outerRadius = 0.88;
        const float rayLength = 0.34;
        const float maxHalfWidth = 0.1;

        const float halfWidthInWorldUnits = 0.42;
        const float outlineShare = 0.45;

        // How much shorter every second ray is.
        const float shorterShare = 0.45;

        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = uv * 2.0 - 1.0;
            float pixel = abs(dFdx(place.x));
            float worldUnit = pixel / max(abs(dFdx(worldPosition.x)), 0.000001);
            float angle = atan(place.y, place.x);
            float sector = floor(angle / anglePerRay + 0.5);
            float turn = angle - sector * anglePerRay;
            float halfWidth = min(maxHalfWidth, halfWidthInWorldUnits * worldUnit) * sqrt(tint.a);
            vec2 ray = length(place) * vec2(cos(turn), sin(turn)) - vec2(outerRadius, 0.0);
            ray.x -= clamp(ray.x, -rayLength * tint.a * (1.0 - shorterShare * mod(sector, 2.0)), 0.0);
            float edge = length(ray) - halfWidth;
            float white = clamp(0.5 - (edge + outlineShare * halfWidth) / pixel, 0.0, 1.0);
            float all = clamp(0.5 - edge / pixel, 0.0, 1.0);
            return vec4(mix(tint.rgb / max(tint.a, 0.01), vec3(1.0), white), 1.0) * all;
        }
        """
    );

    /// <summary>
    /// Darkens everything behind particles without a picture, except a circle with a soft edge in the middle of each particle. Its
    /// radius is in world units.
    /// </summary>
    public static readonly Material DuskMaterial = new(
        """
        vec4 colour(vec4 texel, vec4 tint)
        {
            float worldUnitsPerUv = abs(dFdx(worldPosition.x)) / max(abs(dFdx(uv.x)), 0.000001);
            return tint * smoothstep(7.5, 13.0, distance(uv, vec2(0.5)) * worldUnitsPerUv);
        }
        """
    )
    {
        IsMultiplied = true,
    };

    /// <summary>
    /// Draws a thick ring of paint and eight drops outside of it on particles without a picture, all with a white rim. The more
    /// transparent their colour is, the thinner they are.
    /// </summary>
    public static readonly Material PaintRingMaterial = new(
        """
        const float anglePerDrop = 0.785398;

        // Lengths as fractions of half the particle's size.
        const float ringRadius = 0.74;
        const float ringWaveHeight = 0.03;
        const float farthestDrop = 0.96;
        const float dropFlight = 0.14;
        const float dropLength = 0.05;

        // Lengths in world units. Where the ring gets thinner than tearThickness, it soon tears.
        const float ringThickness = 1.45;
        const float tearThickness = 0.6;
        const float dropSize = 0.42;
        const float rimWidth = 0.16;

        vec4 colour(vec4 texel, vec4 tint)
        {
            vec2 place = uv * 2.0 - 1.0;
            float pixel = abs(dFdx(place.x));
            float worldUnit = pixel / max(abs(dFdx(worldPosition.x)), 0.000001);
            float radius = length(place);
            float angle = atan(place.y, place.x);
            float wave = 0.6 * sin(5.0 * angle + 1.0) + 0.4 * sin(8.0 * angle);
            float thickness = ringThickness * worldUnit * (1.15 * tint.a - 0.15 + 0.16 * sin(7.0 * angle + 2.0));
            thickness -= tearThickness * worldUnit * (1.0 - smoothstep(0.0, tearThickness * worldUnit, thickness));
            float ring = abs(radius - ringRadius - ringWaveHeight * wave) - 0.5 * thickness;
            float sector = floor(angle / anglePerDrop + 0.5);
            float turn = angle - sector * anglePerDrop + 0.2 * sin(sector * 5.0);
            float start = farthestDrop - dropFlight * tint.a + 0.05 * sin(sector * 3.0);
            vec2 drop = radius * vec2(cos(turn), sin(turn)) - vec2(start, 0.0);
            drop.x -= clamp(drop.x, -dropLength - 0.035 * sin(sector * 4.0), 0.0);
            float dropRadius = (dropSize + 0.14 * sin(sector * 2.0)) * worldUnit * min(1.6 * tint.a - 0.1, 4.0 - 4.0 * tint.a);
            float paint = min(ring, length(drop) - dropRadius);
            float rim = rimWidth * worldUnit * smoothstep(0.05, 0.3, tint.a);
            float own = clamp(0.5 - paint / pixel, 0.0, 1.0);
            float ringRim = min(rim, 0.5 * thickness);
            float all = clamp(0.5 - min(ring - ringRim, length(drop) - dropRadius - rim) / pixel, 0.0, 1.0);
            return vec4(mix(vec3(1.0), tint.rgb / max(tint.a, 0.01), own), 1.0) * all;
        }
        """
    );

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Particle {name}", Size, Size, draw);
}
