using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>What is solid of a figure, in the pose that the figure gives it.</summary>
sealed class FigureBody(Figure figure) : Visual
{
    /// <summary>What looks up is light and what looks down is dark, as everywhere, and a soft light lies on one shoulder.</summary>
    const string Paint = """
        uniform vec4 ink;
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec3 facing = normalize(normal);
            float dark = 0.36 * smoothstep(0.1, 0.85, -facing.y) + 0.16 * smoothstep(0.5, 1.0, abs(facing.x));
            float bright = 0.3 * smoothstep(0.3, 0.85, facing.y);
            float shine = 0.3 * smoothstep(0.955, 0.985, dot(facing, vec3(-0.42, 0.66, -0.62)));
            vec3 paint = mix(mix(tint.rgb, ink.rgb * tint.a, dark), vec3(tint.a), min(bright + shine, 0.5));
            return vec4(paint, tint.a);
        }
        """;

    const float PupilHeight = 0.006f;
    const float RimSize = 1.075f;

    static readonly Material Clay = MakeClay();

    public override Bounds Bounds => Bounds.Around(Position.XY(), 2);

    protected override void Draw(DrawList list)
    {
        var pose = figure.Pose * Object.ToWorldMatrix;
        list.Use(Clay);
        if (figure.PedestalColour is { } pedestal)
            list.Add(Pedestal.Mesh, figure.PoseOfPedestal * Object.ToWorldMatrix, pedestal);
        if (figure.RimColour is { } rim)
        {
            list.Use(null);
            list.Add(SkinSculpture.Cube, Matrix4x4.CreateScale(RimSize) * pose, rim);
            list.Use(Clay);
        }
        list.Add(SkinSculpture.Cube, pose, figure.Colour);
        if (figure.Sculpture is not { } sculpture)
            return;
        list.Add(sculpture.Behind, pose, Colour.White);
        list.Add(
            SkinSculpture.Pupils,
            Matrix4x4.CreateTranslation(figure.Look.WithZ(-PupilHeight)) * pose,
            Colour.White
        );
        list.Add(sculpture.Front, pose, Colour.White);
    }

    static Material MakeClay()
    {
        var clay = new Material(Paint) { IsSolid = true };
        clay.Set("ink", Palette.Ink);
        return clay;
    }
}
