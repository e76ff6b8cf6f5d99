using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Says how rare somebody is, in the colour of that.</summary>
public static class RarityWords
{
    static readonly TextStyle Style = Lettering.Headline with
    {
        Size = 52,
        SmallestSize = 30,
        OutlineWidth = 13,
        Drop = 4,
    };

    public static Label Rarity(this Kit kit, float width) => kit.Text("", Style, width);

    public static void ShowRarity(this Label words, CharacterRarityType rarity)
    {
        words.Term = rarity.Term;
        words.Style = Style with { Colour = rarity.Colour.Lighter(0.5f) };
    }
}
