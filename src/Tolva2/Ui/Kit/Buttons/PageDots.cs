namespace Tolva2.Ui;

/// <summary>
/// A dot for each page of a pager, and a wider white marker on the current page. A click on a dot turns to its page.
/// </summary>
public sealed class PageDots : Element
{
    const float DotSize = 22;
    const float Step = 44;
    const float MarkerWidth = 40;

    static readonly Colour InactiveColour = Colour.White.WithAlpha(0.4f);

    static Picture DotPicture => field ??= ControlPictures.Pill(Colour.White, DotSize);

    readonly Pager _pager;
    float _markerPage;

    public PageDots(Pager pager)
    {
        _pager = pager;
        IsPointerTarget = true;
        SetSize(new(pager.Count * Step, Step * 1.5f));
    }

    protected override bool UsesDrawCache => true;

    protected override bool IsFocusable => _pager.Count > 1;

    protected override bool OnArrowKey(Vector2 direction)
    {
        var before = _pager.Index;
        if (direction.X != 0)
            _pager.TurnByPages(MathF.Sign(direction.X));
        return _pager.Index != before;
    }

    protected override void OnPointerUp(Vector2 canvasPosition, bool isInside)
    {
        if (isInside)
            _pager.TurnToPage((int)((CanvasToLocal(canvasPosition).X - LocalArea.X) / Step));
    }

    protected override void OnUpdate() => SetAndRedraw(ref _markerPage, _pager.PagePosition);

    protected override void Draw(Painter painter)
    {
        for (var i = 0; i < _pager.Count; i++)
            painter.Add(DotPicture, GetDotBounds(i, DotSize), InactiveColour);
        var (count, middle) = (_pager.Count, _markerPage);
        // In a ring of pages, the scroll position can be beyond the last page. The marker then starts again at the first dot.
        painter.Add(
            DotPicture,
            GetDotBounds(
                _pager.WrapsAround ? (middle % count + count) % count : middle,
                MarkerWidth
            ),
            Colour.White
        );
    }

    Rect GetDotBounds(float pagePosition, float width) =>
        new(
            LocalArea.X + (pagePosition + 0.5f) * Step - width / 2,
            LocalArea.Centre.Y - DotSize / 2,
            width,
            DotSize
        );
}
