using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.Tests.Presentation;

public sealed class NameTagTests : RunningMatchTest
{
    /// <summary>x and y are the position of the bot relative to the player, in world units.</summary>
    [Theory]
    [InlineData("far away", 8, 0, 1)]
    [InlineData("beside the player", 3, 0, 1)]
    [InlineData("over the player's face", 0, -1.5f, 0)]
    [InlineData("below the progress bar", 2, 15, 0)]
    [InlineData("cut off by the edge of the screen", 11, 0, 0)]
    public void The_name_of_a_bot_is_hidden_where_it_would_cover_something_important(
        string caseName,
        float x,
        float y,
        float alpha
    )
    {
        KeepBotAt(x, y);

        var name = Bot.UIContainer!.Get<NameLabel>()!;
        Assert.Equal((caseName, alpha), (caseName, MathF.Round(name.Tint.A, 2)));
    }

    [Fact]
    public void The_name_of_the_player_moves_below_their_character_until_a_second_after_a_bot_has_left()
    {
        var name = Local.UIContainer!.Get<PlayerHudView>()!;

        KeepBotAt(0, 1.5f);
        Assert.True(name.NameArea.Max.Y < Local.Position.Y);

        KeepBotAt(0, 8);
        Assert.True(name.NameArea.Max.Y < Local.Position.Y);

        KeepBotAt(0, 8);
        KeepBotAt(0, 8);
        Assert.True(name.NameArea.Min.Y > Local.Position.Y);
    }

    [Fact]
    public void The_name_of_the_player_avoids_a_colour_pump_and_is_behind_a_bot_but_a_hint_is_in_front()
    {
        var name = Local.UIContainer!.Get<PlayerHudView>()!;
        Local.SetMovementEnabled(false, "test");
        ServiceController
            .Get<SpawnManager>()
            .Spawn(
                new("test", GameplayColorPumpItem.Template) { CountPerLevel = 1 },
                Local.Position.XY() + new Vector2(0, 4)
            );

        KeepBotAt(8, 0);
        Assert.True(name.NameArea.Max.Y < Local.Position.Y);

        KeepBotAt(0, -2);
        Assert.Equal(1, name.Get<NameLabel>()!.Tint.A);
        Assert.True(name.Get<NameLabel>()!.RenderQueue < ArenaRenderQueues.Body);

        var hint = new SceneObject("Hint", name.Object).Add(new NameLabel { Text = "Now!" });
        name.Get<NameLabel>()!.Replacement = hint;
        KeepBotAt(0, -2);
        Assert.True(hint.RenderQueue > ArenaRenderQueues.Body);
    }

    [Theory]
    [InlineData(null, 1)]
    [InlineData("Double-click!", 2.3f)]
    public void The_name_of_a_bot_moves_above_the_text_over_the_player_if_they_would_overlap(
        string? hint,
        float x
    )
    {
        var playerTag = Local.UIContainer!.Get<PlayerHudView>()!;
        if (hint is not null)
            playerTag.Get<NameLabel>()!.Replacement = new SceneObject("Hint", playerTag.Object).Add(
                new NameLabel { Text = hint }
            );

        KeepBotAt(x, 0);

        var botTag = Bot.UIContainer!.Get<PlayerHudView>()!;
        Assert.True(botTag.NameArea.Min.Y > playerTag.NameArea.Max.Y);
        Assert.True(botTag.Get<NameLabel>()!.Tint.A > 0);
    }

    [Fact]
    public void Only_the_bot_nearer_to_the_player_keeps_its_name_if_two_names_would_overlap()
    {
        var players = ServiceController.Get<ZoneManager>().Players;
        RunUntil(() => players.Count(player => player is { IsAI: true, IsStarted: true }) > 1);
        var bots = players.Where(player => player.IsAI).Take(2).ToList();
        foreach (var player in players)
            player.SetInvincible(true);

        for (var i = 0; i < Second / 2; i++)
        {
            bots[0].Position = Local.Position + new Vector3(7, 0, 0);
            bots[1].Position = Local.Position + new Vector3(8, 0, 0);
            RunFrames();
        }

        Assert.Equal([1, 0], bots.Select(bot => bot.UIContainer!.Get<NameLabel>()!.Tint.A));
    }

    [Fact]
    public void Names_keep_their_size_on_the_screen_when_the_camera_zooms_out()
    {
        RunFrames(Second);
        var before = GetNameScaleOnScreen();

        ServiceController.Get<CameraZoom>().EnhanceVision(factor: 1.5f, duration: 0.1f);
        RunFrames(Second);

        Assert.Equal(before, GetNameScaleOnScreen(), 0.01f);

        float GetNameScaleOnScreen() =>
            Local.UIContainer!.Object.WorldScale.X
            * ServiceController.Get<MainCameraController>().Camera.CanvasUnitsPerWorldUnit();
    }

    /// <summary>Runs half a second, in which the bot stays at an offset from the player, in world units.</summary>
    void KeepBotAt(float x, float y)
    {
        Local.SetInvincible(true);
        Bot.SetInvincible(true);
        for (var i = 0; i < Second / 2; i++)
        {
            Bot.Position = Local.Position + new Vector3(x, y, 0);
            RunFrames();
        }
    }
}
