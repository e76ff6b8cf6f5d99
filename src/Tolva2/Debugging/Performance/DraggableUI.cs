using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>A dark panel that goes where the hand drags it.</summary>
public sealed class DraggableUI : Element
{
    const float Darkness = 0.75f;

    public DraggableUI() => TakesPointer = true;

    protected override void Draw(Painter painter) =>
        painter.Fill(Inside, Palette.Ink.WithAlpha(Darkness));

    protected override void OnDrag(Vector2 place, Vector2 by) => AnchoredPosition += by;
}
