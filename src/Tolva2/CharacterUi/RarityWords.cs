using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Says how rare somebody is, in the colour of that.</summary>
public static class RarityWords
{
    static readonly TextStyle Style = TextStyles.Headline with
    {
        Size = 52,
        MinFontSize = 30,
        OutlineWidth = 13,
        OutlineDrop = 4,
    };

    public static Label Rarity(this Kit kit, float width) => kit.Text("", Style, width);

    public static void ShowRarity(this Label words, CharacterRarityType rarity)
    {
        words.SayRarity(rarity);
        words.Style = Style with { Colour = rarity.Colour.Lighter(0.5f) };
    }

    /// <summary>The same word in the style of the label.</summary>
    public static void SayRarity(this Label words, CharacterRarityType rarity)
    {
        words.TranslationKey = rarity.Term;
        if (rarity == CharacterRarityType.Legendary)
            words.Text = LegendaryTextFormatter.FormatLegendaryLabel(words.Text);
    }
}
