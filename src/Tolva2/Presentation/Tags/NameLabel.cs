using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the name of a character in the arena, with an optional profile picture on its left.</summary>
public sealed class NameLabel : Visual
{
    const float FaceSize = 34;
    const float Gap = 5;

    static readonly TextStyle Style = new()
    {
        Size = 27,
        OutlineColour = Palette.Ink,
        OutlineWidth = 8,
        Wraps = false,
    };

    readonly TextLayout _layout = new();

    public string Text { get; set; } = "";

    public Picture? ProfilePicture { get; set; }

    public bool ShowsProfilePicture { get; set; }

    /// <summary>Width in canvas units that is kept free on the right of the text, for example for the gauge of powers.</summary>
    public float FreeWidth { get; set; }

    /// <summary>Right end of the label and its free width, measured from the label's middle in canvas units.</summary>
    public float EndX => (GetLayout().Size.X + ProfilePictureWidth + FreeWidth) / 2;

    float ProfilePictureWidth =>
        ShowsProfilePicture && ProfilePicture is not null ? FaceSize + Gap : 0;

    public override Bounds Bounds =>
        Bounds.Around(
            Position.XY(),
            (_layout.Size.X / ArenaScale.CanvasUnitsPerWorldUnit + 1) * Object.WorldScale.X
        );

    protected override void Draw(DrawList list)
    {
        var (left, faceWidth) = (-EndX, ProfilePictureWidth);
        if (faceWidth > 0)
            DrawProfilePicture(list, new(left, -FaceSize / 2, FaceSize, FaceSize));
        list.Add(
            _layout.Quads,
            GetWorldTransform(new(left + faceWidth, -_layout.Size.Y / 2)),
            Tint
        );
    }

    TextLayout GetLayout()
    {
        _layout.Set(Text, Style, parsesMarkup: false);
        return _layout;
    }

    void DrawProfilePicture(DrawList list, Rect area) =>
        list.Add(
            [
                ProfilePictureFrame.MakeQuad(area, Palette.Ink),
                ProfilePicture!.MakeQuad(area.Shrunk(3), Colour.White),
            ],
            GetWorldTransform(Vector2.Zero),
            Colour.White.WithAlpha(Tint.A)
        );

    static Picture ProfilePictureFrame =>
        Picture.GetOrMake("Face Frame", 60, 60, drawing =>
            drawing.Fill(Shape.Box(0, 0, 60, 60, 14), Colour.White)
        );

    Matrix3x2 GetWorldTransform(Vector2 offset) =>
        Matrix3x2.CreateTranslation(offset)
        * Matrix3x2.CreateScale(Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit)
        * Matrix3x2.CreateTranslation(Position.XY());
}
