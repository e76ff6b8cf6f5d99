using Tolva2.Match;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

public sealed class SteeringTests : RunningMatchTest
{
    public enum Hand
    {
        Keys,
        Pad,
        Pointer,
    }

    [Theory]
    [InlineData(Hand.Keys)]
    [InlineData(Hand.Pad)]
    [InlineData(Hand.Pointer)]
    public void A_turn_starts_in_the_same_frame_as_the_input_and_continues_after_the_input_ends(
        Hand hand
    )
    {
        Hold(hand, Vector2.Zero);
        RunFrames(5);
        Assert.Equal(Vector3.UnitX, Local.Object.Up, (a, b) => Vector3.Distance(a, b) < 0.001f);

        Hold(hand, Vector2.UnitY);
        RunFrames();
        Assert.InRange(Local.Object.Up.Y, 0.1f, 1);

        Hold(hand, Vector2.Zero);
        RunFrames(Second / 2);
        Assert.Equal(Vector3.UnitY, Local.Object.Up, (a, b) => Vector3.Distance(a, b) < 0.05f);
    }

    [Theory]
    [InlineData(Key.Down, Key.Left, Key.Right)]
    [InlineData(Key.Left, Key.Down, Key.Up)]
    [InlineData(Key.Right, Key.Down, Key.Up)]
    public void The_player_can_turn_back_without_dying_after_sliding_along_the_coast(
        Key ahead,
        Key less,
        Key more
    )
    {
        // Straight to the left of where newcomers begin the coast is too even.
        Local.Position += new Vector3(0, ahead == Key.Left ? 12 : 0, 0);
        Input.FeedKey(ahead, isDown: true);
        RunFrames(Second);
        var lane = Aside();
        for (var i = 0; i < 60 * Second && MathF.Abs(Aside() - lane) < 1.5f; i++)
        {
            ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);
            RunFrames();
        }
        Assert.NotEqual(lane, Aside(), tolerance: 1);

        Input.FeedKey(ahead, isDown: false);
        Input.FeedKey(Aside() > lane ? less : more, isDown: true);
        RunFrames(Second);

        Assert.False(Local.IsDead);

        float Aside() => ahead == Key.Down ? Local.Position.X : Local.Position.Y;
    }

    [Theory]
    [InlineData(180, Second)]
    [InlineData(160, Second / 5)]
    [InlineData(135, Second)]
    public void The_player_can_turn_around_without_dying_after_running_into_the_coast(
        float turn,
        int push
    )
    {
        Input.FeedStick(Vector2.UnitX);
        while (!Local.Trail.IsOwnerAtCoast)
        {
            ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);
            RunFrames();
        }
        RunFrames(push);

        Input.FeedStick(Vector2.UnitX.Rotated(turn));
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
        Steer(Vector2.UnitY, Second);
        Steer(Vector2.UnitX, Second / 4);
        Steer(new(-0.05f, -1), Second / 2);

        // The own trail bars the shorter turn, so it is the other one.
        Steer(Vector2.UnitY, frames);
        Assert.InRange(Local.Object.Up.X, 0.5f, 1);
        Steer(-Vector2.UnitX, Second);

        Assert.Equal(-1, Local.Object.Up.X, 0.01f);
    }

    void Steer(Vector2 way, int frames)
    {
        Input.FeedStick(way);
        for (var i = 0; i < frames; i++)
        {
            ServiceController.Get<ZoneManager>().KillBots(countAsKill: false);
            RunFrames();
        }
    }

    static void Hold(Hand hand, Vector2 way)
    {
        if (hand == Hand.Keys)
            Input.FeedKey(Key.W, isDown: way != Vector2.Zero);
        if (hand == Hand.Pad)
            Pad.FeedState(way);
        if (hand == Hand.Pointer)
            Input.FeedPointer(Camera.CanvasSize / 2 + way * 30, isDown: true);
    }
}
