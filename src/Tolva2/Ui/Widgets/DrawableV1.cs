namespace Tolva2.Ui;

/// <summary>An element on which the player can paint with the pointer.</summary>
[UnusedInGame(Reason = "the game has no screen on which players draw")]
public sealed class DrawableV1 : Element
{
    readonly List<Stroke> _strokes = [];
    Stroke[]? _saved;
    readonly Element _sheet;

    public DrawableV1(Vector2 size)
        : base("Board")
    {
        SetSize(size);
        (IsPointerTarget, ClipsChildren) = (true, true);
        var ground = Add(new Image("Ground"));
        ground.Picture = ControlPictures.RoundedBox("#EEF2FA", 40);
        ground.FillParent();
        _sheet = Add(new Element("Sheet"));
    }

    public Colour StrokeColour { get; set; } = Palette.Ink;

    public float StrokeWidth { get; set; } = 30;

    /// <summary>Stores the current painting, so that <see cref="RevertCanvas"/> can restore it.</summary>
    public void SaveCanvas() => _saved = [.. _strokes];

    public void RevertCanvas()
    {
        if (_saved is not null)
            ReplaceStrokes(_saved);
    }

    public void ResetCanvas() => ReplaceStrokes([]);

    /// <summary>Starts a stroke. Moving a pressed pointer in from outside does not start one.</summary>
    protected override void OnPointerDown(Vector2 canvasPosition)
    {
        AddStroke(new(StrokeColour, StrokeWidth, []));
        Paint(canvasPosition);
    }

    protected override void OnDrag(Vector2 canvasPosition, Vector2 movement) =>
        Paint(canvasPosition);

    /// <summary>If the pointer has not moved, adds a second point, so that a dot becomes visible.</summary>
    protected override void OnPointerUp(Vector2 canvasPosition, bool isInside)
    {
        if (_strokes[^1].Points.Count == 1)
            Paint(canvasPosition + Vector2.UnitX);
    }

    void Paint(Vector2 place)
    {
        _strokes[^1].Points.Add(CanvasToLocal(place));
        _sheet.Object.Children[^1].Get<Line>()!.Add(LocalToWorld(CanvasToLocal(place)));
    }

    void ReplaceStrokes(Stroke[] strokes)
    {
        _sheet.Object.DestroyChildren();
        _strokes.Clear();
        foreach (var stroke in strokes)
            AddStroke(stroke);
    }

    void AddStroke(Stroke stroke)
    {
        _strokes.Add(stroke);
        var line = new Line { Width = stroke.Width * Object.WorldScale.X, Tint = stroke.Colour };
        line.Set([.. stroke.Points.Select(LocalToWorld)]);
        _sheet.Add(new Element("Stroke")).Object.Add(line);
    }

    Vector2 LocalToWorld(Vector2 point) => Object.LocalToWorld(point.WithZ(0)).XY();

    sealed record Stroke(Colour Colour, float Width, List<Vector2> Points);
}

/// <summary>Button that selects a colour for painting.</summary>
[UnusedInGame(Reason = "the game has no screen on which players draw")]
public sealed class ColorButtonV1 : Button
{
    const float Diameter = 110;

    readonly Image _selected;

    public ColorButtonV1(UiKit kit, Colour colour)
        : base($"Colour{colour.ToHex().TrimStart('#')}")
    {
        Colour = colour;
        SetSize(new(Diameter));
        Add(kit.Icon(ControlPictures.Knob(Diameter), Diameter));
        Add(kit.Icon(ControlPictures.RoundedBox(colour, Diameter * 0.35f), Diameter * 0.7f));
        Add(_selected = kit.Icon(Icons.CheckMark, Diameter * 0.6f));
        Click += Select;
        Deselect();
    }

    public Colour Colour { get; }

    public void Select() => _selected.Object.IsActive = true;

    /// <summary>Removes the check mark. Call this when another colour is selected.</summary>
    public void Deselect() => _selected.Object.IsActive = false;
}
