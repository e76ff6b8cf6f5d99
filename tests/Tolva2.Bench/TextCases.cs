namespace Tolva2.Bench;

/// <summary>What texts cost, beside the plain copying of as many corners as they have.</summary>
static class TextCases
{
    static readonly TextStyle Headline = new()
    {
        Size = 60,
        SmallestSize = 20,
        Outline = "#242B4A",
        OutlineWidth = 9,
    };

    public static void All()
    {
        var layout = new TextLayout();
        var list = new DrawList();
        var digits = new char[32];
        var number = 0;

        Bench.Case(
            "a label of 6 words that shrinks into its box",
            () => layout.Set(++number % 2 == 0 ? LabelA : LabelB, Headline, 500, 80),
            rounds: 100
        );
        Bench.Case(
            "a counter with a tag, changed, set and drawn",
            () =>
            {
                list.Clear();
                digits.AsSpan().TryWrite($"{number++}<size=70%>/100", out var length);
                layout.Set(digits.AsSpan(0, length), Headline, 500, 80);
                list.Add(layout.Quads, Matrix3x2.Identity, Colour.White);
            },
            rounds: 100
        );
        Bench.Case(
            "the same text set again and drawn",
            () =>
            {
                list.Clear();
                layout.Set(LabelA, Headline, 500, 80);
                list.Add(layout.Quads, Matrix3x2.Identity, Colour.White);
            },
            rounds: 100
        );
    }

    const string LabelA = "Paint 30 % of the country in a match";
    const string LabelB = "Paint 40 % of the country in a match";
}
