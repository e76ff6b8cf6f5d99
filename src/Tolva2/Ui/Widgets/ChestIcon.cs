namespace Tolva2.Ui;

/// <summary>Animation of a chest that the player has just won.</summary>
public static class ChestIcon
{
    const float Size = 120;
    const float GrownSize = 400;

    /// <summary>Drawing order above all screens and popups.</summary>
    const int Order = 200;

    /// <summary>Makes the chest fly from the origin to the middle of the screen while it grows.</summary>
    /// <param name="duration">Seconds that the flight takes. The caller then opens the chest.</param>
    public static void PrepareForChestOpening(Picture chest, Element origin, float duration)
    {
        var canvas = origin;
        while (canvas.ParentElement is { } above)
            canvas = above;
        var icon = new Image("Chest");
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
