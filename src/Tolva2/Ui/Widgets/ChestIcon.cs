namespace Tolva2.Ui;

/// <summary>A chest that comes out of where it was won and flies to the middle, where it opens.</summary>
public static class ChestIcon
{
    const float Size = 120;
    const float GrownSize = 400;

    /// <summary>Above everything but what the chest opens into.</summary>
    const int Order = 200;

    /// <param name="duration">Until the chest opens.</param>
    public static void PrepareForChestOpening(Picture chest, Element origin, float duration)
    {
        var canvas = origin;
        while (canvas.ParentElement is { } above)
            canvas = above;
        var icon = Element.New<Image>("Chest");
        icon.Picture = chest;
        icon.SetSize(new(Size));
        var frame = new UiKit().FullWidthLayers(icon);
        frame.Order = Order;
        canvas.Add(frame);
        icon.Position = UserInterface.CanvasToWorld(origin.CanvasCentre);
        icon.GrowTo(GrownSize / Size, duration, Ease.InCubic);
        icon.MoveTo(Vector3.Zero, duration, Ease.InCubic)
            .On(TimeSource.Unscaled)
            .OnComplete(frame.Object.Destroy);
    }
}
