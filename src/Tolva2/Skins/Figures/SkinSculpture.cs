using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>A skin in the round, about the middle of a cube that is one unit wide.</summary>
public sealed class SkinSculpture
{
    /// <summary>The cube without anything, to be tinted.</summary>
    public static readonly Mesh Cube = Form(ClayCube.AddTo);

    public static readonly Mesh Pupils = Form(clay =>
    {
        var pen = new ClayPen(clay, SkinForm.Face, ClayCube.Seeing, Palette.Ink, Palette.Ink);
        pen.SolidPair(Shape.Ellipse(36.6f, 46, 5.4f, 7.8f), thickness: 0.8f);
        foreach (var x in (ReadOnlySpan<float>)[34.8f, 61.6f])
            pen.Fill(Shape.Circle(x, 42.8f, 1.9f), Colour.White);
    });

    readonly Colour _body;
    readonly (SkinPart Part, Colour Colour)[] _parts;

    internal SkinSculpture(Colour body, (SkinPart, Colour)[] parts)
    {
        (_body, _parts) = (body, parts);
        var coats = 0;
        Behind = Form(clay =>
        {
            AddParts(clay, SkinLayer.Behind);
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
    }

    /// <summary>What is drawn before the pupils, with the white of the eyes.</summary>
    public Mesh Behind { get; }

    /// <summary>What may hide the pupils.</summary>
    public Mesh Front { get; }

    static Mesh Form(Action<ClayMesh> add)
    {
        var clay = new ClayMesh();
        add(clay);
        return clay.ToMesh();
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
}
