using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A window onto something larger, which is moved by drag and wheel and comes to rest by itself.</summary>
public class ScrollView : Element
{
    const float WheelStep = 120;
    const float Friction = 4;
    const float SlowestSpeed = 5;

    Vector2 _speed;
    bool _isHeld;

    public ScrollView()
    {
        TakesPointer = true;
        Clips = true;
    }

    /// <summary>What is moved; it hangs on the upper left corner.</summary>
    public Element? Content { get; private set; }

    public bool IsHorizontal { get; set; }

    public bool IsVertical { get; set; } = true;

    /// <summary>From 0 at the left or lower end to 1.</summary>
    public Vector2 Position01
    {
        get
        {
            var room = Room;
            return new(
                room.X <= 0 ? 0 : -Offset.X / room.X,
                room.Y <= 0 ? 1 : 1 - Offset.Y / room.Y
            );
        }
        set => Offset = new(-value.X * Room.X, (1 - value.Y) * Room.Y);
    }

    /// <summary>How far the content was moved to the left and up.</summary>
    public Vector2 Offset
    {
        get => Content?.AnchoredPosition ?? default;
        set
        {
            if (Content is null)
                return;
            var room = Vector2.Max(Vector2.Zero, Room);
            Content.AnchoredPosition = new(
                Math.Clamp(value.X, -room.X, 0),
                Math.Clamp(value.Y, 0, room.Y)
            );
            OnScrolled();
        }
    }

    Vector2 Room => (Content?.Size ?? default) - Size;

    public void SetContent(Element content)
    {
        Content = content;
        Add(content);
        content.Place(new(0, 1));
    }

    /// <summary>Moves until the element stands in the middle, as far as there is room.</summary>
    public Tween CentreOn(Element item, float seconds)
    {
        Interface.Settle();
        var place = Vector2.Transform(item.CanvasCentre, Inverse(ToCanvas)) - Inside.Centre;
        var goal = Offset - place;
        _speed = Vector2.Zero;
        Tweens.Kill(this);
        return Tweens
            .To(() => Offset, value => Offset = value, goal, seconds)
            .WithTarget(this)
            .On(Pace.Unscaled);
    }

    protected virtual void OnScrolled() { }

    protected internal override bool TakesDrag(Vector2 movement) =>
        MathF.Abs(movement.X) > MathF.Abs(movement.Y) ? IsHorizontal : IsVertical;

    protected internal override void OnPointerDown(Vector2 place)
    {
        _isHeld = true;
        _speed = Vector2.Zero;
        Tweens.Kill(this);
    }

    protected internal override void OnPointerUp(Vector2 place, bool isInside) => _isHeld = false;

    protected internal override void OnDrag(Vector2 place, Vector2 by)
    {
        _isHeld = true;
        by *= new Vector2(IsHorizontal ? 1 : 0, IsVertical ? 1 : 0);
        Offset += by;
        if (Clock.UnscaledDelta > 0)
            _speed = Vector2.Lerp(_speed, by / Clock.UnscaledDelta, 0.5f);
    }

    protected override void OnUpdate()
    {
        if (Input.Wheel != 0 && Contains(Input.Pointer))
            Offset -=
                new Vector2(IsHorizontal && !IsVertical ? 1 : 0, IsVertical ? 1 : 0)
                * Input.Wheel
                * WheelStep;
        if (_isHeld || _speed.Length() < SlowestSpeed)
            return;
        Offset += _speed * Clock.UnscaledDelta;
        _speed *= MathF.Exp(-Friction * Clock.UnscaledDelta);
    }

    static Matrix3x2 Inverse(Matrix3x2 matrix) =>
        Matrix3x2.Invert(matrix, out var inverse) ? inverse : default;
}

/// <summary>
/// A long list that makes only as many rows as can be seen, and fills them again as they come into view. Rows may differ in
/// height.
/// </summary>
public sealed class RecyclingList : ScrollView
{
    readonly List<float> _tops = [0];
    readonly Dictionary<int, Element> _shown = [];
    readonly Stack<Element> _spare = new();
    Func<Element>? _make;
    Action<Element, int>? _fill;
    int _count;

    /// <summary>How many rows were made.</summary>
    public int MadeCount { get; private set; }

    public void SetRows(
        int count,
        Func<int, float> height,
        Func<Element> make,
        Action<Element, int> fill
    )
    {
        (_count, _make, _fill) = (count, make, fill);
        foreach (var row in _shown.Values)
            Put(row);
        _shown.Clear();
        _tops.Clear();
        _tops.Add(0);
        for (var i = 0; i < count; i++)
            _tops.Add(_tops[^1] + height(i));
        if (Content is null)
            SetContent(New<Element>("Rows"));
        Content!.SetSize(new(Size.X, _tops[^1]));
        Offset = Offset;
    }

    protected override void OnScrolled()
    {
        if (_make is null)
            return;
        var first = RowAt(Offset.Y);
        var last = Math.Min(_count - 1, RowAt(Offset.Y + Size.Y));
        foreach (var (index, row) in _shown)
            if (index < first || index > last)
                _leaving.Add(index);
        foreach (var index in _leaving)
            if (_shown.Remove(index, out var row))
                Put(row);
        _leaving.Clear();
        for (var i = first; i <= last; i++)
            if (!_shown.ContainsKey(i))
                Show(i);
    }

    readonly List<int> _leaving = [];

    void Show(int index)
    {
        if (!_spare.TryPop(out var row))
        {
            row = _make!();
            Content!.Add(row);
            MadeCount++;
        }
        row.Object.IsActive = true;
        row.Place(new(0, 1), new(0, -_tops[index]));
        row.SetSize(new(Size.X, _tops[index + 1] - _tops[index]));
        _shown[index] = row;
        _fill!(row, index);
    }

    void Put(Element row)
    {
        row.Object.IsActive = false;
        _spare.Push(row);
    }

    int RowAt(float y)
    {
        var found = _tops.BinarySearch(y);
        return Math.Clamp(found < 0 ? ~found - 1 : found, 0, Math.Max(0, _count - 1));
    }
}
