namespace Tolva2.Ui;

/// <summary>Shows something that was built in one size as large as there is room for it.</summary>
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
        var growth = Size / _content.Size;
        _content.Object.LocalScale = new(Math.Min(growth.X, growth.Y));
    }
}
