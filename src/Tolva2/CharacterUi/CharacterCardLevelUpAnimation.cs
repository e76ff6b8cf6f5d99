using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Animation on the card of a hero for a new level. Several new levels follow each other, faster each time.</summary>
sealed class CharacterCardLevelUpAnimation(Image picture, Action<int> showLevel)
{
    const float UpgradeFastSpeed = 4;
    const float SpeedUpBase = 1.4f;

    /// <summary>Length of the animation for the first of several new levels.</summary>
    const float Seconds = 1;
    const float LevelChangeTime = 0.65f;
    const float BurstTime = 0.75f;

    readonly Queue<int> _queuedUpgrades = [];
    int _consecutiveUpgradeCount;

    public bool IsPlaying { get; private set; }

    public void Play(int newLevel)
    {
        _queuedUpgrades.Enqueue(newLevel);
        if (!IsPlaying)
            PlayNext();
    }

    /// <summary>Cancels all animations. Call this when the card is reused for another hero.</summary>
    public void Stop()
    {
        Tweens.Kill(picture);
        _queuedUpgrades.Clear();
        (IsPlaying, _consecutiveUpgradeCount) = (false, 0);
        picture.Object.LocalScale = Vector3.One;
        picture.Object.LocalDegreesAboutZ = 0;
    }

    void PlayNext()
    {
        if (!_queuedUpgrades.TryDequeue(out var level))
        {
            Stop();
            return;
        }
        IsPlaying = true;
        var speed = MathF.Pow(SpeedUpBase, _consecutiveUpgradeCount++);
        var pace = 1 / Math.Min(speed, UpgradeFastSpeed);
        showLevel(level - 1);
        Feedback.Play("CharUpgrade");
        Feedback.Vibrate(BurstTime * pace);
        Tweens
            .Sequence()
            .Append(picture.GrowTo(0.8f, BurstTime * pace, Ease.InCubic))
            .Join(picture.Swing(9, BurstTime * pace))
            .Append(picture.GrowTo(1, (Seconds - BurstTime) * pace, Ease.OutBack))
            .InsertCallback(LevelChangeTime * pace, () => showLevel(level))
            .InsertCallback(BurstTime * pace, PlayBurst)
            .On(TimeSource.Unscaled)
            .WithTarget(picture)
            .OnComplete(PlayNext);
    }

    void PlayBurst()
    {
        picture.ThrowConfetti();
        Feedback.Play(HapticGroups.Impact);
    }
}
