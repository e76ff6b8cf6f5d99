namespace Tolva2.Ui;

/// <summary>
/// Lets the contents of a popup appear one after another when it opens: they rise and grow into place, and a light runs over the
/// main button. A popup that grows accepts clicks only when they are in place.
/// </summary>
sealed class PopupArrival : Component
{
    const float Seconds = 0.3f;
    const float PartSeconds = 0.19f;

    /// <summary>Seconds until the first part appears, because the card must be visible first.</summary>
    const float FirstDelay = 0.04f;
    const float SecondsBetweenParts = 0.03f;

    /// <summary>A part that is fainter could not get the focus.</summary>
    const float StartAlpha = 0.02f;
    const float RiseDistance = 40;
    const float StartScale = 0.85f;
    const float LargestScale = 1.04f;

    /// <summary>When a part is largest and opaque, as a fraction of its time.</summary>
    const float LargestAt = 0.55f;

    readonly List<Element> _parts = [];
    float _seconds;
    bool _isOver;

    PopupCard Card => Get<PopupCard>()!;

    protected override void OnEnabled() => (_seconds, _isOver) = (0, false);

    protected override void OnDisabled() => RestoreParts();

    protected override void OnUpdate()
    {
        if (_isOver)
            return;
        if (_seconds == 0)
            CollectParts();
        _seconds += Clock.UnscaledDelta;
        if (_seconds < Seconds)
        {
            MoveParts();
            return;
        }
        RestoreParts();
        Card.PlaceContents();
        _isOver = true;
        ShineOnMainButton();
    }

    /// <summary>Finds all contents except those with their own animation, which have another scale or opacity now.</summary>
    void CollectParts()
    {
        foreach (var child in Object.Children)
            if (
                child.IsActive
                && child.Get<Element>() is { Alpha: 1 } element
                && (element is PopupPicture || !element.IgnoresLayout)
                && child.LocalScale == Vector3.One
                && child.Get<UIAnimation>() is null
            )
                _parts.Add(element);
    }

    void MoveParts()
    {
        Card.PlaceContents();
        var lastDelay = Seconds - PartSeconds - FirstDelay;
        var delay = Math.Min(SecondsBetweenParts, lastDelay / Math.Max(1, _parts.Count - 1));
        for (var i = 0; i < _parts.Count; i++)
        {
            var progress = Math.Clamp((_seconds - FirstDelay - i * delay) / PartSeconds, 0, 1);
            var distance = RiseDistance * (1 - Easing.Evaluate(Ease.OutCubic, progress, 1));
            _parts[i].AnchoredPosition -= new Vector2(0, distance);
            _parts[i].Object.LocalScale = new(GetScale(progress));
            _parts[i].Alpha = Maths.Lerp(StartAlpha, 1, Math.Min(1, progress / LargestAt));
        }
    }

    static float GetScale(float progress) =>
        progress < LargestAt
            ? Maths.Lerp(StartScale, LargestScale, progress / LargestAt)
            : Maths.Lerp(LargestScale, 1, (progress - LargestAt) / (1 - LargestAt));

    void RestoreParts()
    {
        foreach (var part in _parts)
            (part.Object.LocalScale, part.Alpha) = (Vector3.One, 1);
        _parts.Clear();
    }

    void ShineOnMainButton()
    {
        foreach (var button in Object.GetAll<RaisedButton>())
            if (button.Colour == Palette.Amber && !button.IsLocked)
            {
                button.Shine();
                return;
            }
    }
}
