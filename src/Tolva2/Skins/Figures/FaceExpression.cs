using Tolva2.Ui;

namespace Tolva2.Skins;

public enum Mood
{
    Calm,
    Happy,

    /// <summary>Happy with closed eyes, for a short moment.</summary>
    Overjoyed,
    Sad,
}

/// <summary>
/// The 3D models that change the face of any character: a mouth, which covers a painted smile, and eyelids. A character with a beak,
/// a beard or the like keeps its own mouth.
/// </summary>
sealed class FaceExpression
{
    /// <summary>
    /// Number of paint layers below the mouth and below closed eyes, so that fur and painted smiles do not show through.
    /// </summary>
    const int PaintLayersOnFace = 22;

    /// <summary>The same for eyelids over open eyes. They must cover the pupils, but not an eye patch.</summary>
    const int PaintLayersBelowEyelids = 6;

    /// <summary>
    /// How far something must stand out from the middle of a 3D model to be solid. Paint on the face is closer. The character's cube
    /// is one unit wide.
    /// </summary>
    const float MinDepthOfSolidParts = 0.465f;

    /// <summary>
    /// Places for the mouth, from the best one on: the area that must be free there, and the pose of the mouth. The second place is
    /// below a nose.
    /// </summary>
    static readonly (Rect Area, Matrix4x4 Pose)[] MouthPlaces =
    [
        (new(-0.12f, -0.32f, 0.24f, 0.12f), Matrix4x4.Identity),
        (
            new(-0.08f, -0.41f, 0.16f, 0.13f),
            Matrix4x4.CreateScale(0.62f, 0.62f, 1) * Matrix4x4.CreateTranslation(0, -0.178f, 0)
        ),
    ];

    /// <summary>The eye with a small margin, because a rim of white around an eyelid would look like a mistake.</summary>
    static readonly Shape EyeSocket = Shape.Ellipse(36.2f, 45, 10.9f, 13.7f);

    /// <summary>Middle of the left eye, measured from the middle of the cube in widths of the cube.</summary>
    static readonly Vector2 EyeCentre =
        new Vector2(-CharacterCube.EyeX, 50 - CharacterCube.EyeY) / SkinPictures.CubeWidth;

    /// <summary>How far markings on the face are from the middle of a 3D model. Manes and shells are behind the face.</summary>
    const float MinDepthOfMarkings = 0.41f;

    /// <summary>How different the face must be from the dark lines of closed eyes. On a darker face, the lines are white.</summary>
    const float MinDistanceToClosedEyes = 0.65f;

    static readonly FaceExpression Happy = new(DrawLaugh);
    static readonly FaceExpression Overjoyed = new(DrawLaugh)
    {
        HasClosedEyes = true,
        // The face is flat there, because no eye bulges below the lines.
        Eyelids = MakeMesh(DrawClosedEyes, CharacterCube.WithoutEyes, PaintLayersOnFace),
    };
    static readonly FaceExpression Sad = new(DrawSadMouth)
    {
        Eyelids = MakeMesh(DrawDroopingLids, CharacterCube.WithEyes, PaintLayersBelowEyelids),
    };

    FaceExpression(Action<SkinPartPainter> drawMouth) =>
        Mouth = MakeMesh(drawMouth, CharacterCube.WithEyes, PaintLayersOnFace);

    /// <summary>Whether the eyes are not drawn, because <see cref="Eyelids"/> has the lines of closed eyes instead.</summary>
    public bool HasClosedEyes { get; private init; }

    /// <summary>White eyelids or lines of closed eyes, which must be tinted, or null if the eyes are wide open.</summary>
    public Mesh? Eyelids { get; private init; }

    public Mesh Mouth { get; }

    /// <summary>Returns the expression for a mood, or null if the face stays as it is.</summary>
    public static FaceExpression? Find(Mood mood) =>
        mood switch
        {
            Mood.Happy => Happy,
            Mood.Overjoyed => Overjoyed,
            Mood.Sad => Sad,
            _ => null,
        };

    /// <summary>
    /// Returns the pose of a character's mouth on its face, or null if something solid covers all places for a mouth.
    /// </summary>
    public static Matrix4x4? FindMouthPose(Mesh partsInFront)
    {
        foreach (var (area, pose) in MouthPlaces)
            if (!Array.Exists(partsInFront.Vertices, point => IsSolidPartIn(area, point)))
                return pose;
        return null;
    }

    /// <summary>
    /// Returns the colour of closed eyes, so that they are visible on the face: on a marking around the eyes, such as the patches of
    /// a panda, or else on the body.
    /// </summary>
    public static Colour FindClosedEyeColour(Mesh markings, Colour body)
    {
        var (frontmost, depth) = (body, -MinDepthOfMarkings);
        for (var i = 0; i < markings.Triangles.Length; i += 3)
        {
            var corners = markings.Triangles.AsSpan(i, 3);
            if (markings.Vertices[corners[0]].Z < depth && CoversEye(markings.Vertices, corners))
                (frontmost, depth) = (
                    Colour.FromRgba(markings.Colours![corners[0]]),
                    markings.Vertices[corners[0]].Z
                );
        }
        return frontmost.DistanceTo(Palette.Ink) > MinDistanceToClosedEyes
            ? Palette.Ink
            : Colour.White;
    }

    static bool CoversEye(Vector3[] vertices, ReadOnlySpan<int> corners)
    {
        var (a, b, c) = (
            vertices[corners[0]].XY() - EyeCentre,
            vertices[corners[1]].XY() - EyeCentre,
            vertices[corners[2]].XY() - EyeCentre
        );
        var side = IsLeftOf(a, b);
        return side == IsLeftOf(b, c) && side == IsLeftOf(c, a);

        static bool IsLeftOf(Vector2 from, Vector2 to) => from.X * to.Y > from.Y * to.X;
    }

    static bool IsSolidPartIn(Rect area, Vector3 point) =>
        point.Z < -MinDepthOfSolidParts && area.Contains(point.XY());

    static void DrawClosedEyes(SkinPartPainter painter) =>
        painter.StrokeMirroredPair("M 29 48 Q 36.2 35 43.4 48", Colour.White, 5);

    static void DrawDroopingLids(SkinPartPainter painter) =>
        painter.FillMirroredPair(
            EyeSocket.Intersect(Shape.Polygon(new(20, 20), new(52, 20), new(52, 34), new(20, 49)))
        );

    static void DrawLaugh(SkinPartPainter painter) =>
        DrawOpenMouth(
            painter,
            "M 35 60 Q 50 63.5 65 60 Q 65 79 50 79 Q 35 79 35 60 Z",
            tongueY: 79
        );

    static void DrawSadMouth(SkinPartPainter painter) =>
        DrawOpenMouth(painter, "M 35 77 C 29 53.5 71 53.5 65 77 Q 50 70 35 77 Z", tongueY: 78);

    static void DrawOpenMouth(SkinPartPainter painter, string outline, float tongueY)
    {
        var mouth = Shape.Parse(outline);
        painter.Fill(mouth, FaceParts.Mouth);
        painter.DrawClipped(mouth, () =>
            painter.Fill(Shape.Ellipse(50, tongueY, 9.5f, 6.5f), FaceParts.TongueInMouth)
        );
    }

    static Mesh MakeMesh(Action<SkinPartPainter> draw, CharacterCube cube, int paintLayersBelow)
    {
        var builder = new SkinMeshBuilder { PaintLayerCount = paintLayersBelow };
        draw(
            new SkinMeshPainter(builder, SkinPartMeshOptions.Face, cube, Colour.White, Colour.White)
        );
        return builder.ToMesh();
    }
}
