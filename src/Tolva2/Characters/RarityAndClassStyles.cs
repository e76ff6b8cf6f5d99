using Tolva2.Ui;

namespace Tolva2.Characters;

/// <summary>Colours, names and pictures that stand for the rarity or class of a hero.</summary>
public static class RarityAndClassStyles
{
    static readonly Memoizer<CharacterClassType, Picture> Badges = new(DrawBadge);

    extension(CharacterRarityType rarity)
    {
        /// <summary>Colour of cards and frames for heroes of this rarity.</summary>
        public Colour Colour =>
            rarity switch
            {
                CharacterRarityType.Common => "#7FB2E8",
                CharacterRarityType.Rare => "#2FCB74",
                CharacterRarityType.Epic => "#A65BFF",
                _ => "#FFB020",
            };

        /// <summary>Background behind chests and heroes of this rarity. The rarer they are, the later it gets.</summary>
        public ScreenTheme Theme =>
            rarity switch
            {
                CharacterRarityType.Common => ScreenTheme.Water,
                CharacterRarityType.Rare => ScreenTheme.Sunset,
                CharacterRarityType.Epic => ScreenTheme.Dusk,
                _ => ScreenTheme.Night,
            };

        public string NameTranslationKey => $"CharacterPowers/cp_rarity_{(int)rarity}";

        public ChestType Chest => ChestType.Common + (int)rarity;
    }

    extension(CharacterClassType type)
    {
        public Colour Colour =>
            type switch
            {
                CharacterClassType.Paint => "#FF5FA8",
                CharacterClassType.Shield => "#3D7BFF",
                CharacterClassType.Speed => "#FF8A1F",
                _ => "#12B5A6",
            };

        public Picture Badge => Badges[type];
    }

    static Picture DrawBadge(CharacterClassType type) =>
        Picture.GetOrMake($"Badge of {type}", 100, 100, drawing =>
        {
            var colour = type.Colour;
            drawing.Fill(Shape.Circle(50, 54, 46), colour.Darker(0.4f));
            drawing.Fill(Shape.Circle(50, 48, 46), Engine.Colour.White);
            drawing.Fill(Shape.Circle(50, 48, 39), colour.Lighter(0.12f), colour);
            DrawClassSymbol(drawing, type);
        });

    static void DrawClassSymbol(DrawingContext drawing, CharacterClassType type)
    {
        switch (type)
        {
            case CharacterClassType.Paint:
                // A drop of paint
                drawing.Fill(
                    Shape.Parse(
                        "M 50 18 C 58 32 70 42 70 55 A 20 20 0 0 1 30 55 C 30 42 42 32 50 18"
                    ),
                    Colour.White
                );
                drawing.Stroke(Shape.Parse("M 40 56 A 10 10 0 0 0 49 66"), type.Colour, 5);
                break;
            case CharacterClassType.Shield:
                drawing.Fill(
                    Shape.Parse(
                        "M 50 20 L 72 28 V 46 C 72 62 60 71 50 76 C 40 71 28 62 28 46 V 28 Z"
                    ),
                    Colour.White
                );
                drawing.Fill(
                    Shape.Parse("M 50 28 V 68 C 42 63 35 57 35 46 V 33 Z"),
                    type.Colour.Lighter(0.5f)
                );
                break;
            case CharacterClassType.Speed:
                // A lightning bolt
                drawing.Fill(
                    Shape.Polygon(
                        new(56, 16),
                        new(30, 52),
                        new(47, 52),
                        new(42, 80),
                        new(70, 42),
                        new(53, 42)
                    ),
                    Colour.White
                );
                break;
            default:
                // An eye
                drawing.Fill(Shape.Parse("M 20 48 Q 50 18 80 48 Q 50 78 20 48"), Colour.White);
                drawing.Fill(Shape.Circle(50, 48, 12), type.Colour.Darker(0.3f));
                drawing.Fill(Shape.Circle(46, 44, 4), Colour.White);
                break;
        }
    }
}
