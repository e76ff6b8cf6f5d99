using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Pictures for single particles. They are white and grey, so that an effect can give them any colour.</summary>
static class ParticleSprites
{
    const float Size = 48;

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

    public static Picture Puff =>
        Picture.GetOrMake("Particle Puff", Size, Size, drawing =>
            drawing.FillRadialGradient(Shape.Circle(24, 24, 24), Colour.White, Colour.Clear)
        );

    public static Picture Star =>
        Draw(nameof(Star), drawing => drawing.Fill(Shape.Star(24, 25, 22, 11, 5), Colour.White));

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

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Particle {name}", Size, Size, draw);
}
