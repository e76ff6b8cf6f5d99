using Tolva2.Debugging;
using Tolva2.Sdk;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Debugging;

public sealed class DebugFieldTests : InterfaceTest
{
    readonly FieldGroup _page = new("Page");
    readonly List<string> _reportedValues = [];

    [Theory]
    [InlineData("number", "12", "12")]
    [InlineData("number", null, "100")] // pressed without a new value
    [InlineData("number", "abc", null)]
    [InlineData("share", "0.5", "0.5")]
    [InlineData("share", "0,5", null)] // must not be read as 5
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
    public void A_script_can_set_a_field_of_the_debug_menu_only_to_values_that_the_field_allows(
        string name,
        string? value,
        string? reportedValue
    )
    {
        _page.NumberField("Number", 100, RecordValue);
        _page.FloatField("Share", 1, RecordValue);
        _page.ToggleField("Toggle", false, RecordValue);
        _page.SpinnerField("Spinner", 1, RecordValue);
        _page.EnumField("Language", SupportedLanguage.German, RecordValue);
        _page.ListField("List", MakeListItems, 3, RecordValue);
        _page.ButtonField("Locked Button", () => RecordValue("click"), () => false);

        Assert.Equal(reportedValue is not null, _page.Find(name)!.TrySimulateInput(value));

        Assert.Equal(reportedValue is null ? [] : [reportedValue], _reportedValues);
    }

    [Fact]
    public void The_arrows_of_a_choice_in_the_debug_menu_wrap_around_after_the_last_option()
    {
        var light = _page.EnumField("Light", StoplightState.RedLight, RecordValue);
        Show(light);

        Tap("Light>");
        Tap("Light<");

        Assert.Equal(["GreenLight", "RedLight"], _reportedValues);
    }

    [Fact]
    public void Paging_through_a_list_in_the_debug_menu_stops_at_its_first_and_last_page()
    {
        var list = _page.ListField("List", MakeListItems, perPage: 3, RecordValue);
        Show(list);

        Tap("List<");
        Assert.Equal((0, 3), (list.PageIndex, list.PageCount));
        for (var i = 0; i < 4; i++)
            Tap("List>");
        Tap("Choose");

        Assert.Equal(2, list.PageIndex);
        Assert.Equal(["seven"], _reportedValues);
    }

    [Fact]
    public void A_number_typed_in_the_debug_menu_is_applied_only_by_its_OK_button()
    {
        var number = _page.NumberField("Number", 100, RecordValue);
        Show(number);

        Tap("Number");
        Input.FeedText("7");
        RunFrames();
        TapOrDrag(Vector2.One);
        Assert.Empty(_reportedValues);

        Tap("Number OK");
        Assert.Equal(["7"], _reportedValues);
    }

    static ListFieldItem[] MakeListItems() =>
        [.. "one two three four five six seven".Split(' ').Select(word => new ListFieldItem(word))];

    void Show(TolvaField field)
    {
        Canvas.Add(field.RuntimeDraw(new UiKit()));
        RunFrames(2);
    }

    void RecordValue<T>(T value) => _reportedValues.Add(FormattableString.Invariant($"{value}"));
}
