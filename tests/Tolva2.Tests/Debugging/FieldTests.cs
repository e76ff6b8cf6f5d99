using Tolva2.Debugging;
using Tolva2.Sdk;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Debugging;

public sealed class FieldTests : InterfaceTest
{
    readonly FieldGroup _page = new("Page");
    readonly List<string> _heard = [];

    [Theory]
    [InlineData("number", "12", "12")]
    [InlineData("number", null, "100")] // only pressed
    [InlineData("number", "abc", null)]
    [InlineData("share", "0.5", "0.5")]
    [InlineData("share", "0,5", null)] // and not 5
    [InlineData("toggle", "on", "True")]
    [InlineData("toggle", null, "True")]
    [InlineData("toggle", "maybe", null)]
    [InlineData("spinner", "-3", "-3")]
    [InlineData("spinner", "3.5", null)]
    [InlineData("language", "english", "English")]
    [InlineData("language", "Elvish", null)]
    [InlineData("list", "seven", "seven")]
    [InlineData("list", "eight", null)]
    [InlineData("locked button", null, null)]
    public void A_script_writes_what_a_hand_could(string name, string? value, string? heard)
    {
        _page.NumberField("Number", 100, Hear);
        _page.FloatField("Share", 1, Hear);
        _page.ToggleField("Toggle", false, Hear);
        _page.SpinnerField("Spinner", 1, Hear);
        _page.EnumField("Language", SupportedLanguage.German, Hear);
        _page.ListField("List", Items, 3, Hear);
        _page.ButtonField("Locked Button", () => Hear("click"), () => false);

        Assert.Equal(heard is not null, _page.Find(name)!.TrySimulateInput(value));

        Assert.Equal(heard is null ? [] : [heard], _heard);
    }

    [Fact]
    public void After_the_last_member_comes_the_first()
    {
        var light = _page.EnumField("Light", StoplightState.RedLight, Hear);
        Show(light);

        Tap("Light>");
        Tap("Light<");

        Assert.Equal(["GreenLight", "RedLight"], _heard);
    }

    [Fact]
    public void A_list_is_turned_over_no_farther_than_it_reaches()
    {
        var list = _page.ListField("List", Items, perPage: 3, Hear);
        Show(list);

        Tap("List<");
        Assert.Equal((0, 3), (list.PageIndex, list.PageCount));
        for (var i = 0; i < 4; i++)
            Tap("List>");
        Tap("Choose");

        Assert.Equal(2, list.PageIndex);
        Assert.Equal(["seven"], _heard);
    }

    [Fact]
    public void Who_leaves_a_number_has_not_asked_for_it()
    {
        var number = _page.NumberField("Number", 100, Hear);
        Show(number);

        Tap("Number");
        Input.FeedText("7");
        Run();
        Touch(Vector2.One);
        Assert.Empty(_heard);

        Tap("Number OK");
        Assert.Equal(["7"], _heard);
    }

    static ListFieldItem[] Items() =>
        [.. "one two three four five six seven".Split(' ').Select(word => new ListFieldItem(word))];

    void Show(TolvaField field)
    {
        Canvas.Add(field.RuntimeDraw(new Kit()));
        Run(2);
    }

    void Hear<T>(T value) => _heard.Add(FormattableString.Invariant($"{value}"));
}
