using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Walks through the visible elements and collects what they look like.</summary>
public sealed class Painter
{
    readonly List<Quad> _quads = [];
    DrawList _list = null!;
    Matrix3x2 _place;
    float _alpha;
    Area? _clip;

    internal void Begin(DrawList list)
    {
        _list = list;
        (_alpha, _clip) = (1, null);
    }

    internal void Paint(SceneObject thing)
    {
        if (!thing.IsActiveInHierarchy)
            return;
        var element = thing.Get<Element>();
        if (element is { Alpha: <= 0.001f })
            return;
        var (alpha, clip) = (_alpha, _clip);
        if (element is not null)
            PaintItself(element);
        if (Visual.StandOnCanvas)
            PaintVisuals(thing);
        for (var i = 0; i < thing.ChildCount; i++)
            Paint(thing.Children[i]);
        (_alpha, _clip) = (alpha, clip);
    }

    void PaintItself(Element element)
    {
        _alpha *= element.Alpha;
        _place = element.ToCanvas;
        element.Draw(this);
        if (element.Clips)
            _clip = _clip is { } outer ? outer.Intersection(OnCanvas(element)) : OnCanvas(element);
    }

    void PaintVisuals(SceneObject thing)
    {
        foreach (var component in thing.Components)
            if (component is Visual { IsOnCanvas: true, IsActiveAndEnabled: true } visual)
            {
                _list.BeginOnCanvas(Interface.FromWorldInDepth, _alpha, _clip);
                Renderer.Draw(_list, visual, Interface.CanvasPerUnit);
                _list.EndOnCanvas();
            }
    }

    /// <summary>A picture over an area of the element's rectangle.</summary>
    public void Add(Picture picture, Area area, Colour tint)
    {
        _quads.Clear();
        picture.AddTo(_quads, area, Colour.White);
        Add(CollectionsMarshal.AsSpan(_quads), Vector2.Zero, tint);
    }

    /// <summary>Quads that are measured from a place in the element.</summary>
    public void Add(ReadOnlySpan<Quad> quads, Vector2 from, Colour tint) =>
        _list.Add(
            quads,
            Matrix3x2.CreateTranslation(from) * _place,
            tint with
            {
                A = tint.A * _alpha,
            },
            _clip
        );

    /// <summary>A part of a quad: triangles between places on it, in shares from its upper left corner.</summary>
    public void AddPart(
        in Quad quad,
        ReadOnlySpan<Vector2> places,
        ReadOnlySpan<int> triangles,
        Colour tint
    )
    {
        Span<FlatVertex> corners = stackalloc FlatVertex[places.Length];
        var rgba = (tint with { A = tint.A * _alpha }).ToRgba();
        for (var i = 0; i < places.Length; i++)
            corners[i] = Corner(quad, places[i], rgba);
        _list.Add(quad.Page, _clip, corners, triangles);
    }

    FlatVertex Corner(in Quad quad, Vector2 share, uint rgba)
    {
        var place =
            quad.UpperLeft
            + (quad.UpperRight - quad.UpperLeft) * share.X
            + (quad.LowerLeft - quad.UpperLeft) * share.Y;
        return new(
            Vector2.Transform(place, _place),
            quad.TextureMin + (quad.TextureMax - quad.TextureMin) * share,
            rgba
        );
    }

    /// <summary>A plain area in one colour.</summary>
    public void Fill(Area area, Colour colour) =>
        Add([new Quad(Atlas.White, area, Colour.White, Colour.White)], default, colour);

    /// <summary>What a camera has drawn.</summary>
    public void Add(RenderTarget target, Area area)
    {
        var tint = Colour.White.WithAlpha(_alpha).ToRgba();
        Span<FlatVertex> corners =
        [
            new(Vector2.Transform(new(area.X, area.Y), _place), new(0, 0), tint),
            new(Vector2.Transform(new(area.X, area.Top), _place), new(0, 1), tint),
            new(Vector2.Transform(new(area.Right, area.Top), _place), new(1, 1), tint),
            new(Vector2.Transform(new(area.Right, area.Y), _place), new(1, 0), tint),
        ];
        _list.Add(target, _clip, corners, [0, 1, 2, 0, 2, 3]);
    }

    static Area OnCanvas(Element element)
    {
        var (place, inside) = (element.ToCanvas, element.Inside);
        var from = Vector2.Transform(new(inside.X, inside.Y), place);
        var to = Vector2.Transform(new(inside.Right, inside.Top), place);
        return new(from.X, from.Y, to.X - from.X, to.Y - from.Y);
    }
}
