using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class TweenAnimationTests : EngineTest
{
    const float SlowFrameSeconds = 0.1f;

    readonly SceneObject _animatedObject = new("Thing");

    [Theory]
    [InlineData(LoopType.None, 0.5f, 0.25f)]
    [InlineData(LoopType.None, 2.3f, 1)]
    [InlineData(LoopType.Loop, 2.3f, 0.15f)]
    [InlineData(LoopType.PingPong, 2.5f, 0.75f)]
    [InlineData(LoopType.PingPong, 4.3f, 0.15f)]
    public void An_animation_stops_or_restarts_or_reverses_at_its_end_depending_on_its_loop_type(
        LoopType loop,
        float seconds,
        float expectedScale
    )
    {
        var ends = 0;
        var animation = Animate(MakeScaleTween(duration: 2));
        animation.Loop = loop;
        animation.OnPlayForwardFinished += () => ends++;
        animation.Play();
        RunSeconds(seconds);

        Assert.Equal(expectedScale, _animatedObject.LocalScale.X, 2);
        Assert.Equal(seconds > 2 ? 1 : 0, ends);
        Assert.Equal(loop == LoopType.None && seconds > 2, animation.IsInEndState);
    }

    [Fact]
    public void An_animation_can_be_played_backward_from_the_callback_that_reports_its_end()
    {
        var animation = Animate(MakeScaleTween(duration: 1));
        animation.Play(() => animation.PlayBackward());
        RunSeconds(1.6f);
        Assert.InRange(_animatedObject.LocalScale.X, 0.3f, 0.7f);

        RunSeconds(1);
        Assert.True(animation.IsInStartState);
    }

    [Fact]
    public void A_delayed_tween_does_not_change_its_target_before_the_delay_is_over()
    {
        _animatedObject.LocalScale = new(5);
        var animation = Animate(MakeScaleTween(duration: 1, delay: 1));
        animation.Play();
        RunSeconds(0.9f);
        Assert.Equal(5, _animatedObject.LocalScale.X);

        RunSeconds(2);
        Assert.Equal(1, _animatedObject.LocalScale.X);

        animation.PlayBackward();
        RunSeconds(1.2f);
        Assert.Equal(0, _animatedObject.LocalScale.X);
    }

    [Fact]
    public void A_linked_tween_starts_when_the_other_one_ends_and_circular_links_are_ignored()
    {
        var (first, second) = (
            MakeScaleTween(duration: 1, delay: 0.5f),
            MakeScaleTween(duration: 1, delay: 0.25f)
        );
        var animation = Animate(first, second);
        animation.SetTweenLink(first, second);
        animation.Play();
        Assert.Equal((1.75f, 2.75f), (second.TotalDelay, animation.Duration));

        animation.SetTweenLink(second, first);
        ExpectError("Tween at index 1 is already linked to tween at index 0.");

        // Two tweens that wait for each other, as in damaged data.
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
    public void An_animated_sprite_shows_each_picture_in_proportion_to_its_duration(
        float timeFraction,
        int expectedPictureIndex
    )
    {
        Picture[] pictures =
        [
            .. Enumerable.Range(0, 3).Select(i => Picture.GetOrMake($"Frame {i}", 1, 1, _ => { })),
        ];
        var sprite = _animatedObject.Add(new Sprite { Picture = pictures[0] });
        var swap = new TweenSpriteSwap
        {
            Target = sprite,
            Frames = [new(pictures[0]), new(pictures[1]), new(pictures[2], 2)],
        };
        swap.SetFactor(timeFraction);

        Assert.Equal(pictures[expectedPictureIndex], sprite.Picture);
    }

    [Fact]
    public void Playing_an_animation_stops_the_previous_animation_of_the_same_object()
    {
        var looks = _animatedObject.Add(new TweenAnimatorController());
        var (small, large) = (looks.AddAnimation("Small"), looks.AddAnimation("Large"));
        small.Tweens.Add(MakeScaleTween(duration: 1));
        large.Tweens.Add(MakeScaleTween(duration: 1));
        looks.Play("Small");
        RunSeconds(0.5f);
        looks.Play("Small");
        Assert.Equal(0.5f, small.CurrentTime, 2);

        looks.Play("Large");
        Assert.Equal((false, true), (small.Enabled, large.Enabled));
    }

    TweenAnimation Animate(params List<TweenBase> tweens) =>
        _animatedObject.Add(new TweenAnimation { Tweens = tweens });

    TweenLocalScale MakeScaleTween(float duration, float delay = 0) =>
        new()
        {
            Target = _animatedObject,
            Delay = delay,
            Duration = duration,
            EndValue = new(1),
        };

    void RunSeconds(float seconds) =>
        RunFrames(Maths.Round(seconds / SlowFrameSeconds), frameSeconds: SlowFrameSeconds);
}
