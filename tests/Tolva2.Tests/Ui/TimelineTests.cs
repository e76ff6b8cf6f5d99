using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class TimelineTests : EngineTest
{
    const float Tick = 0.1f;

    readonly SceneObject _thing = new("Thing");

    [Theory]
    [InlineData(LoopType.None, 0.5f, 0.25f)]
    [InlineData(LoopType.None, 2.3f, 1)]
    [InlineData(LoopType.Loop, 2.3f, 0.15f)]
    [InlineData(LoopType.PingPong, 2.5f, 0.75f)]
    [InlineData(LoopType.PingPong, 4.3f, 0.15f)]
    public void Time_goes_on_after_the_end_as_the_loop_says(LoopType loop, float time, float scale)
    {
        var ends = 0;
        var animation = Animate(Grow(duration: 2));
        animation.Loop = loop;
        animation.OnPlayForwardFinished += () => ends++;
        animation.Play();
        Wait(time);

        Assert.Equal(scale, _thing.LocalScale.X, 2);
        Assert.Equal(time > 2 ? 1 : 0, ends);
        Assert.Equal(loop == LoopType.None && time > 2, animation.IsInEndState);
    }

    [Fact]
    public void Whoever_hears_of_the_end_may_play_it_back()
    {
        var animation = Animate(Grow(duration: 1));
        animation.Play(() => animation.PlayBackward());
        Wait(1.6f);
        Assert.InRange(_thing.LocalScale.X, 0.3f, 0.7f);

        Wait(1);
        Assert.True(animation.IsInStartState);
    }

    [Fact]
    public void A_tween_leaves_its_target_alone_before_its_time()
    {
        _thing.LocalScale = new(5);
        var animation = Animate(Grow(duration: 1, delay: 1));
        animation.Play();
        Wait(0.9f);
        Assert.Equal(5, _thing.LocalScale.X);

        Wait(2);
        Assert.Equal(1, _thing.LocalScale.X);

        animation.PlayBackward();
        Wait(1.2f);
        Assert.Equal(0, _thing.LocalScale.X);
    }

    [Fact]
    public void A_linked_tween_waits_for_the_other_and_none_waits_for_itself()
    {
        var (first, second) = (Grow(duration: 1, delay: 0.5f), Grow(duration: 1, delay: 0.25f));
        var animation = Animate(first, second);
        animation.SetTweenLink(first, second);
        animation.Play();
        Assert.Equal((1.75f, 2.75f), (second.TotalDelay, animation.Duration));

        animation.SetTweenLink(second, first);
        ExpectError("Tween at index 1 is already linked to tween at index 0.");

        // As damaged data has it.
        first.LinkedTweenGuid = second.TweenGuid;
        animation.Play();
        Assert.Equal(1.75f, first.TotalDelay);
        Assert.Equal(0.25f, second.TotalDelay);

        animation.Tweens.Remove(second);
        first.IsDirty = true;
        animation.Play();
        Assert.Equal(0.5f, first.TotalDelay);
    }

    [Theory]
    [InlineData(0.2f, 0)]
    [InlineData(0.3f, 1)]
    [InlineData(0.6f, 2)]
    [InlineData(1, 2)]
    public void Pictures_are_shown_for_their_share_of_the_time(float share, int shown)
    {
        Picture[] pictures =
        [
            .. Enumerable.Range(0, 3).Select(i => Picture.GetOrMake($"Frame {i}", 1, 1, _ => { })),
        ];
        var sprite = _thing.Add(new Sprite { Picture = pictures[0] });
        var swap = new TweenSpriteSwap
        {
            Target = sprite,
            Frames = [new(pictures[0]), new(pictures[1]), new(pictures[2], 2)],
        };
        swap.SetFactor(share);

        Assert.Equal(pictures[shown], sprite.Picture);
    }

    [Fact]
    public void One_animation_at_a_time_has_the_object()
    {
        var looks = _thing.Add(new TweenAnimatorController());
        var (small, large) = (looks.AddAnimation("Small"), looks.AddAnimation("Large"));
        small.Tweens.Add(Grow(duration: 1));
        large.Tweens.Add(Grow(duration: 1));
        looks.Play("Small");
        Wait(0.5f);
        looks.Play("Small");
        Assert.Equal(0.5f, small.CurrentTime, 2);

        looks.Play("Large");
        Assert.Equal((false, true), (small.Enabled, large.Enabled));
    }

    TweenAnimation Animate(params List<TweenBase> tweens) =>
        _thing.Add(new TweenAnimation { Tweens = tweens });

    TweenLocalScale Grow(float duration, float delay = 0) =>
        new()
        {
            Target = _thing,
            Delay = delay,
            Duration = duration,
            EndValue = new(1),
        };

    void Wait(float seconds) => RunFrames(Maths.Round(seconds / Tick), frameSeconds: Tick);
}
