namespace Tolva2.Engine;

/// <summary>
/// An element that shows one of several pages. The player turns the pages by dragging, or with an arrow key at the edge of a
/// page. Pages out of view are inactive.
/// </summary>
public class Pager : Element
{
    const float TurnSeconds = 0.3f;

    /// <summary>How long a released drag is assumed to go on at its last speed, to find the page on which it would end.</summary>
    const float ThrowSeconds = 0.35f;

    /// <summary>How far the pages follow a drag beyond the first or last page, as a fraction of the pointer's movement.</summary>
    const float OverscrollFraction = 0.3f;

    readonly List<Element> _pages = [];
    float _speed;
    float _before;
    bool _isDragged;

    public Pager(string? name = null)
        : base(name)
    {
        IsPointerTarget = true;
        ClipsChildren = true;
        PagePlacer = PlaceSideBySide;
    }

    /// <summary>Raised with the index of the new page when the animation that turns to it begins.</summary>
    public event Action<int>? Turned;

    public int Count => _pages.Count;

    /// <summary>Index of the page in view, or of the one to which the pager is turning.</summary>
    public int Index { get; private set; }

    /// <summary>Whether the pages form a ring, in which the first page follows the last one.</summary>
    public bool WrapsAround { get; set; }

    /// <summary>Whether the player cannot turn the pages. Code still can.</summary>
    public bool IsLocked { get; set; }

    /// <summary>Scroll position in pages: 1.5 is halfway between pages 1 and 2. In a ring of pages, it is unlimited.</summary>
    public float PagePosition
    {
        get;
        private set
        {
            field = value;
            PlacePages();
        }
    }

    public bool IsScrolling => _isDragged || Tweens.IsTweening(this);

    /// <summary>
    /// Places a page and returns whether the page is in view. The float is the page's distance from the scroll position, in pages
    /// to the right. By default, pages lie side by side.
    /// </summary>
    public Func<Element, float, bool> PagePlacer
    {
        get;
        set
        {
            field = value;
            PlacePages();
        }
    }

    public void AddPage(Element page)
    {
        _pages.Add(page);
        Add(page);
        PlacePages();
    }

    /// <summary>Turns to a page in an animation. If the pages form a ring, the animation takes the shorter way.</summary>
    public Tween TurnToPage(int index) => AnimateTo(PositionOfPage(index));

    public Tween TurnByPages(int pageOffset) => AnimateTo(PositionOfPage(Index) + pageOffset);

    /// <summary>Shows a page without an animation and without raising <see cref="Turned"/>.</summary>
    public void Show(int index)
    {
        Tweens.Kill(this);
        (Index, PagePosition) = (index, index);
    }

    protected internal override bool HandlesDrag(Vector2 movement) =>
        Count > 1 && !IsLocked && MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected internal override void OnDrag(Vector2 canvasPosition, Vector2 movement)
    {
        if (!_isDragged)
        {
            _isDragged = true;
            _speed = 0;
            _before = PagePosition;
        }
        Tweens.Kill(this);
        var isBeyond = !WrapsAround && (PagePosition < 0 || PagePosition > Count - 1);
        PagePosition -=
            movement.X / Math.Max(1, CanvasArea.Width) * (isBeyond ? OverscrollFraction : 1);
    }

    protected internal override void OnPointerUp(Vector2 canvasPosition, bool isInside) =>
        EndDrag();

    protected internal override void OnPointerCancelled() => EndDrag();

    protected internal override bool TryKeepFocus(Vector2 direction)
    {
        var (step, next) = (MathF.Sign(direction.X), Index + MathF.Sign(direction.X));
        if (step == 0 || IsLocked || Count < 2 || (!WrapsAround && (next < 0 || next >= Count)))
            return false;
        TurnByPages(step);
        return true;
    }

    protected override void OnResized() => PlacePages();

    protected override void OnUpdate()
    {
        if (!_isDragged || Clock.UnscaledDelta <= 0)
            return;
        var speed = (PagePosition - _before) / Clock.UnscaledDelta;
        _speed = Maths.Lerp(_speed, speed, PointerRouter.DragSpeedLerpFactor);
        _before = PagePosition;
    }

    /// <summary>Returns the scroll position that shows a page. In a ring of pages, this is the nearest one of several.</summary>
    int PositionOfPage(int pageIndex) =>
        WrapsAround && Count > 0
            ? pageIndex + (int)MathF.Round((PagePosition - pageIndex) / Count) * Count
            : pageIndex;

    Tween AnimateTo(int pagePosition)
    {
        if (!WrapsAround)
            pagePosition = Math.Clamp(pagePosition, 0, Math.Max(0, Count - 1));
        Tweens.Kill(this);
        var turn = Tweens
            .To(() => PagePosition, middle => PagePosition = middle, pagePosition, TurnSeconds)
            .Ease(Ease.OutCubic)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
        var before = Index;
        Index = Count == 0 ? 0 : (pagePosition % Count + Count) % Count;
        if (Index != before)
            Safely.Raise(Turned, Index);
        return turn;
    }

    /// <summary>Ends a drag, and turns to the next or previous page if the drag was long or fast enough.</summary>
    void EndDrag()
    {
        if (!_isDragged)
            return;
        _isDragged = false;
        var (thrown, from) = (
            (int)MathF.Round(PagePosition + _speed * ThrowSeconds),
            PositionOfPage(Index)
        );
        AnimateTo(Math.Clamp(thrown, from - 1, from + 1));
    }

    void PlacePages()
    {
        for (var i = 0; i < _pages.Count; i++)
        {
            var distance = i - PagePosition;
            if (WrapsAround)
                distance -= MathF.Round(distance / Count) * Count;
            var isInView = PagePlacer(_pages[i], distance);
            if (_pages[i].Object.IsActive != isInView)
                _pages[i].Object.IsActive = isInView;
        }
    }

    bool PlaceSideBySide(Element page, float distanceInPages)
    {
        page.AnchoredPosition = new(distanceInPages * Width, 0);
        return MathF.Abs(distanceInPages) < 1;
    }
}
