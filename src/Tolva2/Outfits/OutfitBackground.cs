using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Outfits;

/// <summary>Makes the background of an outfit in the shop: a panel with the outfit's colour and pattern.</summary>
static class OutfitBackground
{
    const float ShadowOverhang = 40;
    const float RimWidth = 8;

    public static Picture GetPicture(SkinOutfitData outfit, Vector2 size, float cornerRadius) =>
        Picture.GetOrMake(
            $"Backdrop {outfit.Background.ToHex()} {outfit.BackgroundPattern} {size} {cornerRadius}",
            size.X,
            size.Y,
            drawing =>
            {
                var colour = outfit.Background;
                var body = Shape.Box(
                    0,
                    0,
                    size.X,
                    size.Y - ControlPictures.PanelDepth,
                    cornerRadius
                );
                drawing.DrawShadow(
                    body,
                    Palette.Ink.WithAlpha(0.3f),
                    13,
                    ControlPictures.PanelDepth + 5
                );
                drawing.Fill(body.Transformed(0, ControlPictures.PanelDepth), colour.Darker(0.4f));
                drawing.DrawInside(body, () =>
                {
                    drawing.Fill(body, colour.Lighter(0.3f), colour.Darker(0.12f));
                    LandView.DrawPattern(drawing, outfit.BackgroundPattern, size);
                });
                // Outfits can have the colour of the sea behind them.
                drawing.Stroke(body, Colour.White, RimWidth);
            },
            overhang: ShadowOverhang
        );
}
