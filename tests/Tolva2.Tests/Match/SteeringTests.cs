using Tolva2.Match;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

public sealed class SteeringTests : RunningMatchTest
{
    public enum SteeringDevice
    {
        Keys,
        Pad,
        Pointer,
    }

    [Theory]
    [InlineData(SteeringDevice.Keys)]
    [InlineData(SteeringDevice.Pad)]
    [InlineData(SteeringDevice.Pointer)]
    public void A_steered_character_turns_at_once_and_completes_the_turn_even_if_the_input_ends(
        SteeringDevice device
    )
    {
        SetSteeringInput(device, Vector2.Zero);
        RunFrames(5);
        Assert.Equal(Vector3.UnitX, Local.Object.Up, (a, b) => Vector3.Distance(a, b) < 0.001f);

        SetSteeringInput(device, Vector2.UnitY);
        RunFrames();
        Assert.InRange(Local.Object.Up.Y, 0.1f, 1);

        SetSteeringInput(device, Vector2.Zero);
        RunFrames(Second / 2);
        Assert.Equal(Vector3.UnitY, Local.Object.Up, (a, b) => Vector3.Distance(a, b) < 0.05f);
    }

    [Theory]
    [InlineData(Key.Down, Key.Left, Key.Right)]
    [InlineData(Key.Left, Key.Down, Key.Up)]
    [InlineData(Key.Right, Key.Down, Key.Up)]
    public void The_player_can_turn_back_without_dying_after_sliding_along_the_coast(
        Key keyToCoast,
        Key keyToLowerCoordinate,
        Key keyToHigherCoordinate
    )
    {
        // Directly to the left of the start, the coast is too straight to slide along.
        Local.Position += new Vector3(0, keyToCoast == Key.Left ? 12 : 0, 0);
        Input.FeedKey(keyToCoast, isDown: true);
        RunFrames(Second);
        var lane = GetPositionAlongCoast();
        for (var i = 0; i < 60 * Second && MathF.Abs(GetPositionAlongCoast() - lane) < 1.5f; i++)
        {
            ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);
            RunFrames();
        }
        Assert.NotEqual(lane, GetPositionAlongCoast(), tolerance: 1);

        Input.FeedKey(keyToCoast, isDown: false);
        Input.FeedKey(
            GetPositionAlongCoast() > lane ? keyToLowerCoordinate : keyToHigherCoordinate,
            isDown: true
        );
        RunFrames(Second);

        Assert.False(Local.IsDead);

        float GetPositionAlongCoast() =>
            keyToCoast == Key.Down ? Local.Position.X : Local.Position.Y;
    }

    [Theory]
    [InlineData(180, Second)]
    [InlineData(160, Second / 5)]
    [InlineData(135, Second)]
    public void The_player_can_turn_around_without_dying_after_running_into_the_coast(
        float turnDegrees,
        int framesAtCoast
    )
    {
        Input.FeedStick(Vector2.UnitX);
        while (!Local.Trail.IsOwnerAtCoast)
        {
            ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);
            RunFrames();
        }
        RunFrames(framesAtCoast);

        Input.FeedStick(Vector2.UnitX.Rotated(turnDegrees));
        RunFrames(Second);

        Assert.False(Local.IsDead);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void The_player_can_change_direction_in_the_middle_of_a_U_turn(int frames)
    {
        Local.SetInvincible(true);
        SteerForFrames(Vector2.UnitY, Second);
        SteerForFrames(Vector2.UnitX, Second / 4);
        SteerForFrames(new(-0.05f, -1), Second / 2);

        // The shorter turn would cross the player's own trail, so the character takes the longer one.
        SteerForFrames(Vector2.UnitY, frames);
        Assert.InRange(Local.Object.Up.X, 0.5f, 1);
        SteerForFrames(-Vector2.UnitX, Second);

        Assert.Equal(-1, Local.Object.Up.X, 0.01f);
    }

    void SteerForFrames(Vector2 direction, int frames)
    {
        Input.FeedStick(direction);
        for (var i = 0; i < frames; i++)
        {
            ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);
            RunFrames();
        }
    }

    static void SetSteeringInput(SteeringDevice device, Vector2 direction)
    {
        if (device == SteeringDevice.Keys)
            Input.FeedKey(Key.W, isDown: direction != Vector2.Zero);
        if (device == SteeringDevice.Pad)
            Pad.FeedState(direction);
        if (device == SteeringDevice.Pointer)
            Input.FeedPointer(Camera.CanvasSize / 2 + direction * 30, isDown: true);
    }
}
