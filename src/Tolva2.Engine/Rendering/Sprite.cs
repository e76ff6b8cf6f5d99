namespace Tolva2.Engine;

/// <summary>Shows a picture in the world, centred on its object.</summary>
[UnusedInGame(Reason = "the game draws its pictures in larger visuals")]
public sealed class Sprite : Visual
{
    public required Picture Picture { get; set; }

    /// <summary>Width and height in units of the object. If one of them is 0, it follows from the picture's shape.</summary>
    public Vector2 Size { get; set; } = new(1, 0);

    public override Bounds Bounds
    {
        get
        {
            var size = ActualSize * Object.WorldScale.XY();
            return Bounds.Around(Position.XY(), size.Length() / 2);
        }
    }

    Vector2 ActualSize
    {
        get
        {
            var shape = Picture.Size.Y / Picture.Size.X;
            return new(Size.X > 0 ? Size.X : Size.Y / shape, Size.Y > 0 ? Size.Y : Size.X * shape);
        }
    }

    protected internal override void Draw(DrawList list) =>
        list.AddPicture(Picture, ActualSize, Object.ToWorldMatrix, Tint);
}
