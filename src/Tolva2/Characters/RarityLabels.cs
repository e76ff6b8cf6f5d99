using Tolva2.Ui;

namespace Tolva2.Characters;

/// <summary>Labels with the name of a rarity, such as "Epic", in the colour of that rarity.</summary>
public static class RarityLabels
{
    static readonly TextStyle Style = TextStyles.Headline with
    {
        Size = 52,
        MinFontSize = 30,
        OutlineWidth = 13,
        OutlineExtrusion = 4,
    };

    public static Label Rarity(this UiKit kit, float width) => kit.Text("", Style, width);

    public static void SetRarityTextAndColour(this Label label, CharacterRarityType rarity)
    {
        label.SetRarityText(rarity);
        label.Style = Style with { Colour = rarity.Colour.Lighter(0.5f) };
    }

    /// <summary>
    /// Shows the name of the rarity without changing the label's style. The letters of "Legendary" have the same colours on all screens.
    /// </summary>
    public static void SetRarityText(this Label label, CharacterRarityType rarity)
    {
        label.TranslationKey = rarity.NameTranslationKey;
        if (rarity == CharacterRarityType.Legendary)
            label.Text = LegendaryTextFormatter.FormatLegendaryLabel(label.Text);
    }
}
