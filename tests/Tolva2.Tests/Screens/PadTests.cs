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
        PressPadButton(Key.PadStart);
        RunFrames(40);
        PressPadButton(Key.Right);
        Assert.Equal(0.1f, SettingsDataModel.Instance.MusicVolume, 0.01f);

        PressPadButton(Key.PadB);
        RunFrames(40);
        Assert.Equal("Play", MenuFocus.FocusedElement?.Name);
        PressPadButton(Key.PadA);
        RunFrames(90);
        Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
        Assert.Null(MenuFocus.FocusedElement);

        var player = Match.MainPlayer!;
        Pad.FeedState(new(-1, 0));
        RunFrames(60);
        Assert.True(player.Object.Up.X < -0.9f);

        PressPadButton(Key.PadB);
        Assert.Null(Ui.CurrentPopup);
        PressPadButton(Key.PadStart);
        RunFrames(40);
        Assert.Equal("MusicVolume", MenuFocus.FocusedElement?.Name);
        PressPadButton(Key.PadStart);
        RunFrames(40);
        Assert.Null(Ui.CurrentPopup);
        Assert.False(Clock.IsPaused);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_match_waits_for_who_loses_the_pad(bool isPlayedWithPad, bool waits)
    {
        PressPadButton(Key.Enter);
        RunFrames(90);
        Pad.FeedState(new(-1, 0));
        RunFrames(10);
        if (!isPlayedWithPad)
            Type(Key.Left);

        Pad.HandleDisconnect();
        RunFrames(40);

        Assert.Equal(waits, Ui!.CurrentPopup is SettingsPopupViewV2);
    }

    [Fact]
    public void Arrows_lead_to_every_control()
    {
        AssertAllReached();

        PressPadButton(Key.PadStart);
        RunFrames(40);
        AssertAllReached();

        Tap("Languages");
        RunFrames(40);
        AssertAllReached();

        Ui!.Clear();
        ServiceController.Get<NotEnoughPopUpController>().Show(Currency.CO, 1, Placement.upgrade);
        RunFrames(90);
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
        PressPadButton(Key.Up);
        var reached = new List<Element> { MenuFocus.FocusedElement! };
        for (var i = 0; i < reached.Count; i++)
            foreach (var way in (Key[])[Key.Left, Key.Right, Key.Up, Key.Down])
            {
                MenuFocus.Choose(reached[i]);
                PressPadButton(way);
                if (!reached.Contains(MenuFocus.FocusedElement!))
                    reached.Add(MenuFocus.FocusedElement!);
            }
        Assert.Empty(controls.Except(reached).Select(control => control.Name));
    }
}
