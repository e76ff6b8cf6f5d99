namespace Tolva2.Ui;

/// <summary>One picture in a <see cref="TweenSpriteSwap"/>.</summary>
/// <param name="RelativeDuration">How long the picture is shown, relative to the other frames.</param>
[UnusedInGame(Reason = "animations are made with Tweens instead")]
public sealed record FrameData(Picture Picture, float RelativeDuration = 1);

/// <summary>Tween that shows a sequence of pictures on a sprite.</summary>
[UnusedInGame(Reason = "animations are made with Tweens instead")]
public sealed class TweenSpriteSwap : FloatTween<Sprite>
{
    public TweenSpriteSwap() => EndValue = 1;

    public List<FrameData> Frames { get; init; } = [];

    protected override float Property
    {
        set
        {
            if (Frames.Count == 0)
                return;
            var left = Frames.Sum(frame => frame.RelativeDuration) * Math.Clamp(value, 0, 1);
            var shown = Frames.Find(frame => (left -= frame.RelativeDuration) < 0) ?? Frames[^1];
            Target.Picture = shown.Picture;
        }
    }
}
