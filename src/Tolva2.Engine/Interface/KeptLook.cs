namespace Tolva2.Engine;

/// <summary>The triangles of an element, and under which circumstances they hold.</summary>
sealed class KeptLook
{
    (int Placement, float Alpha, Area? Clip, int Atlas) _drawnFor;
    bool _isForgotten = true;

    public DrawList List { get; } = new();

    public void Forget() => _isForgotten = true;

    /// <summary>Whether something has changed; the list is empty then.</summary>
    public bool MustBeDrawn(Element element, float alpha, Area? clip)
    {
        var now = (element.Object.PlacementVersion, alpha, clip, Atlas.Generation);
        if (!_isForgotten && _drawnFor == now)
            return false;
        (_drawnFor, _isForgotten) = (now, false);
        List.Clear();
        return true;
    }
}
