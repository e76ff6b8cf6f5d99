namespace Tolva2.Ui;

/// <summary>
/// Moves parts that hang on one side to the other one where lines start on the right, also when the player changes the language.
/// </summary>
public sealed class ReadingTurn : Component
{
    bool _isTurned;

    protected override void OnCreated()
    {
        Localization.Changed += Follow;
        Follow();
    }

    protected override void OnDestroyed() => Localization.Changed -= Follow;

    void Follow()
    {
        if (_isTurned == Fonts.ReadsFromRight)
            return;
        _isTurned = !_isTurned;
        foreach (var child in Object.Children)
            if (child.Get<Element>() is { } part)
                MoveToOtherSide(part);
    }

    static void MoveToOtherSide(Element part)
    {
        var (place, (min, max)) = (part.AnchoredPosition, part.Anchors);
        part.Anchors = (new(1 - max.X, min.Y), new(1 - min.X, max.Y));
        part.Pivot = part.Pivot with { X = 1 - part.Pivot.X };
        part.AnchoredPosition = place with { X = -place.X };
    }
}
