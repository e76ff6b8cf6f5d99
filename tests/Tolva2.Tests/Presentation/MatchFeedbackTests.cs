using System.Numerics;
using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Presentation;

public class MatchFeedbackTests : GameTest
{
    const int Second = 60;

    readonly List<string> _heard = [];
    readonly Player _player;
    readonly Player _bot;

    public MatchFeedbackTests()
    {
        ZandorHalvex.Start(Folder);
        GameScenes.Register();
        Scenes.LoadOnly(GameScenes.Preloader).Forget();
        while (Scenes.FindFirst<HomeScreenView>() is null)
            Run();
        ServiceController.Get<HomeController>()!.Play();
        var zones = ServiceController.Get<ZoneManager>()!;
        while (zones.MainPlayer is not { IsStarted: true } || zones.Players.Count < 2)
            Run();
        _player = zones.MainPlayer;
        _bot = zones.Players.Find(player => player.IsAI)!;
        Sounds.Started += _heard.Add;
    }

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
                _bot.Hit(_player);
                break;
            case "is killed":
                _player.Hit(_bot);
                break;
            case "runs over foreign land":
                _player.Position = _bot.PlayerZone!.Offset.WithZ(0);
                Run(Second / 2);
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

    /// <summary>Out to the right, up, and straight home.</summary>
    void RunLoop(float seconds)
    {
        _player.SetInvincible(true);
        Steer(Vector2.UnitX, 1 + seconds);
        Steer(Vector2.UnitY, seconds);
        while (!_player.IsPlayerInZone)
            Steer(Vector2.Normalize(_player.PlayerZone!.Offset - _player.Position.XY()), 0);
    }

    void Steer(Vector2 stick, float seconds)
    {
        Input.FeedStick(stick);
        Run(1 + (int)(seconds * Second));
    }
}
