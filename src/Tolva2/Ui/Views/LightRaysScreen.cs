namespace Tolva2.Ui;

/// <summary>Elements in front of light rays that fill the screen. <see cref="ElementLayout.LightRaysScreen"/> makes it.</summary>
public sealed class LightRaysScreen : UnclippedCanvasElement
{
    public LightRaysScreen(string buttonName, Action onTap, ReadOnlySpan<Element> children)
        : base("Stage")
    {
        Rays.SetSize(Camera.CanvasSize);
        var anywhere = new Button(buttonName);
        anywhere.Click += onTap;
        Rays.Add(anywhere);
        anywhere.FillParent();
        Add(Rays);
        foreach (var child in children)
            Add(child);
    }

    public LightRaysBackground Rays { get; } = new("Rays");

    /// <summary>Replaces the colours behind the rays by an element as large as the window, such as the sea.</summary>
    public void ShowBehindRays(Element background)
    {
        Add(background);
        background.Object.SiblingIndex = 0;
        Rays.IsTransparent = true;
    }
}
