using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>The look of a season: the colour of its shells and of its header.</summary>
public sealed class SeasonViewConfig(Colour shell)
{
    const float HeaderCorner = 56;

    /// <summary>One for each month, from January to December. Their names are in texts/season-pass.json.</summary>
    static readonly SeasonViewConfig[] All =
    [
        new("#8B5CF6"),
        new("#FF4F66"),
        new("#0E9FCF"),
        new("#1F9E56"),
        new("#F0489F"),
        new("#FF7A1A"),
        new("#E6332A"),
        new("#C8693B"),
        new("#E89A00"),
        new("#7A45D6"),
        new("#2F6FD0"),
        new("#FFB81C"),
    ];

    /// <summary>Colour of the shells that missions bring.</summary>
    public Colour Shell => shell;

    /// <summary>Background of the header on the season's screen.</summary>
    public Picture Background => ControlPictures.ThickPanel(shell, HeaderCorner);

    /// <summary>Picture of a shell. Missions bring shells, which move the player along the season road.</summary>
    public Picture CurrencyIcon => Picture.GetOrMake($"Shell {shell.ToHex()}", 100, 100, drawing =>
        {
            var body = Shape
                .Circle(48, 46, 41)
                .With(Shape.Parse("M 48 87 L 87 88 Q 98 85 94 73 L 86 58 Z"));
            var spiral = Shape
                .Parse(
                    "M 86 64 C 77 84 44 85 28 70 C 13 53 19 27 41 21 C 62 16 76 35 69 52 C 64 65 45 66 38 54 C 34 44 41 35 50 37"
                )
                .Stroked(8);
            drawing.DrawSide(body, 5, shell.Darker(0.5f));
            drawing.Fill(body, shell.Lighter(0.25f), shell);
            drawing.Fill(spiral, shell.Lighter(0.78f));
        });

    public static SeasonViewConfig ViewConfigForSeason(Season season) => All[season.Index - 1];
}
