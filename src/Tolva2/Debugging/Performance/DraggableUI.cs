using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Dark panel with a text in front of all screens and popups. It can be dragged.</summary>
public sealed class DraggableUI : Element
{
    const int CanvasOrder = 100;
    const float BackgroundAlpha = 0.75f;

    DraggableUI(string name, Vector2 size)
        : base(name)
    {
        IsPointerTarget = true;
        SetSize(size);
        var style = TextStyles.Numbers with { Size = 30, Wraps = true };
        Add(Text = new UiKit().PlainText("", style, size.X));
        Text.FillParent(10);
    }

    public Label Text { get; }

    /// <summary>
    /// Creates the panel on a canvas of its own. It stays visible on all screens until <see cref="DestroyWithCanvas"/>.
    /// </summary>
    public static DraggableUI MakeWithCanvas(string name, Vector2 size)
    {
        var canvas = UserInterface.AddCanvas($"{name} Canvas", order: CanvasOrder);
        var panel = canvas.Add(new DraggableUI(name, size).At(ElementLayout.TopRight, -20, -20));
        Scenes.MakePersistent(canvas.Object);
        return panel;
    }

    public void DestroyWithCanvas() => Object.Parent!.Destroy();

    protected override void Draw(Painter painter) =>
        painter.Fill(LocalArea, Palette.Ink.WithAlpha(BackgroundAlpha));

    protected override void OnDrag(Vector2 canvasPosition, Vector2 movement) =>
        AnchoredPosition += movement;
}
