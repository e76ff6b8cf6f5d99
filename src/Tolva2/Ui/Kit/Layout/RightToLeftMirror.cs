namespace Tolva2.Ui;

/// <summary>Mirrors the positions of the children while the game's language is written from right to left.</summary>
public sealed class RightToLeftMirror : Component
{
    bool _isMirrored;

    protected override void OnCreated()
    {
        Localization.Changed += Follow;
        Follow();
    }

    protected override void OnDestroyed() => Localization.Changed -= Follow;

    void Follow()
    {
        if (_isMirrored == Fonts.IsRightToLeft)
            return;
        _isMirrored = !_isMirrored;
        foreach (var child in Object.Children)
            if (child.Get<Element>() is { } element)
                MirrorHorizontally(element);
    }

    static void MirrorHorizontally(Element element)
    {
        var (position, (min, max)) = (element.AnchoredPosition, element.Anchors);
        element.Anchors = (new(1 - max.X, min.Y), new(1 - min.X, max.Y));
        element.Pivot = element.Pivot with { X = 1 - element.Pivot.X };
        element.AnchoredPosition = position with { X = -position.X };
    }
}
