namespace Tolva2.Ui;

/// <summary>A bar with a name that unfolds what belongs to it.</summary>
public sealed class Foldout : Stack
{
    const float Seconds = 0.25f;

    Image _arrow = null!;
    Element _content = null!;

    public bool IsOpen { get; private set; }

    /// <summary>The arrow points to where reading goes on, and down when open.</summary>
    static float DownTurn => Fonts.ReadsFromRight ? 90 : -90;

    internal static Foldout Make(Button head, Image arrow, Element content)
    {
        var foldout = New<Foldout>("Foldout");
        (foldout._arrow, foldout._content) = (arrow, content);
        (foldout.GlideSeconds, foldout.Spacing) = (Seconds, 20);
        foldout.Add(head);
        foldout.Add(content);
        // What is folded away stays below the bar until it is out of sight.
        content.Anchors = (Placing.Top, Placing.Top);
        content.Object.IsActive = false;
        head.Click += () => foldout.SetOpen(!foldout.IsOpen);
        return foldout;
    }

    public void SetOpen(bool isOpen)
    {
        if (isOpen == IsOpen)
            return;
        IsOpen = isOpen;
        Clips = true;
        _content.Object.IsActive = true;
        _content.IgnoresLayout = !isOpen;
        Tweens.Kill(_arrow);
        _arrow.TurnTo(isOpen ? DownTurn : 0, Seconds).On(Pace.Unscaled).OnComplete(EndMove);
    }

    /// <summary>Shadows may stick out again.</summary>
    void EndMove()
    {
        Clips = false;
        _content.Object.IsActive = IsOpen;
    }
}
