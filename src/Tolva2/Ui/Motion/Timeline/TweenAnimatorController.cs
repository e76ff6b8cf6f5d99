namespace Tolva2.Ui;

/// <summary>Plays one of several animations, each of which has the name of its object.</summary>
[UnusedInGame(Reason = "screens move by tweens of their own")]
public sealed class TweenAnimatorController : Component
{
    public TweenAnimation? DefaultAnimation { get; set; }

    public List<TweenAnimation> Animations { get; } = [];

    public string CurrentAnimationName { get; private set; } = "";

    /// <param name="forcePlay">The one that is playing begins anew.</param>
    public void Play(string animationName, bool forcePlay = false)
    {
        if (!forcePlay && CurrentAnimationName == animationName)
            return;
        // All of them may change the same thing: the one that plays comes last.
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

    /// <summary>Shows these pictures over and over, a second for all.</summary>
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

/// <summary>Plays the animation beside it whenever its object is shown.</summary>
[UnusedInGame(Reason = "screens move by tweens of their own")]
public sealed class RestartAnimationOnEnabled : Component
{
    protected override void OnEnabled() => Get<TweenAnimation>()!.Play();
}
