namespace Tolva2.Engine;

/// <summary>Cache for the triangles of one element, so that the element is not drawn anew in each frame.</summary>
sealed class DrawCache
{
    (int Placement, float Alpha, Rect? Clip, int Atlas) _drawnFor;
    bool _isForgotten = true;

    public DrawList List { get; } = new();

    public void Invalidate() => _isForgotten = true;

    /// <summary>Whether the element has moved, faded or changed and must be drawn again. If so, this clears the cache.</summary>
    public bool ClearIfOutdated(Element element, float alpha, Rect? clip)
    {
        var now = (element.Object.PlacementVersion, alpha, clip, Atlas.InvalidationCount);
        if (!_isForgotten && _drawnFor == now)
            return false;
        (_drawnFor, _isForgotten) = (now, false);
        List.Clear();
        return true;
    }
}
