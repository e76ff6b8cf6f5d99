namespace Tolva2.Ui;

/// <summary>Plays one of several animations at a time, which is chosen by the name of the animation's object.</summary>
[UnusedInGame(Reason = "animations are made with Tweens instead")]
public sealed class TweenAnimatorController : Component
{
    public TweenAnimation? DefaultAnimation { get; set; }

    public List<TweenAnimation> Animations { get; } = [];

    public string CurrentAnimationName { get; private set; } = "";

    /// <summary>Stops the current animation and plays the one with this name.</summary>
    /// <param name="forcePlay">Whether to restart the animation if it is already playing.</param>
    public void Play(string animationName, bool forcePlay = false)
    {
        if (!forcePlay && CurrentAnimationName == animationName)
            return;
        // Stopping an animation resets its targets, so stop all before the chosen one sets them.
        foreach (var animation in Animations)
            animation.Stop();
        CurrentAnimationName = animationName;
        Animations.Find(animation => animation.Name == animationName)?.Play();
    }

    public TweenAnimation AddAnimation(string name)
    {
        var animation = new SceneObject(name, Object).Add(new TweenAnimation());
        Animations.Add(animation);
        return animation;
    }

    /// <summary>Adds an animation that shows the frames on this object's sprite in a loop of one second.</summary>
    public TweenAnimation AddNewSpriteSheetAnimation(string name, params List<FrameData> frames)
    {
        var animation = AddAnimation(name);
        animation.Loop = LoopType.Loop;
        animation.Tweens.Add(
            new TweenSpriteSwap
            {
                Target = Get<Sprite>()!,
                Duration = 1,
                Frames = frames,
            }
        );
        return animation;
    }

    protected override void OnEnabled()
    {
        if (DefaultAnimation is not { } animation)
            return;
        CurrentAnimationName = animation.Name;
        animation.Play();
    }
}

/// <summary>Plays the <see cref="TweenAnimation"/> of the same object each time the object is activated.</summary>
[UnusedInGame(Reason = "animations are made with Tweens instead")]
public sealed class RestartAnimationOnEnabled : Component
{
    protected override void OnEnabled() => Get<TweenAnimation>()!.Play();
}
