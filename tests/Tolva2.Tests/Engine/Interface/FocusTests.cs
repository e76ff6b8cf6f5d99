namespace Tolva2.Tests.Engine;

public sealed class FocusTests : InterfaceTest
{
    [Theory]
    [InlineData("", null)]
    [InlineData("Right", "Play")] // the first press chooses what the view is about
    [InlineData("Right Up", "Coins")]
    [InlineData("Right Up Right", "Gear")]
    [InlineData("Right Up Right Right", "Gear")]
    [InlineData("Right Down Left", "Shop")]
    [InlineData("Right Down Left Up", "Play")]
    public void Arrows_walk_over_the_buttons(string keys, string? expected)
    {
        Put<Button>(Canvas, "Coins", 100, 1700, 200, 80);
        Put<Button>(Canvas, "Gear", 950, 1700, 100, 100);
        Put<Button>(Canvas, "Play", 300, 500, 480, 180);
        Put<Button>(Canvas, "Shop", 100, 50, 200, 100);
        Put<Button>(Canvas, "Home", 440, 50, 200, 100);
        Put<Button>(Canvas, "Off", 440, 250, 200, 100).IsInteractive = false;

        foreach (var key in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Type(Enum.Parse<Key>(key));

        Assert.Equal(expected, MenuFocus.Chosen?.Name);
    }

    [Fact]
    public void Keys_press_the_buttons_of_the_topmost_view_through_the_same_click()
    {
        var clicks = new List<string>();
        Put<Button>(Canvas, "Play", 100, 100, 500, 500).Click += () => clicks.Add("play");
        Type(Key.Enter);
        Type(Key.Enter);
        Assert.Equal(["play"], clicks);

        var popup = Interface.AddCanvas("Popup");
        popup.TakesPointer = true;
        Put<Button>(popup, "Close", 700, 700, 100, 100).Click += () => clicks.Add("close");
        Type(Key.Up);
        Type(Key.PadA);
        Assert.Equal(["play", "close"], clicks);

        Touch(new Vector2(10, 10));
        Assert.Null(MenuFocus.Chosen);
    }

    [Fact]
    public void A_list_follows_the_choice()
    {
        var list = Put<RecyclingList>(Canvas, "List", 0, 0, 500, 300);
        list.SetRows(
            100,
            _ => 100,
            () => Element.New<Button>("Row"),
            (row, i) => row.Object.Name = $"{i}"
        );
        Run();

        for (var i = 0; i < 30; i++)
        {
            Type(Key.Down);
            Run(15);
        }

        var chosen = MenuFocus.Chosen!;
        Assert.InRange(int.Parse(chosen.Name), 28, 31);
        Assert.True(Interface.IsReachable(chosen));
    }
}
