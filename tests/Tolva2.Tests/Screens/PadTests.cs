using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Match;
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
        Press(PadButtons.Start);
        Run(40);
        Press(PadButtons.Right);
        Assert.Equal(0.1f, SettingsDataModel.Instance.MusicVolume, 0.01f);

        Press(PadButtons.B);
        Run(40);
        Assert.Equal("Play", MenuFocus.Chosen?.Name);
        Press(PadButtons.A);
        Run(90);
        Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
        Assert.Null(MenuFocus.Chosen);

        var player = ServiceController.Get<GameplayController>()!.MainPlayer!;
        Pad.Feed(new(-1, 0), PadButtons.None);
        Run(60);
        Assert.True(player.Object.Up.X < -0.9f);

        Press(PadButtons.B);
        Assert.Null(Ui.CurrentPopup);
        Press(PadButtons.Start);
        Run(40);
        Assert.Equal("MusicVolume", MenuFocus.Chosen?.Name);
        Press(PadButtons.Start);
        Run(40);
        Assert.Null(Ui.CurrentPopup);
        Assert.False(Clock.IsHeld);
    }

    [Fact]
    public void Arrows_lead_to_every_control()
    {
        AssertAllReached();

        Press(PadButtons.Start);
        Run(40);
        AssertAllReached();

        Tap("Languages");
        Run(40);
        AssertAllReached();

        Ui!.Clear();
        ServiceController
            .Get<NotEnoughPopUpController>()!
            .Show(Currency.CO, 1, Placement.upgrade);
        Run(90);
        AssertAllReached();
    }

    void AssertAllReached()
    {
        var controls = Scenes
            .FindAll<Element>()
            .FindAll(element =>
                element is (Button and not Shade) or Slider or TextField
                && Interface.IsReachable(element)
            );
        Press(PadButtons.Up);
        var reached = new List<Element> { MenuFocus.Chosen! };
        for (var i = 0; i < reached.Count; i++)
            foreach (
                var way in (PadButtons[])
                    [PadButtons.Left, PadButtons.Right, PadButtons.Up, PadButtons.Down]
            )
            {
                MenuFocus.Choose(reached[i]);
                Press(way);
                if (!reached.Contains(MenuFocus.Chosen!))
                    reached.Add(MenuFocus.Chosen!);
            }
        Assert.Empty(controls.Except(reached).Select(control => control.Name));
    }
}
