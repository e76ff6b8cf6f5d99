namespace Tolva2.Tests.Engine;

public sealed class TextTagTests : EngineTest
{
    static readonly TextStyle Style = new() { Size = 100, Align = TextAlign.Left };

    readonly TextLayout _layout = new();

    [Theory]
    [InlineData("a<size=70%>b</size>c", "a100 b70 c100")]
    [InlineData("<size=33>a<size=50%>b</size>c", "a33 b50 c33")]
    [InlineData("a<color=#FF0000>b<size=50%>c</color>d</size>e", "a100 b100red c50red d50 e100")]
    [InlineData("</size>a</color>", "a100")]
    [InlineData(
        "<B><size=big>",
        "<100 B100 >100 <100 s100 i100 z100 e100 =100 b100 i100 g100 >100"
    )]
    public void Size_and_colour_tags_change_the_look_of_the_letters_inside_them(
        string text,
        string expected
    )
    {
        var tagged = new MarkupText();
        tagged.Parse(text, parsesMarkup: true);

        var letters = tagged.Letters.ToArray();
        Assert.Equal(expected, string.Join(" ", letters.Select(Describe)));

        string Describe(char letter, int index)
        {
            var look = tagged.GetLetterStyle(index);
            return $"{letter}{look.GetSize(100)}{(look.Colour is null ? "" : "red")}";
        }
    }

    [Theory]
    [InlineData("en", "Size <size=50%>is</size>", "SIZE IS")]
    [InlineData("tr", "Kıbrıs, Birleşik", "KIBRIS, BİRLEŞİK")]
    [InlineData("de", "Größer", "GRÖẞER")]
    public void Converting_text_to_capitals_follows_the_rules_of_its_language(
        string language,
        string text,
        string expected
    )
    {
        var tagged = new MarkupText();
        var before = Fonts.Language;
        Fonts.Language = language;
        tagged.Parse(text, parsesMarkup: true, inCapitals: true);
        Fonts.Language = before;

        Assert.Equal(expected, new string(tagged.Letters));
    }

    [Fact]
    public void Tags_in_a_name_typed_by_a_player_are_shown_as_plain_text()
    {
        _layout.Set("<size=500>a<br>b", Style, parsesMarkup: false);

        Assert.Equal(1, _layout.LineCount);
        Assert.Equal(16, _layout.Letters.Length);
    }

    [Fact]
    public void The_mspace_tag_gives_all_digits_the_same_width()
    {
        _layout.Set("<mspace=0.7em>11</mspace>1", Style);

        var letters = _layout.Letters;
        Assert.Equal(70, letters[1].Position.X - letters[0].Position.X, 0.1f);
        Assert.Equal(140, letters[2].Position.X, 0.1f);
    }

    [Fact]
    public void Pictures_can_be_inserted_into_text_by_name_or_number()
    {
        var coin = Picture.GetOrMake("Test coin", 40, 20, drawing => { });
        TextSprites.Add("TEST", coin, number: 77);

        _layout.Set("1<sprite name=TEST><sprite=77><size=50%><sprite index=77>", Style);

        Assert.All(_layout.Letters[1..].ToArray(), letter => Assert.Same(coin, letter.Sprite));
        Assert.Equal(
            [200f, 200, 100],
            _layout.Letters[1..].ToArray().Select(letter => letter.Width)
        );
    }

    [Fact]
    public void A_link_that_spans_two_lines_can_be_clicked_on_both_lines()
    {
        _layout.Set("see <link=\"https://a.b\">here or<br>there</link> ok", Style);

        var (x, y) = (_layout.Letters[5].Position.X, _layout.Size.Y);
        Assert.Equal("https://a.b", _layout.LinkAt(new(x, y - 20)));
        Assert.Null(_layout.LinkAt(new(20, y - 20)));
        Assert.Equal("https://a.b", _layout.LinkAt(new(20, 20)));
        Assert.Null(_layout.LinkAt(new(_layout.Letters[^1].Position.X, 20)));
    }
}
