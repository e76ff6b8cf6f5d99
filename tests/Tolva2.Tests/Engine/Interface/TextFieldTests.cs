namespace Tolva2.Tests.Engine;

public sealed class TextFieldTests : InterfaceTest
{
    [Theory]
    [InlineData("Noor", "", "Noor")]
    [InlineData("Noor", "Backspace Backspace", "No")]
    [InlineData("No👍🏽", "Backspace", "No")]
    [InlineData("Nor", "Left Delete", "No")]
    [InlineData("oor", "Home +N End +!", "Noor!")]
    [InlineData("a\tb\n", "", "ab")]
    [InlineData("Noor", "Home +A\n +B", "ABNoor")]
    [InlineData("12345678", "Home +abcd", "ab12345678")]
    [InlineData("far too long a name", "", "far too lo")]
    [InlineData("123456789👍🏽", "", "123456789")]
    public void Typed_text_appears_at_the_caret_of_a_text_field_up_to_a_maximum_length(
        string typedText,
        string furtherInput,
        string expected
    )
    {
        var field = AddTextField();
        TapOrDrag(new Vector2(50, 50));
        Input.FeedText(typedText);
        RunFrames();
        foreach (var step in furtherInput.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (step[0] == '+')
            {
                Input.FeedText(step[1..]);
                RunFrames();
            }
            else
                Type(Enum.Parse<Key>(step));

        Assert.Equal(expected, field.Text);
        Assert.Equal(expected, field.Label.Text);
    }

    [Theory]
    [InlineData("Noor\r\n", 0)]
    [InlineData("far too long a name", 1)]
    public void A_text_field_refuses_typed_or_pasted_text_only_if_it_is_too_long(
        string text,
        int timesRefused
    )
    {
        var field = AddTextField();
        var refused = 0;
        field.InputRejected += () => refused++;

        TapOrDrag(new Vector2(50, 50));
        Input.FeedText(text);
        RunFrames();

        Assert.Equal(timesRefused, refused);
    }

    [Fact]
    public void A_password_field_shows_dots_instead_of_letters()
    {
        var field = AddTextField();
        field.IsPassword = true;

        TapOrDrag(new Vector2(50, 50));
        Input.FeedText("Noor");
        RunFrames();

        Assert.Equal(("Noor", "••••"), (field.Text, field.Label.Text));
    }

    [Theory]
    [InlineData(5, "!Noor")]
    [InlineData(150, "No!or")]
    [InlineData(295, "Noor!")]
    public void A_second_click_in_a_text_field_places_the_caret_under_the_pointer(
        float x,
        string expected
    )
    {
        var field = AddTextField();
        field.SetText("Noor");

        TapOrDrag(new Vector2(50, 50));
        TapOrDrag(new Vector2(x, 50));
        Input.FeedText("!");
        RunFrames();

        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("", "Ada")]
    [InlineData("Backspace", "Ada")]
    [InlineData("Right", "YouAda")]
    public void The_first_letter_typed_into_a_text_field_replaces_its_text_unless_an_arrow_key_was_pressed(
        string key,
        string expected
    )
    {
        var field = AddTextField();
        field.SetText("You");

        TapOrDrag(new Vector2(50, 50));
        if (key != "")
            Type(Enum.Parse<Key>(key));
        Input.FeedText("Ada");
        RunFrames();

        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("Enter")]
    [InlineData("elsewhere")]
    [InlineData("closed")]
    public void A_text_field_submits_its_text_once_on_Enter_or_on_a_click_elsewhere_or_when_hidden(
        string ending
    )
    {
        var field = AddTextField();
        var submitted = new List<string>();
        field.Submitted += submitted.Add;
        TapOrDrag(new Vector2(50, 50));
        Input.FeedText("Noor");
        RunFrames();
        if (ending == "Enter")
            Type(Key.Enter);
        else if (ending == "elsewhere")
            TapOrDrag(new Vector2(900, 900));
        else
            field.Object.IsActive = false;
        Input.FeedText("!");
        RunFrames(2);

        Assert.Equal(["Noor"], submitted);
        Assert.Null(TextField.EditedField);
    }

    TextField AddTextField()
    {
        var label = new Label("Text") { ParsesMarkup = false };
        var field = AddElement(Canvas, new TextField(label, "Name"), 0, 0, 300, 100);
        field.MaxLength = 10;
        AddElement(field, label, 0, 0, 300, 100);
        return field;
    }
}
