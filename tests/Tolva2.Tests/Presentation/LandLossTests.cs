using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

/// <summary>Tests for the sounds and texts that tell the player that others have taken some of their land.</summary>
public sealed class LandLossTests : RunningMatchTest
{
    readonly List<string> _playedSounds = [];
    readonly List<FlyingTextData> _shownTexts = [];

    public LandLossTests()
    {
        Local.SetInvincible(true);
        // No bot may change the player's land in the meantime.
        foreach (var other in ServiceController.Get<ZoneManager>().Players)
            if (other.IsAI)
                other.SetMovementEnabled(false, "test");
        ServiceController.Get<FlyingTextController>().FlyingTextTriggered += _shownTexts.Add;
        Own(percent: 20);
        RunFrames(Second);
        _shownTexts.Clear();
        Sounds.Started += _playedSounds.Add;
    }

    [Fact]
    public void Losing_3_percent_of_the_arena_shows_a_red_text_and_makes_the_lost_land_flash()
    {
        Own(percent: 17);
        RunFrames(Second / 4);

        var text = Assert.Single(_shownTexts);
        Assert.Equal((-3f, Palette.Danger), (text.Value, text.Color));
        Assert.Contains("LandLost", _playedSounds);
        var losses = Local.Get<LocalPlayerLandLossesView>()!;
        Assert.NotEmpty(losses.LostLand);
        Assert.True(losses.LostLandOpacity > 0);
    }

    [Fact]
    public void Losing_15_percent_of_the_arena_at_once_shows_a_headline()
    {
        Own(percent: 5);
        RunFrames(2);

        Assert.Contains("LandLost_Big", _playedSounds);
        Assert.Contains("15%", Assert.Single(Scenes.FindComponents<GamePlayTextEffectView>()).Text);
    }

    [Fact]
    public void Losing_a_tenth_of_a_percent_of_the_arena_shows_no_text_and_no_flashing_land()
    {
        Own(percent: 19.9f);
        RunFrames(Second / 4);

        Assert.Empty(_shownTexts);
        Assert.Empty(Local.Get<LocalPlayerLandLossesView>()!.LostLand);
    }

    void Own(float percent)
    {
        var arena = ServiceController.Get<Tolva2.Match.PlaygroundView>();
        var radius = MathF.Sqrt(percent / 100 * arena.SurfaceArea / MathF.PI);
        Local.PlayerZone!.GenerateZoneMesh(
            Circles.MakeOutline(Local.PlayerZone.Offset, radius),
            checkOverflow: false
        );
    }
}
