using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Pages of which one is seen. The hand pulls them aside and lets them come to rest on one, an arrow that leads out of a page
/// turns it. Only pages in view are switched on.
/// </summary>
public class Pager : Element
{
    const float TurnSeconds = 0.3f;

    /// <summary>A page that is let go counts as if it went on for so long.</summary>
    const float ThrowSeconds = 0.35f;

    /// <summary>How far the first and the last page give way beyond the end, in shares of the hand's way.</summary>
    const float Give = 0.3f;

    readonly List<Element> _pages = [];
    float _speed;
    float _before;
    bool _isDragged;

    public Pager()
    {
        TakesPointer = true;
        Clips = true;
        Arrangement = SideBySide;
    }

    /// <summary>Another page is on its way into view, whoever turned it.</summary>
    public event Action<int>? Turned;

    public int Count => _pages.Count;

    /// <summary>The page that is seen, or on its way into view.</summary>
    public int Index { get; private set; }

    /// <summary>After the last page comes the first.</summary>
    public bool IsRing { get; set; }

    /// <summary>The player cannot turn the pages now.</summary>
    public bool IsLocked { get; set; }

    /// <summary>What stands in the middle, in pages from the first.</summary>
    public float Middle
    {
        get;
        private set
        {
            field = value;
            PlacePages();
        }
    }

    public bool IsMoving => _isDragged || Tweens.IsTweening(this);

    /// <summary>
    /// Puts a page that is so many pages to the right of the middle, and tells whether it is in view. Pages beside each other
    /// unless this says something else, such as pedestals on a ring.
    /// </summary>
    public Func<Element, float, bool> Arrangement
    {
        get;
        set
        {
            field = value;
            PlacePages();
        }
    }

    /// <summary>Puts another page behind the last one.</summary>
    public void AddPage(Element page)
    {
        _pages.Add(page);
        Add(page);
        PlacePages();
    }

    /// <summary>Turns to a page, the shorter way round where they are a ring.</summary>
    public Tween TurnTo(int index) => GoTo(PlaceOf(index));

    public Tween TurnBy(int pages) => GoTo(PlaceOf(Index) + pages);

    /// <summary>Shows a page at once, and tells nobody.</summary>
    public void Show(int index)
    {
        Tweens.Kill(this);
        (Index, Middle) = (index, index);
    }

    protected internal override bool TakesDrag(Vector2 movement) =>
        Count > 1 && !IsLocked && MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected internal override void OnDrag(Vector2 place, Vector2 by)
    {
        if (!_isDragged)
            (_isDragged, _speed, _before) = (true, 0, Middle);
        Tweens.Kill(this);
        var isBeyond = !IsRing && (Middle < 0 || Middle > Count - 1);
        Middle -= by.X / Math.Max(1, CanvasArea.Width) * (isBeyond ? Give : 1);
    }

    protected internal override void OnPointerUp(Vector2 place, bool isInside) => LetGo();

    protected internal override void OnPointerCancelled() => LetGo();

    protected internal override bool OnArrowOut(Vector2 direction)
    {
        var (step, next) = (MathF.Sign(direction.X), Index + MathF.Sign(direction.X));
        if (step == 0 || IsLocked || Count < 2 || (!IsRing && (next < 0 || next >= Count)))
            return false;
        TurnBy(step);
        return true;
    }

    protected override void OnResized() => PlacePages();

    protected override void OnUpdate()
    {
        if (!_isDragged || Clock.UnscaledDelta <= 0)
            return;
        var speed = (Middle - _before) / Clock.UnscaledDelta;
        _speed = Maths.Lerp(_speed, speed, PointerRouter.Freshness);
        _before = Middle;
    }

    /// <summary>A ring has each page once a round; this is the nearest one.</summary>
    int PlaceOf(int page) =>
        IsRing && Count > 0 ? page + (int)MathF.Round((Middle - page) / Count) * Count : page;

    Tween GoTo(int place)
    {
        if (!IsRing)
            place = Math.Clamp(place, 0, Math.Max(0, Count - 1));
        Tweens.Kill(this);
        var turn = Tweens
            .To(() => Middle, middle => Middle = middle, place, TurnSeconds)
            .Ease(Ease.OutCubic)
            .WithTarget(this)
            .On(Pace.Unscaled);
        var before = Index;
        Index = Count == 0 ? 0 : (place % Count + Count) % Count;
        if (Index != before)
            Safely.Raise(Turned, Index);
        return turn;
    }

    /// <summary>Ends a throw, which turns one page.</summary>
    void LetGo()
    {
        if (!_isDragged)
            return;
        _isDragged = false;
        var (thrown, from) = ((int)MathF.Round(Middle + _speed * ThrowSeconds), PlaceOf(Index));
        GoTo(Math.Clamp(thrown, from - 1, from + 1));
    }

    void PlacePages()
    {
        for (var i = 0; i < _pages.Count; i++)
        {
            var distance = i - Middle;
            if (IsRing)
                distance -= MathF.Round(distance / Count) * Count;
            var isInView = Arrangement(_pages[i], distance);
            if (_pages[i].Object.IsActive != isInView)
                _pages[i].Object.IsActive = isInView;
        }
    }

    bool SideBySide(Element page, float distance)
    {
        page.AnchoredPosition = new(distance * Width, 0);
        return MathF.Abs(distance) < 1;
    }
}
