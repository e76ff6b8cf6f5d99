using Tolva2.Skins;

namespace Tolva2.Tests.Skins;

public sealed class FigureOutlineTests
{
    [Fact]
    public void The_outline_of_a_quill_is_equally_wide_around_its_tip_and_at_its_sides()
    {
        const float width = 0.07f;
        var builder = new SkinMeshBuilder();
        (float Y, float Radius)[] rings =
        [
            (57, 9.6f),
            (50, 7.6f),
            (43, 5.5f),
            (36, 3.4f),
            (30, 1.6f),
            (27, 0.8f),
            (26, 0.02f),
        ];
        builder.AddTaperedTube(
            [.. rings.Select(ring => (new Vector3(50, ring.Y, 0), ring.Radius))],
            Colour.White
        );
        var quill = builder.ToMesh();

        var outline = FigureOutline.Make(quill, width);

        for (var degrees = 0; degrees < 180; degrees += 10)
        {
            var direction = Maths.Direction(degrees).WithZ(0);
            var widthHere = GetReach(outline, direction) - GetReach(quill, direction);
            Assert.InRange(widthHere, 0.9f * width, 1.05f * width);
        }

        static float GetReach(Mesh mesh, Vector3 direction) =>
            mesh.Vertices.Max(vertex => Vector3.Dot(vertex, direction));
    }
}
