using Tolva2.EconomyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class GamepadTests : FullGameTest
{
    [Fact]
    public void A_player_with_only_a_gamepad_can_change_settings_and_start_and_play_a_match()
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
    public void Unplugging_the_gamepad_opens_the_settings_in_a_match_that_is_played_with_it(
        bool isPlayedWithGamepad,
        bool opensSettings
    )
    {
        PressPadButton(Key.Enter);
        RunFrames(90);
        Pad.FeedState(new(-1, 0));
        RunFrames(10);
        if (!isPlayedWithGamepad)
            Type(Key.Left);

        Pad.HandleDisconnect();
        RunFrames(40);

        Assert.Equal(opensSettings, Ui!.CurrentPopup is SettingsPopupViewV2);
    }

    [Fact]
    public void Arrow_keys_can_focus_every_control_on_the_home_screen_and_in_popups()
    {
        AssertArrowKeysReachAllControls();

        PressPadButton(Key.PadStart);
        RunFrames(40);
        AssertArrowKeysReachAllControls();

        Tap("Languages");
        RunFrames(40);
        AssertArrowKeysReachAllControls();

        Ui!.Clear();
        ServiceController.Get<NotEnoughPopUpController>().Show(Currency.CO, 1, Placement.upgrade);
        RunFrames(90);
        AssertArrowKeysReachAllControls();
    }

    void AssertArrowKeysReachAllControls()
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
                MenuFocus.SetFocus(reached[i]);
                PressPadButton(way);
                if (!reached.Contains(MenuFocus.FocusedElement!))
                    reached.Add(MenuFocus.FocusedElement!);
            }
        Assert.Empty(controls.Except(reached).Select(control => control.Name));
    }
}
