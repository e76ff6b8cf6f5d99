using Tolva2.Audio;

namespace Tolva2.Tests.Presentation;

public class MatchFeedbackTests : RunningMatchTest
{
    readonly List<string> _playedSounds = [];

    public MatchFeedbackTests() => Sounds.Started += _playedSounds.Add;

    [Theory]
    [InlineData("kills a bot", "Kill")]
    [InlineData("is killed", "PlayerDie")]
    [InlineData("runs over foreign land", "PlayerEating")]
    [InlineData("comes home with a small loop", "ZoneCaptured_Small")]
    [InlineData("comes home with a large loop", "ZoneCaptured_Medium")]
    public void Kills_and_deaths_and_captures_of_the_player_each_play_their_own_sound(
        string eventName,
        string sound
    )
    {
        switch (eventName)
        {
            case "kills a bot":
                Bot.Hit(Local);
                break;
            case "is killed":
                Local.Hit(Bot);
                break;
            case "runs over foreign land":
                Local.Position = Bot.PlayerZone!.Offset.WithZ(0);
                RunFrames(Second / 2);
                break;
            case "comes home with a small loop":
                RunLoop(secondsPerSide: 0.25f);
                break;
            case "comes home with a large loop":
                RunLoop(secondsPerSide: 1);
                break;
        }

        Assert.Contains(sound, _playedSounds);
    }

    [Fact]
    public void The_game_over_sound_is_not_cut_off_when_the_match_pauses_at_its_end()
    {
        FeatureManager.Configuration.Gameplay.Config.PauseBotsAfterGame = true;
        Feedback.Play("GameOver");
        Match.FinishGame(3, win: false, Local);
        RunFrames(Second / 2);

        Assert.True(Match.IsPaused);
        Assert.DoesNotContain(Sounds.Effects.PlayingSounds, sound => sound.IsPaused);
    }

    [Fact]
    public void The_sound_of_running_over_land_of_others_stops_in_the_settings_and_after_the_match()
    {
        Local.SetInvincible(true);
        Local.Position = Bot.PlayerZone!.Offset.WithZ(0);
        RunFrames(8);
        var sound = Assert.Single(Sounds.Effects.PlayingSounds, sound =>
            sound.Name == "PlayerEating"
        );

        EventBus.FireSettingsClick();
        RunFrames(2);
        Assert.True(sound.IsPaused);

        Ui!.CurrentPopup!.GoBack();
        RunFrames(2);
        Assert.False(sound.IsPaused);

        Match.FinishGame(3, win: false, Local);
        Assert.False(sound.IsPlaying);
    }

    /// <summary>
    /// Leaves home to the right, turns up, and returns in a straight line, so that the trail encloses new land.
    /// </summary>
    void RunLoop(float secondsPerSide)
    {
        Local.SetInvincible(true);
        Steer(Vector2.UnitX, 1 + secondsPerSide);
        Steer(Vector2.UnitY, secondsPerSide);
        RunUntil(() =>
        {
            Input.FeedStick(Vector2.Normalize(Local.PlayerZone!.Offset - Local.Position.XY()));
            return Local.IsPlayerInZone;
        });
    }

    void Steer(Vector2 direction, float seconds)
    {
        Input.FeedStick(direction);
        RunFrames(1 + (int)(seconds * Second));
    }
}
