namespace Tolva2.Engine;

/// <summary>
/// Base class of everything in the user interface: a rectangle that is placed relative to its parent. Its position is that of its
/// scene object, so that animations for scene objects work on elements too.
/// </summary>
public partial class Element : Component
{
    Vector2 _anchorMin = new(0.5f);
    Vector2 _anchorMax = new(0.5f);
    Vector2 _pivot = new(0.5f);
    Vector2 _sizeDelta;
    Vector2 _remembered;

    /// <summary>Width and height in canvas units. The <see cref="Anchors"/> can tie them to the parent's size.</summary>
    public Vector2 Size { get; private set; }

    public float Width
    {
        get => Size.X;
        set => SetSize(Size with { X = value });
    }

    public float Height
    {
        get => Size.Y;
        set => SetSize(Size with { Y = value });
    }

    /// <summary>The point by which the element is placed, rotated and scaled, from (0, 0) at its lower left to (1, 1).</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot == value)
                return;
            var anchored = AnchoredPosition;
            SaveChildPositions();
            _pivot = value;
            AnchoredPosition = anchored;
            RestoreChildPositions();
            Redraw();
        }
    }

    /// <summary>Where the lower left and the upper right corner are tied to the parent, from (0, 0) to (1, 1) on it.</summary>
    public (Vector2 Min, Vector2 Max) Anchors
    {
        get => (_anchorMin, _anchorMax);
        set
        {
            var (anchored, size) = (AnchoredPosition, Size);
            (_anchorMin, _anchorMax) = value;
            SetSize(size);
            AnchoredPosition = anchored;
        }
    }

    /// <summary>Position of the element's pivot, measured from the anchor point on the parent, in canvas units.</summary>
    public Vector2 AnchoredPosition
    {
        get => LocalPosition.XY() - AnchorPoint;
        set => LocalPosition = (AnchorPoint + value).WithZ(LocalPosition.Z);
    }

    public Element? ParentElement => Object.Parent?.Element;

    /// <summary>The element's rectangle in its own coordinates, whose origin is the pivot.</summary>
    public Rect LocalArea => new(-_pivot.X * Size.X, -_pivot.Y * Size.Y, Size.X, Size.Y);

    /// <summary>Matrix that converts the element's own coordinates to canvas coordinates.</summary>
    public Matrix3x2 ToCanvasMatrix
    {
        get
        {
            ref readonly var m = ref Object.ToWorldMatrix;
            return new Matrix3x2(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42)
                * UserInterface.WorldToCanvasMatrix;
        }
    }

    public Vector2 CanvasCentre => Vector2.Transform(LocalArea.Centre, ToCanvasMatrix);

    /// <summary>The element's bounding rectangle in canvas coordinates.</summary>
    public Rect CanvasArea
    {
        get
        {
            var (inside, place) = (LocalArea, ToCanvasMatrix);
            var bounds = Bounds
                .Empty.With(Vector2.Transform(new(inside.X, inside.Y), place))
                .With(Vector2.Transform(new(inside.Right, inside.Y), place))
                .With(Vector2.Transform(new(inside.X, inside.Top), place))
                .With(Vector2.Transform(new(inside.Right, inside.Top), place));
            return new(bounds.Min.X, bounds.Min.Y, bounds.Size.X, bounds.Size.Y);
        }
    }

    Vector2 AnchorPoint
    {
        get
        {
            if (ParentElement is not { } parent)
                return Vector2.Zero;
            var inside = parent.LocalArea;
            var share = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
            return new Vector2(inside.X, inside.Y) + share * inside.Size;
        }
    }

    Vector2 ParentSize => ParentElement?.Size ?? Vector2.Zero;

    public void SetSize(Vector2 size)
    {
        _sizeDelta = size - ParentSize * (_anchorMax - _anchorMin);
        UpdateSize();
    }

    /// <summary>Makes the element fill its parent except for a margin, now and after each change of the parent's size.</summary>
    public void FillParent(Insets margin = default)
    {
        (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
        _sizeDelta = -new Vector2(margin.Left + margin.Right, margin.Top + margin.Bottom);
        UpdateSize();
        var (left, bottom) = (margin.Left, margin.Bottom);
        AnchoredPosition = new Vector2(left, bottom) + _pivot * _sizeDelta;
    }

    /// <summary>Ties a corner to the same corner of the parent, plus an offset. (0, 1) is the upper left corner.</summary>
    public void AnchorToParent(Vector2 corner, Vector2 offset = default)
    {
        var size = Size;
        Pivot = corner;
        (_anchorMin, _anchorMax) = (corner, corner);
        SetSize(size);
        AnchoredPosition = offset;
    }

    /// <summary>Adds a child in front of the others, and returns it.</summary>
    public T Add<T>(T child)
        where T : Element
    {
        var anchored = child.AnchoredPosition;
        // The hooks of the child run only after it was placed, so that they can use its size and position.
        Lifecycle.HoldActivation();
        try
        {
            child.Object.SetParent(Object, keepWorldPlacement: false);
            child.UpdateSize();
            child.AnchoredPosition = anchored;
        }
        finally
        {
            Lifecycle.ReleaseActivation();
        }
        UserInterface.NeedsLayout = true;
        return child;
    }

    public bool Contains(Vector2 canvasPoint) => LocalArea.Contains(CanvasToLocal(canvasPoint));

    /// <summary>Converts canvas coordinates to the element's own. Returns infinity if the element's scale is 0.</summary>
    public Vector2 CanvasToLocal(Vector2 canvasPoint) =>
        Matrix3x2.Invert(ToCanvasMatrix, out var back)
            ? Vector2.Transform(canvasPoint, back)
            : new(float.PositiveInfinity);

    void UpdateSize()
    {
        var size = Vector2.Max(Vector2.Zero, ParentSize * (_anchorMax - _anchorMin) + _sizeDelta);
        if (size == Size)
            return;
        SaveChildPositions();
        Size = size;
        RestoreChildPositions();
        UserInterface.NeedsLayout = true;
        Redraw();
        OnResized();
    }

    /// <summary>Stores the children's positions relative to their anchors. <see cref="RestoreChildPositions"/> restores them.</summary>
    void SaveChildPositions()
    {
        foreach (var child in Object.ChildList)
            if (child.Element is { } element)
                element._remembered = element.AnchoredPosition;
    }

    void RestoreChildPositions()
    {
        foreach (var child in Object.ChildList)
        {
            if (child.Element is not { } element)
                continue;
            element.UpdateSize();
            element.AnchoredPosition = element._remembered;
        }
    }
}
