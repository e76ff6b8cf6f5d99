using Tolva2.Presentation;

namespace Tolva2.Stage;

/// <summary>A character as a solid body that can be seen from all sides.</summary>
sealed class FigureView : Visual
{
    /// <summary>In units of the world.</summary>
    const float Width = 72 / ArenaScale.UnitsPerWorldUnit;
    const float Tilt = 20;

    public override Bounds Bounds => Bounds.Around(Position.XY(), Width * 1.5f);

    protected internal override void Draw(DrawList list)
    {
        var place =
            Matrix4x4.CreateFromQuaternion(Maths.Turn(Tilt, 0, 0))
            * Matrix4x4.CreateScale(Width)
            * Object.ToWorldMatrix;
        list.Use(Toy.Solid);
        list.Add(Toy.Body, place, Tint);
        list.Add(Toy.Eyes, place, Colour.White);
        list.Add(Toy.Pupils, place, Colour.White);
        list.Use(null);
    }
}
