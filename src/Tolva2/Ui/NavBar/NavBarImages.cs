namespace Tolva2.Ui;

/// <summary>Makes the images of which the nav bar consists.</summary>
static class NavBarImages
{
    const float Corner = 60;
    const float ShadowBlur = 14;
    const float RimHeight = 9;

    /// <summary>Height of the coloured light behind the bar, from the lower edge of the window.</summary>
    const float GlowHeight = 380;

    static readonly Colour RimColour = "#C4D3F2";

    /// <summary>Distance from the bottom of the bar to the lower edge of the blue tile that marks the active tab.</summary>
    const float SelectionBottom = 90;

    /// <summary>Size of the blue tile. It is narrower than any tab, so that it keeps clear of the icons beside it.</summary>
    public static readonly Vector2 SelectionSize = new(160, 172);

    public static float SelectionTop => SelectionBottom + SelectionSize.Y;

    /// <summary>Makes the white background. It continues below the canvas, because a very tall window shows that area.</summary>
    public static Image Back()
    {
        var back = new Image("Back");
        back.Picture = Picture.GetOrMake(
            "Nav Bar",
            Corner * 2 + 20,
            NavBarController.BarHeight,
            drawing =>
            {
                var body = Shape.Box(0, 0, drawing.Width, drawing.Height + Corner, Corner);
                drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.35f), ShadowBlur, 0);
                drawing.Fill(body, RimColour);
                drawing.DrawInside(body, () =>
                    drawing.Fill(body.Transformed(0, RimHeight), Colour.White)
                );
            },
            sliceBorder: new(Corner + 5, Corner + 5, Corner + 5, 0),
            overhang: new(ShadowBlur * 2, ShadowBlur * 2, ShadowBlur * 2, 0)
        );
        back.SetSize(new(Camera.CanvasSize.X, NavBarController.BarHeight + Camera.CanvasSize.Y));
        return back.At(ElementLayout.Top);
    }

    public static Image MakeSelectionImage()
    {
        var selection = new Image("Selection");
        selection.Picture = ControlPictures.Button(
            Palette.PlayerBlue,
            SelectionSize.Y,
            isPressed: false
        );
        selection.SetSize(SelectionSize);
        selection.Pivot = ElementLayout.Bottom;
        return selection.On(Vector2.Zero, y: SelectionBottom);
    }

    /// <summary>Makes the light behind the bar. Its picture is white, so that it can be tinted in any colour.</summary>
    public static Image MakeGlow()
    {
        var glow = new Image("Glow") { Tint = Colour.Clear };
        glow.Picture = Picture.GetOrMake(
            "Nav Bar Glow",
            16,
            GlowHeight,
            drawing =>
                drawing.Fill(
                    Shape.Box(0, 0, drawing.Width, drawing.Height, 0),
                    Colour.White.WithAlpha(0),
                    Colour.White.WithAlpha(0.25f)
                ),
            sliceBorder: 1
        );
        glow.SetSize(new(Camera.CanvasSize.X, GlowHeight));
        return glow.At(ElementLayout.Bottom);
    }
}
