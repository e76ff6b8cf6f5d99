namespace Tolva2.Tests.Engine;

public class TweenTests : EngineTest
{
    float _value;

    ValueTween<float> To(float endValue, float seconds) =>
        Tweens.To(() => _value, v => _value = v, endValue, seconds);

    [Fact]
    public void A_delayed_tween_starts_from_the_value_at_the_end_of_its_delay()
    {
        To(10, 0.5f).Delay(0.5f).Ease(Ease.InOutElastic);
        RunFrames(20);
        _value = 4;
        RunFrames(10);
        Assert.Equal(4, _value, 0.5f);
        RunFrames(40);
        Assert.Equal(10, _value);
    }

    [Fact]
    public void A_tween_of_zero_seconds_ends_at_the_next_update_and_not_immediately()
    {
        To(10, 0);
        Assert.Equal(0, _value);
        RunFrames();
        Assert.Equal(10, _value);
    }

    [Theory]
    [InlineData(2, LoopKind.Restart, 10)]
    [InlineData(2, LoopKind.BackAndForth, 0)]
    [InlineData(3, LoopKind.BackAndForth, 10)]
    [InlineData(3, LoopKind.Incremental, 30)]
    public void Repeated_tweens_restart_or_reverse_or_add_up_according_to_their_loop_kind(
        int loopCount,
        LoopKind kind,
        float expected
    )
    {
        To(10, 0.1f).Loops(loopCount, kind);
        RunFrames(60);
        Assert.Equal(expected, _value);
    }

    [Fact]
    public void A_killed_tween_stops_without_calling_OnComplete_unless_it_jumps_to_its_end()
    {
        var calls = new List<string>();
        var target = new SceneObject();
        var stays = MakeTween("stays");
        stays.Kill();
        Assert.Equal((true, false, 0), (stays.IsOver, stays.IsComplete, _value));

        MakeTween("jumps").Kill(complete: true);
        Assert.Equal((10, "jumps"), (_value, string.Join(", ", calls)));
        calls.Clear();

        var inner = MakeTween("inner");
        Tweens.Sequence().Append(inner);
        var outer = MakeTween("outer").WithId("mark");
        Tweens.Kill(target);
        Assert.Equal((true, false), (outer.IsOver, inner.IsOver));

        var silent = MakeTween("silent");
        var paused = MakeTween("paused").Pause();
        target.Destroy();
        RunFrames(60);
        Assert.Empty(calls);
        Assert.True(silent.IsOver && paused.IsOver);

        ValueTween<float> MakeTween(string name) =>
            To(10, 0.5f).WithTarget(target).OnComplete(() => calls.Add(name));
    }

    [Fact]
    public void A_tween_sequence_runs_every_callback_once_and_in_order_even_in_one_long_frame()
    {
        var calls = new List<string>();
        var gone = new SceneObject();
        var sequence = Tweens
            .Sequence()
            .AppendCallback(() => calls.Add("first"))
            .Append(To(10, 0.02f).OnComplete(() => calls.Add("moved")))
            .AppendInterval(0.02f)
            .Append(gone.MoveTo(Vector3.One, 0.01f).OnComplete(() => calls.Add("never")))
            .AppendCallback(() => calls.Add("last"))
            .InsertCallback(0.01f, () => calls.Add("early"))
            .OnComplete(() => calls.Add("over"));
        gone.Destroy();

        RunFrames(1, 0.1f);
        Assert.Equal(["first", "moved", "early", "last", "over"], calls);
        Assert.True(sequence.IsOver);
    }

    [Fact]
    public void Each_repeat_of_a_tween_sequence_starts_from_the_same_value()
    {
        var seen = new List<float>();
        Tweens
            .Sequence()
            .AppendCallback(() => seen.Add(_value))
            .Append(To(10, 0.05f))
            .AppendInterval(0.05f)
            .AppendCallback(() => seen.Add(_value))
            .Loops(2);
        RunFrames(60);
        Assert.Equal([0, 10, 0, 10], seen);
    }

    [Fact]
    public void Punch_and_shake_animations_end_at_the_original_size_and_position()
    {
        var thing = new SceneObject { LocalScale = new(2) };
        thing.PunchScale(0.5f, 0.3f, swingsPerSecond: 0, elasticity: 0);
        thing.Shake(Vector3.One, 0.3f);
        RunFrames(5);
        Assert.NotEqual(new(2), thing.LocalScale);
        RunFrames(30);
        Assert.Equal((new Vector3(2), Vector3.Zero), (thing.LocalScale, thing.LocalPosition));
    }

    [Fact]
    public void A_punch_animation_started_during_another_one_restores_the_original_size()
    {
        var thing = new SceneObject();
        thing.PunchScale(0.4f, 0.3f);
        RunFrames(3);

        thing.PunchScale(0.4f, 0.3f);
        RunFrames(60);

        Assert.Equal(Vector3.One, thing.LocalScale);
    }

    [Fact]
    public void Every_easing_function_runs_from_0_to_1()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(ease == Ease.INTERNAL_Zero ? 1 : 0, Easing.Evaluate(ease, 0, 2), 1e-4f);
            Assert.Equal(1, Easing.Evaluate(ease, 2, 2), 1e-4f);
            Assert.Equal(Easing.Evaluate(ease, 0.7f, 1), Easing.Evaluate(ease, 1.4f, 2), 1e-4f);
            if ($"{ease}".StartsWith("Out"))
                Assert.True(Easing.Evaluate(ease, 0.05f, 1) > 0, $"{ease} sets off backwards");
        }
    }
}
