using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Meshes and materials for the body of a character: a block with rounded corners and two eyes, one unit wide.</summary>
static class CharacterMeshes
{
    const float Height = 0.86f;
    const float FrontZ = -0.3f;
    const float Corner = 0.27f;

    /// <summary>Distance in depth between flat parts that lie on top of each other.</summary>
    const float Layer = 0.01f;

    /// <summary>
    /// Shader that darkens surfaces facing down and lightens surfaces facing up. A texture coordinate U above 0 makes a surface
    /// even lighter. The dark side of white characters is pale blue, because it would look dirty in grey.
    /// </summary>
    const string Paint = """
        uniform vec4 ink;
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec3 facing = normalize(normal);
            float dark = 0.34 * smoothstep(0.05, 0.5, -facing.y) + 0.14 * abs(facing.x);
            float bright = 0.25 * smoothstep(0.5, 0.95, facing.y) + uv.x;
            float whiteness = min(tint.r, min(tint.g, tint.b)) / max(tint.a, 0.001);
            vec3 shade = mix(ink.rgb, vec3(0.6, 0.7, 0.95), whiteness * whiteness) * tint.a;
            vec3 paint = mix(mix(tint.rgb, shade, dark), vec3(tint.a), bright);
            return vec4(paint * light, tint.a);
        }
        """;

    public static readonly Material Material = SetInkColour(new(Paint));

    public static readonly Mesh Body = new MeshBuilder()
        .AddExtrudedPolygon(Polygons.Box(1, Height, Corner), FrontZ, -FrontZ, Colour.White)
        .AddPolygon(
            Array.ConvertAll(Polygons.Box(0.96f, 0.4f, 0.2f), p => p + new Vector2(0, 0.21f)),
            FrontZ - Layer,
            Colour.White,
            GetHighlight
        )
        .ToMesh();

    /// <summary>The white of the eyes, and a shade around it that sets it off from a white face.</summary>
    public static readonly Mesh Eyes = MakeMeshForBothEyes(
        (builder, side) =>
            builder
                .AddPolygon(
                    Polygons.Ellipse(new(side * 0.195f, -0.035f), 0.162f, 0.21f),
                    FrontZ - Layer * 1.5f,
                    Palette.Ink.WithAlpha(0.16f)
                )
                .AddPolygon(
                    Polygons.Ellipse(new(side * 0.195f, -0.03f), 0.14f, 0.185f),
                    FrontZ - Layer * 2,
                    Colour.White
                )
    );

    public static readonly Mesh Pupils = MakeMeshForBothEyes(
        (builder, side) =>
            builder
                .AddPolygon(
                    Polygons.Ellipse(new(side * 0.195f, -0.05f), 0.075f, 0.11f),
                    FrontZ - Layer * 3,
                    Palette.Ink
                )
                .AddPolygon(
                    Polygons.Ellipse(new(side * 0.195f - 0.025f, -0.005f), 0.025f, 0.025f, 10),
                    FrontZ - Layer * 4,
                    Colour.White
                )
    );

    /// <summary>Returns how much lighter a point of the face is: the upper edge, as if the cube were round.</summary>
    static Vector2 GetHighlight(Vector2 point) => new(MathF.Max(0, point.Y - 0.05f), 0);

    static Mesh MakeMeshForBothEyes(Action<MeshBuilder, int> addEyeAtSide)
    {
        var builder = new MeshBuilder();
        addEyeAtSide(builder, -1);
        addEyeAtSide(builder, 1);
        return builder.ToMesh();
    }

    static Material SetInkColour(Material material)
    {
        material.Set("ink", Palette.Ink);
        return material;
    }
}
