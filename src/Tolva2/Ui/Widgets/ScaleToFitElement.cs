namespace Tolva2.Ui;

/// <summary>An element that scales its content to the largest size that fits into it.</summary>
public sealed class ScaleToFitElement : Element
{
    Element _content = null!;

    public static ScaleToFitElement Make(Element content)
    {
        var view = New<ScaleToFitElement>($"Enlarged {content.Name}");
        view.Add(view._content = content);
        view.SetSize(content.Size);
        return view;
    }

    protected override void OnResized()
    {
        var scale = Size / _content.Size;
        _content.Object.LocalScale = new(Math.Min(scale.X, scale.Y));
    }
}
