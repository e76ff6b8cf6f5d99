using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>The 3D model of what a skin wears. The character's cube is one unit wide, and its middle is the origin.</summary>
public sealed class SkinMeshes
{
    /// <summary>Shader code for the light. Surfaces that face up are bright, and those that face down are dark.</summary>
    const string LightShaderCode = """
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

    const string PlainShader = "vec4 colour(vec4 texel, vec4 tint) { return painted(tint); }";

    /// <summary>Shader for characters. "flash" mixes their colours with white, from 0 (unchanged) to 1 (all white).</summary>
    const string FlashShader = """
        uniform float flash;
        vec4 colour(vec4 texel, vec4 tint) { return mix(painted(tint), vec4(tint.a), flash); }
        """;

    const float EyeThickness = 2.4f;
    const float PupilThickness = 0.6f;

    /// <summary>Thickness of the white reflection on a pupil.</summary>
    const float GlintThickness = 0.2f;
    const float OutlineWidth = 0.07f;

    public static readonly Material BodyMaterial = MakeMaterial(FlashShader);

    /// <summary>Material for crowns and pedestals, which keep their colours when the character flashes white.</summary>
    public static readonly Material PropMaterial = MakeMaterial(PlainShader);

    /// <summary>The cube that is the body of every character, without eyes. It is white, so that it can be tinted.</summary>
    public static readonly Mesh Cube = MakeMesh(CharacterCube.AddTo);

    static readonly Mesh CubeOutline = Inflate(Cube, OutlineWidth);
    static readonly Mesh CrownEdge = Inflate(Crown.Mesh, Crown.EdgeWidth);
    static readonly Mesh CrownOutline = Inflate(Crown.Mesh, Crown.EdgeWidth + OutlineWidth);

    public static readonly Mesh Pupils = MakeMesh(builder =>
    {
        var front = CharacterCube.EyeFrontZ - PupilThickness;
        foreach (var x in (ReadOnlySpan<float>)[36.6f, 63.4f])
        {
            builder.AddDisc(new(x, 46, front), new(5.4f, 7.8f), PupilThickness, Palette.Ink);
            builder.AddDisc(
                new(x - 1.8f, 42.8f, front - GlintThickness),
                new(1.9f),
                GlintThickness,
                Colour.White
            );
        }
    });

    readonly Colour _body;
    readonly (SkinPart Part, Colour Colour)[] _parts;
    readonly Lazy<Mesh[]> _outlineMeshes;

    internal SkinMeshes(Colour body, (SkinPart, Colour)[] parts)
    {
        (_body, _parts) = (body, parts);
        var paintLayerCount = 0;
        MeshBehindPupils = MakeMesh(builder =>
        {
            AddParts(builder, SkinLayer.Behind);
            // Layers of paint on parts behind the cube do not count for the cube itself.
            builder.PaintLayerCount = 0;
            AddParts(builder, SkinLayer.Markings);
            AddEyes(builder);
            paintLayerCount = builder.PaintLayerCount;
        });
        MeshInFrontOfPupils = MakeMesh(builder =>
        {
            builder.PaintLayerCount = paintLayerCount;
            AddParts(builder, SkinLayer.Front);
        });
        Vector3[] points = [.. MeshBehindPupils.Vertices, .. MeshInFrontOfPupils.Vertices];
        Radius = points.Max(GetDistanceFromAxis);
        var lowestOverPedestal = points
            .Where(point => GetDistanceFromAxis(point) < Pedestal.TopRadius)
            .Select(point => point.Y)
            .DefaultIfEmpty()
            .Min();
        DepthBelowCube = Math.Max(0, CharacterCube.BottomY - lowestOverPedestal);
        _outlineMeshes = new(() =>
            [Inflate(MeshBehindPupils, OutlineWidth), Inflate(MeshInFrontOfPupils, OutlineWidth)]
        );
    }

    /// <summary>The parts behind the pupils, including the white of the eyes.</summary>
    public Mesh MeshBehindPupils { get; }

    /// <summary>Parts that can hide the pupils, such as sunglasses.</summary>
    public Mesh MeshInFrontOfPupils { get; }

    /// <summary>How far the parts reach from the vertical axis of the cube, in widths of the cube.</summary>
    public float Radius { get; }

    /// <summary>How far legs, scarves and the like reach below the cube, in widths of the cube. 0 if nothing does.</summary>
    public float DepthBelowCube { get; }

    /// <summary>Draws a whole character. If <paramref name="meshes"/> is null, draws a plain cube without eyes.</summary>
    /// <param name="outlineColour">
    /// Colour of the outline, or null for none. Needed on a background of the character's colour.
    /// </param>
    /// <param name="crown">Where the character wears a crown, or null if it has none.</param>
    /// <param name="pupilOffset">How far the pupils have moved from the middle of the eyes, in widths of the cube.</param>
    public static void DrawCharacter(
        DrawList list,
        SkinMeshes? meshes,
        in Matrix4x4 pose,
        Colour bodyColour,
        Colour? outlineColour,
        Vector2 pupilOffset,
        CrownPlacement? crown,
        float crownHeight = 0
    )
    {
        var crownPose = crown is null
            ? default
            : crown.Pose * Matrix4x4.CreateTranslation(0, crownHeight, 0) * pose;
        if (outlineColour is { } edge)
        {
            list.SetMaterial(null);
            list.Add(CubeOutline, pose, edge);
            foreach (var part in meshes?._outlineMeshes.Value ?? [])
                list.Add(part, pose, edge);
            if (crown is not null)
                list.Add(CrownOutline, crownPose, edge);
        }
        if (crown is not null)
        {
            list.SetMaterial(null);
            list.Add(CrownEdge, crownPose, Crown.EdgeColour);
            list.SetMaterial(PropMaterial);
            list.Add(Crown.Mesh, crownPose, Colour.White);
        }
        list.SetMaterial(BodyMaterial);
        list.Add(Cube, pose, bodyColour);
        if (meshes is null)
            return;
        list.Add(meshes.MeshBehindPupils, pose, Colour.White);
        list.Add(Pupils, Matrix4x4.CreateTranslation(pupilOffset.WithZ(0)) * pose, Colour.White);
        list.Add(meshes.MeshInFrontOfPupils, pose, Colour.White);
    }

    static float GetDistanceFromAxis(Vector3 point) => new Vector2(point.X, point.Z).Length();

    static Mesh MakeMesh(Action<SkinMeshBuilder> build)
    {
        var builder = new SkinMeshBuilder();
        build(builder);
        return builder.ToMesh();
    }

    /// <summary>Returns the model, thicker by the same distance everywhere, as an outline behind it.</summary>
    static Mesh Inflate(Mesh model, float distance)
    {
        var mesh = new Mesh();
        mesh.Set(
            [.. model.Vertices.Zip(model.Normals!, (point, normal) => point + normal * distance)],
            model.Triangles
        );
        return mesh;
    }

    /// <summary>Adds the white of the eyes, and a shade around it that sets it off from a white face.</summary>
    void AddEyes(SkinMeshBuilder builder)
    {
        new SkinMeshPainter(
            builder,
            SkinPartMeshOptions.Face,
            CharacterCube.WithoutEyes,
            _body,
            Palette.Ink.WithAlpha(0.22f)
        ).FillMirroredPair(CharacterCube.LeftEyeSocket);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            builder.AddDisc(
                new(50 + side * CharacterCube.EyeX, CharacterCube.EyeY, CharacterCube.EyeFrontZ),
                CharacterCube.EyeRadii,
                EyeThickness,
                Colour.White
            );
    }

    void AddParts(SkinMeshBuilder builder, SkinLayer layer)
    {
        var cube = layer == SkinLayer.Front ? CharacterCube.WithEyes : CharacterCube.WithoutEyes;
        foreach (var (part, colour) in _parts)
            if (part.Layer == layer)
            {
                builder.YawDegrees = part.MeshOptions!.YawDegrees;
                var painter = new SkinMeshPainter(builder, part.MeshOptions, cube, _body, colour);
                if (layer == SkinLayer.Markings)
                    painter.DrawClipped(CharacterCube.FrontOutline, () => part.Draw(painter));
                else
                    part.Draw(painter);
            }
        builder.YawDegrees = 0;
    }

    static Material MakeMaterial(string colourShader)
    {
        var material = new Material(LightShaderCode + colourShader) { UsesDepthTest = true };
        material.Set("ink", Palette.Ink);
        return material;
    }
}
