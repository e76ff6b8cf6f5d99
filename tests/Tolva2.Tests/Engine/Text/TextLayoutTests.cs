using System.Globalization;
using SkiaSharp;

namespace Tolva2.Tests.Engine;

public sealed class TextLayoutTests : EngineTest
{
    static readonly TextStyle PlainStyle = new() { Size = 40, Align = TextAlign.Left };

    readonly TextLayout _layout = new();

    public override void Dispose()
    {
        Fonts.Language = "en";
        base.Dispose();
    }

    [Theory]
    [InlineData("en", "Capture the whole country!", 530, 600)]
    [InlineData("vi", "Chiếm trọn cả đất nước!", 470, 540)]
    [InlineData("ru", "Захвати всю страну!", 410, 480)]
    [InlineData("ar", "استولِ على البلاد بأكملها", 330, 480)]
    [InlineData("hi", "पूरे देश पर कब्ज़ा करो", 330, 440)]
    [InlineData("th", "ยึดครองทั้งประเทศ", 280, 380)]
    [InlineData("zh", "占领整个国家！", 280, 280)]
    [InlineData("ja", "国全体を占領しよう！", 400, 400)]
    [InlineData("ko", "나라 전체를 차지하세요!", 390, 450)]
    public void Texts_in_nine_languages_have_no_missing_letters_and_a_plausible_width(
        string language,
        string text,
        float minWidth,
        float maxWidth
    )
    {
        SkipWithoutFontFor(text);
        Fonts.Language = language;

        _layout.Set(text, PlainStyle);

        Assert.DoesNotContain(_layout.Letters.ToArray(), letter => letter.Glyph == 0);
        Assert.InRange(_layout.Size.X, minWidth, maxWidth);
    }

    [Theory]
    [InlineData("en", "abc אבג 12 דה xyz", "abc הד 12 גבא xyz")]
    [InlineData("ar", "אבג abc (12%)", "abc (12%) גבא")]
    [InlineData("ar", "3 / 5", "3 / 5")]
    [InlineData("ar", "אב 1.5K", "1.5K בא")]
    [InlineData("en", "Tolva: אב (גד)!", "Tolva: )דג( בא!")]
    [InlineData("en", "אב, גד.", ".דג ,בא")]
    [InlineData("ar", "אב \u200E/home/mia", "\u200E/home/mia בא")]
    public void Mixed_right_to_left_and_left_to_right_text_appears_in_reading_order(
        string language,
        string text,
        string expected
    )
    {
        Fonts.Language = language;

        _layout.Set(text, PlainStyle);

        Assert.Equal(expected, Assert.Single(GetDisplayedLines(text)));
    }

    [Theory]
    [InlineData("one two  three", 180, "one two|three")]
    [InlineData("one<br>two\nthree", 1000, "one|two|three")]
    [InlineData("self-made 3-4", 130, "self-|made|3-4")]
    [InlineData("use power-ups", 255, "use|power-ups")]
    [InlineData("占领整个国家。好", 250, "占领整个国|家。好")]
    [InlineData("全ミッション達成", 220, "全|ミッション|達成")]
    [InlineData("ไทยเราไปเขาใหญ", 160, "ไทยเราไป|เขาใหญ")]
    [InlineData("one\u200Btwo\u200Bthree", 180, "onetwo|three")]
    [InlineData("Incomprehensible", 150, "Incom|prehen|sible")]
    [InlineData("Tu viens ? Oui", 170, "Tu|viens ?|Oui")]
    [InlineData("En az %5 al", 150, "En az|%5 al")]
    [InlineData("Graj z tym", 150, "Graj|z tym")]
    [InlineData("Bleib 5 s da", 190, "Bleib 5 s|da")]
    public void Line_breaks_follow_the_rules_of_each_language_and_split_overlong_words(
        string text,
        float width,
        string expected
    )
    {
        SkipWithoutFontFor(text);

        _layout.Set(text, PlainStyle, width);

        var letters = text.Replace("<br>", "\n");
        Assert.Equal(expected, string.Join("|", GetDisplayedLines(letters)).Replace("\u200B", ""));
    }

    [Theory]
    [InlineData("four four four four", 300, "four four|four four")]
    [InlineData(
        "シールドがあれば、だれにもやられない。",
        640,
        "シールドがあれば、|だれにもやられない。"
    )]
    [InlineData("一二三四五六七八九。十", 400, "一二三四五六|七八九。十")] // splitting only between phrases would need a third line
    public void Centred_text_is_broken_into_lines_of_similar_length(
        string text,
        float width,
        string expected
    )
    {
        SkipWithoutFontFor(text);

        _layout.Set(text, PlainStyle with { Align = TextAlign.Centre }, width);

        Assert.Equal(expected, string.Join("|", GetDisplayedLines(text)));
    }

    [Fact]
    public void A_text_shrinks_until_its_longest_word_fits_into_the_box()
    {
        var style = PlainStyle with { MinFontSize = 10 };

        _layout.Set("Incomprehensible words", style, width: 200, height: 60);

        Assert.Equal(2, _layout.LineCount);
        Assert.InRange(_layout.Size.X, 190, 200.5f);
        Assert.InRange(_layout.FontSize, 20, 25);
    }

    [Theory]
    [InlineData("Mia", 3)]
    [InlineData("YouMaximiliane", 6)]
    public void A_name_too_long_for_its_box_is_shortened(string name, int expectedLength)
    {
        var style = new TextStyle
        {
            Size = 30,
            MinFontSize = 22,
            Wraps = false,
        };
        var layout = new TextLayout();
        layout.Set(name, style, 100, 60, parsesMarkup: false);

        Assert.Equal(expectedLength, layout.Letters.Length);
        Assert.InRange(layout.Size.X, 1, 101);
    }

    [Fact]
    public void Single_letters_of_a_text_can_be_moved_and_coloured()
    {
        _layout.Set("ab", PlainStyle);
        var before = _layout.Quads.ToArray();

        _layout.Letters[1].Offset = new(0, 10);
        _layout.Letters[1].Colour = "#FF0000";

        Assert.Equal(before[0].LowerLeft, _layout.Quads[0].LowerLeft);
        Assert.Equal(before[1].LowerLeft + new Vector2(0, 10), _layout.Quads[1].LowerLeft);
        Assert.Equal(new Colour(1, 0, 0), _layout.Quads[1].TopColour);
    }

    [Fact]
    public void A_text_with_a_changing_number_allocates_no_memory_and_does_not_change_the_font_texture()
    {
        var style = new TextStyle
        {
            OutlineColour = "#242B4A",
            OutlineWidth = 6,
            MinFontSize = 10,
        };
        var text = new char[32];
        for (var known = 0; known < 500; known++)
            Count(known * 104729);
        foreach (var page in Atlas.PageTextures)
            page.MarkUploaded();

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var number = 0; number < 500; number++)
            Count(number * 7919);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;

        Assert.Equal(0, allocated);
        Assert.All(Atlas.PageTextures, page => Assert.Equal((0, 0), page.ChangedRows));

        void Count(int number)
        {
            text.AsSpan().TryWrite($"{number}<size=70%>%", out var length);
            _layout.Set(text.AsSpan(0, length), style, width: 200, height: 50);
            Assert.False(_layout.Quads.IsEmpty);
        }
    }

    [Theory]
    [InlineData("", 0, 0)]
    [InlineData("1 ", 2, 33.2f)]
    [InlineData("אב", 0, 50)]
    [InlineData("אב", 2, 0)]
    public void The_caret_appears_where_the_next_letter_would_be_typed(
        string text,
        int index,
        float x
    )
    {
        _layout.Set(text, PlainStyle with { Wraps = false });

        Assert.Equal(x, _layout.GetCaretPosition(index).X, 1f);
    }

    /// <summary>Skips the test if no font has the letters. Computers without a desktop may lack fonts for some scripts.</summary>
    static void SkipWithoutFontFor(string text) =>
        Assert.SkipWhen(
            text.Any(letter =>
                char.GetUnicodeCategory(letter) == UnicodeCategory.OtherLetter
                && SKFontManager.Default.MatchCharacter(letter) is null
            ),
            "This machine has no font for this script"
        );

    /// <summary>Returns the letters of each line in the order in which they appear from left to right.</summary>
    IEnumerable<string> GetDisplayedLines(string text)
    {
        var letters = _layout.Letters.ToArray();
        return letters
            .GroupBy(letter => MathF.Round(letter.Position.Y))
            .Select(line => string.Concat(line.Select(letter => text[letter.Index])));
    }
}
