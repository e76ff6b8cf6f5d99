using Tolva2.Ui;

namespace Tolva2.Outfits;

/// <summary>Badge that shows how much cheaper an offer is, such as "-15%".</summary>
sealed class DiscountBadge : Element
{
    const float Slant = 12;

    readonly Label _text;

    public DiscountBadge(UiKit kit, float size)
        : base("Discount")
    {
        SetSize(new(size));
        Add(kit.Icon(StarburstBackground, size));
        Object.LocalDegreesAboutZ = -Slant;
        Add(_text = kit.PlainText("", TextStyles.On(Palette.Danger, size * 0.3f), size * 0.86f));
    }

    /// <summary>Shows the discount of an offer. Null hides the badge.</summary>
    public void Show(OutfitOfferData? offer)
    {
        Object.IsActive = offer is not null;
        _text.Text = offer?.DiscountText ?? "";
    }

    static Picture StarburstBackground =>
        Picture.GetOrMake(
            "Burst of a discount",
            100,
            100,
            drawing =>
            {
                var burst = Shape.Star(50, 50, 49, 41, 14);
                drawing.DrawShadow(burst, Palette.Ink.WithAlpha(0.35f), 4, 4);
                drawing.Fill(burst, Colour.White);
                drawing.Fill(
                    Shape.Star(50, 50, 43, 36, 14),
                    Palette.Danger.Lighter(0.1f),
                    Palette.Danger
                );
            },
            overhang: 12
        );
}
