namespace Tolva2.Ui;

/// <summary>Pages of which one is open; a button lies under its name.</summary>
public sealed class TabBar : Element
{
    const float Seconds = 0.2f;

    readonly List<(Button Tab, Label Name)> _tabs = [];

    /// <summary>The player chose another page.</summary>
    public event Action<int>? Changed;

    public int Chosen { get; private set; }

    internal Image Selection { get; set; } = null!;

    /// <summary>Opens a page without telling anybody.</summary>
    public void Show(int index)
    {
        Chosen = index;
        for (var i = 0; i < _tabs.Count; i++)
            _tabs[i].Name.Style =
                i == index
                    ? Lettering.On(Palette.You, _tabs[i].Name.Style.Size)
                    : _tabs[i].Name.Style.Flat();
        Tweens.Kill(Selection);
        Selection.AnchoredPosition = PlaceOf(index);
    }

    internal void Add(Button tab, Label name)
    {
        var index = _tabs.Count;
        _tabs.Add((tab, name));
        base.Add(tab);
        tab.Click += () => Choose(index);
    }

    void Choose(int index)
    {
        if (index == Chosen)
            return;
        var from = Selection.AnchoredPosition;
        Show(index);
        Selection.AnchoredPosition = from;
        Tweens
            .To(
                () => Selection.AnchoredPosition,
                place => Selection.AnchoredPosition = place,
                PlaceOf(index),
                Seconds
            )
            .Ease(Ease.OutBack)
            .WithTarget(Selection)
            .On(Pace.Unscaled);
        Safely.Raise(Changed, index, nameof(Changed));
    }

    Vector2 PlaceOf(int index) => _tabs[index].Tab.AnchoredPosition;
}
