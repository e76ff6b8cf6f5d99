using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Tests.Presentation;

public sealed class NameTagTests : RunningMatchTest
{
    /// <summary>x and y are the position of the bot relative to the player, in world units.</summary>
    [Theory]
    [InlineData(8, 0)]
    [InlineData(0, -1.5f)] // where its name covers the player
    [InlineData(11, 0)] // at the edge of the screen
    public void The_names_of_the_player_and_of_a_bot_always_float_above_their_characters(
        float x,
        float y
    )
    {
        KeepBotAt(x, y);

        foreach (var character in (Player[])[Local, Bot])
        {
            var name = character.UIContainer!.Get<NameLabel>()!;
            Assert.True(name.IsActiveAndEnabled);
            Assert.Equal(1, name.Tint.A);
            Assert.InRange(name.Position.Y - character.Position.Y, 1, 4);
        }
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
