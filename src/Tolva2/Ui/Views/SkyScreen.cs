namespace Tolva2.Ui;

/// <summary>Elements in front of a sky that fills the screen. <see cref="ElementLayout.SkyScreen"/> makes it.</summary>
public sealed class SkyScreen : UnclippedCanvasElement
{
    public SkyScreen(string buttonName, Action onTap, ReadOnlySpan<Element> children)
        : base("Stage")
    {
        Sky.SetSize(Camera.CanvasSize);
        var anywhere = new Button(buttonName);
        anywhere.Click += onTap;
        Sky.Add(anywhere);
        anywhere.FillParent();
        Add(Sky);
        foreach (var child in children)
            Add(child);
    }

    public ThemedBackground Sky { get; } = new();
}
