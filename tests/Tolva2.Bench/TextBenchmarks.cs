namespace Tolva2.Bench;

/// <summary>Measures laying out and drawing texts. The baseline only copies the vertices of a label.</summary>
static class TextBenchmarks
{
    static readonly TextStyle Headline = new()
    {
        Size = 60,
        MinFontSize = 20,
        OutlineColour = "#242B4A",
        OutlineWidth = 9,
    };

    public static void RunAll()
    {
        var layout = new TextLayout();
        var list = new DrawList();
        var digits = new char[32];
        var number = 0;
        var corners = new DrawVertex[4];

        void CopyVertices()
        {
            list.Clear();
            for (var letter = 0; letter < LabelA.Length * 2; letter++)
                list.Add(null, null, corners, [0, 1, 2, 0, 2, 3]);
        }

        Bench.Measure(
            "a label of 6 words that shrinks into its box",
            () => layout.Set(++number % 2 == 0 ? LabelA : LabelB, Headline, 500, 80),
            CopyVertices,
            callsPerRepetition: 1000
        );
        Bench.Measure(
            "a counter with a tag, changed, set and drawn",
            () =>
            {
                list.Clear();
                digits.AsSpan().TryWrite($"{number++}<size=70%>/100", out var length);
                layout.Set(digits.AsSpan(0, length), Headline, 500, 80);
                list.Add(layout.Quads, Matrix3x2.Identity, Colour.White);
            },
            CopyVertices,
            callsPerRepetition: 1000
        );
        Bench.Measure(
            "the same text set again and drawn",
            () =>
            {
                list.Clear();
                layout.Set(LabelA, Headline, 500, 80);
                list.Add(layout.Quads, Matrix3x2.Identity, Colour.White);
            },
            CopyVertices,
            callsPerRepetition: 1000
        );
    }

    const string LabelA = "Paint 30 % of the country in a match";
    const string LabelB = "Paint 40 % of the country in a match";
}
