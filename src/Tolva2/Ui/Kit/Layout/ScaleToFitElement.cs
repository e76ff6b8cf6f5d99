namespace Tolva2.Ui;

/// <summary>An element that scales its content to the largest size that fits into it.</summary>
public sealed class ScaleToFitElement : Element
{
    readonly Element _content;

    public ScaleToFitElement(Element content)
        : base($"Enlarged {content.Name}")
    {
        Add(_content = content);
        SetSize(content.Size);
    }

    protected override void OnResized()
    {
        var scale = Size / _content.Size;
        _content.Object.LocalScale = new(Math.Min(scale.X, scale.Y));
    }
}
