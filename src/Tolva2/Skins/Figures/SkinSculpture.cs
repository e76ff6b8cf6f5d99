using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>A skin in the round, about the middle of a cube that is one unit wide.</summary>
public sealed class SkinSculpture
{
    /// <summary>What looks up is light and what looks down is dark, as everywhere, and a soft light lies on one shoulder.</summary>
    const string Paint = """
        uniform vec4 ink;
        vec4 painted(vec4 tint)
        {
            vec3 facing = normalize(normal);
            float dark = 0.36 * smoothstep(0.1, 0.85, -facing.y) + 0.16 * smoothstep(0.5, 1.0, abs(facing.x));
            float bright = 0.3 * smoothstep(0.3, 0.85, facing.y);
            float shine = 0.3 * smoothstep(0.955, 0.985, dot(facing, vec3(-0.42, 0.66, -0.62)));
            vec3 paint = mix(mix(tint.rgb, ink.rgb * tint.a, dark), vec3(tint.a), min(bright + shine, 0.5));
            return vec4(paint, tint.a);
        }
        """;

    const string Steady = "vec4 colour(vec4 texel, vec4 tint) { return painted(tint); }";

    /// <summary>As much of its colours is lost in white as "flash" says.</summary>
    const string Flashing = """
        uniform float flash;
        vec4 colour(vec4 texel, vec4 tint) { return mix(painted(tint), vec4(tint.a), flash); }
        """;

    const float PupilHeight = 0.006f;
    const float RimWidth = 0.034f;

    public static readonly Material Clay = MakeClay(Flashing);

    /// <summary>For what belongs to a character and keeps its colours.</summary>
    public static readonly Material Stone = MakeClay(Steady);

    /// <summary>The cube without anything, to be tinted.</summary>
    public static readonly Mesh Cube = Form(ClayCube.AddTo);

    static readonly Mesh RimOfCube = Widened(Cube, RimWidth);
    static readonly Mesh EdgeOfCrown = Widened(Crown.Mesh, Crown.EdgeWidth);

    public static readonly Mesh Pupils = Form(clay =>
    {
        var pen = new ClayPen(clay, SkinForm.Face, ClayCube.Seeing, Palette.Ink, Palette.Ink);
        pen.SolidPair(Shape.Ellipse(36.6f, 46, 5.4f, 7.8f), thickness: 0.8f);
        foreach (var x in (ReadOnlySpan<float>)[34.8f, 61.6f])
            pen.Fill(Shape.Circle(x, 42.8f, 1.9f), Colour.White);
    });

    readonly Colour _body;
    readonly (SkinPart Part, Colour Colour)[] _parts;
    readonly Lazy<Mesh[]> _rims;

    internal SkinSculpture(Colour body, (SkinPart, Colour)[] parts)
    {
        (_body, _parts) = (body, parts);
        var coats = 0;
        Behind = Form(clay =>
        {
            AddParts(clay, SkinLayer.Behind);
            // Paint on ears or paws lifts nothing on the cube.
            clay.Coats = 0;
            AddParts(clay, SkinLayer.Marks);
            var eyes = new ClayPen(clay, SkinForm.Face, ClayCube.Plain, body, Colour.White);
            eyes.SolidPair(ClayCube.Eye, thickness: 2);
            coats = clay.Coats;
        });
        Front = Form(clay =>
        {
            clay.Coats = coats;
            AddParts(clay, SkinLayer.Front);
        });
        Reach = Behind
            .Vertices.Concat(Front.Vertices)
            .Max(point => new Vector2(point.X, point.Z).Length());
        _rims = new(() => [Widened(Behind, RimWidth), Widened(Front, RimWidth)]);
    }

    /// <summary>What is drawn before the pupils, with the white of the eyes.</summary>
    public Mesh Behind { get; }

    /// <summary>What may hide the pupils.</summary>
    public Mesh Front { get; }

    /// <summary>How far it reaches from its upright axis, in widths of the cube.</summary>
    public float Reach { get; }

    /// <summary>Shows a whole character; a plain cube without eyes where it has no skin yet.</summary>
    /// <param name="rim">A light edge keeps it apart from what has its own colour.</param>
    /// <param name="crown">Where it wears one.</param>
    /// <param name="look">How far the pupils are from their place, in widths of the cube.</param>
    public static void AddTo(
        DrawList list,
        SkinSculpture? sculpture,
        in Matrix4x4 pose,
        Colour colour,
        Colour? rim,
        Vector2 look,
        CrownSeat? crown
    )
    {
        if (rim is { } edge)
        {
            list.Use(null);
            list.Add(RimOfCube, pose, edge);
            foreach (var part in sculpture?._rims.Value ?? [])
                list.Add(part, pose, edge);
        }
        if (crown is not null)
        {
            list.Use(null);
            list.Add(EdgeOfCrown, crown.Pose * pose, Crown.Edge);
            list.Use(Stone);
            list.Add(Crown.Mesh, crown.Pose * pose, Colour.White);
        }
        list.Use(Clay);
        list.Add(Cube, pose, colour);
        if (sculpture is null)
            return;
        list.Add(sculpture.Behind, pose, Colour.White);
        list.Add(
            Pupils,
            Matrix4x4.CreateTranslation(look.WithZ(-PupilHeight)) * pose,
            Colour.White
        );
        list.Add(sculpture.Front, pose, Colour.White);
    }

    static Mesh Form(Action<ClayMesh> add)
    {
        var clay = new ClayMesh();
        add(clay);
        return clay.ToMesh();
    }

    static Mesh Widened(Mesh mesh, float by)
    {
        var wide = new Mesh();
        wide.Set(
            [.. mesh.Vertices.Zip(mesh.Normals!, (place, normal) => place + normal * by)],
            mesh.Triangles
        );
        return wide;
    }

    void AddParts(ClayMesh clay, SkinLayer layer)
    {
        var cube = layer == SkinLayer.Front ? ClayCube.Seeing : ClayCube.Plain;
        foreach (var (part, colour) in _parts)
            if (part.Layer == layer)
            {
                clay.Turn = part.Form!.Turn;
                var pen = new ClayPen(clay, part.Form, cube, _body, colour);
                if (layer == SkinLayer.Marks)
                    pen.Inside(ClayCube.Outline, () => part.Draw(pen));
                else
                    part.Draw(pen);
            }
        clay.Turn = 0;
    }

    static Material MakeClay(string light)
    {
        var clay = new Material(Paint + light) { IsSolid = true };
        clay.Set("ink", Palette.Ink);
        return clay;
    }
}
