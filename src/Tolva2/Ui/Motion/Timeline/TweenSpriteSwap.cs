namespace Tolva2.Ui;

/// <param name="RelativeDuration">Its share of the sequence, beside those of the others.</param>
[UnusedInGame(Reason = "screens move by tweens of their own")]
public sealed record FrameData(Picture Picture, float RelativeDuration = 1);

/// <summary>Shows one picture after another.</summary>
[UnusedInGame(Reason = "screens move by tweens of their own")]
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
