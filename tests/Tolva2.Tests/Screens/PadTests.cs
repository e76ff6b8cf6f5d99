using Tolva2.EconomyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

/// <summary>Somebody who has neither mouse nor keyboard.</summary>
public sealed class PadTests : MenuTest
{
    [Fact]
    public void The_whole_way_from_home_into_a_match_and_out_of_it()
    {
        Press(Key.PadStart);
        Run(40);
        Press(Key.Right);
        Assert.Equal(0.1f, SettingsDataModel.Instance.MusicVolume, 0.01f);

        Press(Key.PadB);
        Run(40);
        Assert.Equal("Play", MenuFocus.FocusedElement?.Name);
        Press(Key.PadA);
        Run(90);
        Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
        Assert.Null(MenuFocus.FocusedElement);

        var player = Match.MainPlayer!;
        Pad.FeedState(new(-1, 0));
        Run(60);
        Assert.True(player.Object.Up.X < -0.9f);

        Press(Key.PadB);
        Assert.Null(Ui.CurrentPopup);
        Press(Key.PadStart);
        Run(40);
        Assert.Equal("MusicVolume", MenuFocus.FocusedElement?.Name);
        Press(Key.PadStart);
        Run(40);
        Assert.Null(Ui.CurrentPopup);
        Assert.False(Clock.IsPaused);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_match_waits_for_who_loses_the_pad(bool isPlayedWithPad, bool waits)
    {
        Press(Key.Enter);
        Run(90);
        Pad.FeedState(new(-1, 0));
        Run(10);
        if (!isPlayedWithPad)
            Type(Key.Left);

        Pad.HandleDisconnect();
        Run(40);

        Assert.Equal(waits, Ui!.CurrentPopup is SettingsPopupViewV2);
    }

    [Fact]
    public void Arrows_lead_to_every_control()
    {
        AssertAllReached();

        Press(Key.PadStart);
        Run(40);
        AssertAllReached();

        Tap("Languages");
        Run(40);
        AssertAllReached();

        Ui!.Clear();
        ServiceController.Get<NotEnoughPopUpController>().Show(Currency.CO, 1, Placement.upgrade);
        Run(90);
        AssertAllReached();
    }

    void AssertAllReached()
    {
        var controls = Scenes
            .FindComponents<Element>()
            .FindAll(element =>
                element is (Button and not PopupBackdrop) or Slider or TextField
                && UserInterface.IsReachableByPointer(element)
            );
        Press(Key.Up);
        var reached = new List<Element> { MenuFocus.FocusedElement! };
        for (var i = 0; i < reached.Count; i++)
            foreach (var way in (Key[])[Key.Left, Key.Right, Key.Up, Key.Down])
            {
                MenuFocus.Choose(reached[i]);
                Press(way);
                if (!reached.Contains(MenuFocus.FocusedElement!))
                    reached.Add(MenuFocus.FocusedElement!);
            }
        Assert.Empty(controls.Except(reached).Select(control => control.Name));
    }
}
