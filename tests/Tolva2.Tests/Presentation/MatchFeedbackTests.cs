using Tolva2.Audio;

namespace Tolva2.Tests.Presentation;

public class MatchFeedbackTests : RunningMatchTest
{
    readonly List<string> _heard = [];

    public MatchFeedbackTests() => Sounds.Started += _heard.Add;

    [Theory]
    [InlineData("kills a bot", "Kill")]
    [InlineData("is killed", "PlayerDie")]
    [InlineData("runs over foreign land", "PlayerEating")]
    [InlineData("comes home with a small loop", "ZoneCaptured_Small")]
    [InlineData("comes home with a large loop", "ZoneCaptured_Medium")]
    public void What_happens_to_the_player_is_heard(string what, string sound)
    {
        switch (what)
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
                RunLoop(seconds: 0.25f);
                break;
            case "comes home with a large loop":
                RunLoop(seconds: 1);
                break;
        }

        Assert.Contains(sound, _heard);
    }

    [Fact]
    public void What_sounds_as_a_match_ends_is_heard_to_its_end()
    {
        FeatureManager.Configuration.Gameplay.Config.PauseBotsAfterGame = true;
        Feedback.Play("GameOver");
        Match.FinishGame(3, win: false, Local);
        RunFrames(Second / 2);

        Assert.True(Match.IsPaused);
        Assert.DoesNotContain(Sounds.Effects.PlayingSounds, sound => sound.IsPaused);
    }

    [Fact]
    public void Nothing_goes_on_sounding_while_the_settings_hold_the_match_or_after_it()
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

    /// <summary>Out to the right, up, and straight home.</summary>
    void RunLoop(float seconds)
    {
        Local.SetInvincible(true);
        Steer(Vector2.UnitX, 1 + seconds);
        Steer(Vector2.UnitY, seconds);
        while (!Local.IsPlayerInZone)
            Steer(Vector2.Normalize(Local.PlayerZone!.Offset - Local.Position.XY()), 0);
    }

    void Steer(Vector2 stick, float seconds)
    {
        Input.FeedStick(stick);
        RunFrames(1 + (int)(seconds * Second));
    }
}
