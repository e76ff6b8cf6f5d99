using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Animation on the card of a hero for a new level. Several new levels follow each other, faster each time.</summary>
sealed class CharacterCardLevelUpAnimation
{
    const float UpgradeFastSpeed = 4;
    const float SpeedUpBase = 1.4f;

    /// <summary>Length of the animation for the first of several new levels.</summary>
    const float Seconds = 1;
    const float LevelChangeTime = 0.65f;
    const float StarBurstTime = 0.75f;

    readonly Image _picture;
    readonly Action<int> _showLevel;
    readonly ParticleEmitter _stars;
    readonly Queue<int> _queuedUpgrades = [];
    int _consecutiveUpgradeCount;

    public CharacterCardLevelUpAnimation(Image picture, Action<int> showLevel)
    {
        (_picture, _showLevel) = (picture, showLevel);
        _stars = picture
            .Add(new Element("Stars"))
            .Object.Add(
                new ParticleEmitter
                {
                    ParticleSettings = LevelUpParticles.MakeStars(
                        speed: (250, 800),
                        size: (22, 64)
                    ),
                    ParticlesPerBurst = 20,
                    PlaysWhenEnabled = false,
                    TimeSource = TimeSource.Unscaled,
                }
            );
    }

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
        Tweens.Kill(_picture);
        _queuedUpgrades.Clear();
        (IsPlaying, _consecutiveUpgradeCount) = (false, 0);
        (_picture.Object.LocalScale, _picture.Object.LocalDegreesAboutZ) = (Vector3.One, 0);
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
        _showLevel(level - 1);
        Feedback.Play("CharUpgrade");
        Feedback.Vibrate(StarBurstTime * pace);
        Tweens
            .Sequence()
            .Append(_picture.GrowTo(0.8f, StarBurstTime * pace, Ease.InCubic))
            .Join(_picture.Swing(9, StarBurstTime * pace))
            .Append(_picture.GrowTo(1, (Seconds - StarBurstTime) * pace, Ease.OutBack))
            .InsertCallback(LevelChangeTime * pace, () => _showLevel(level))
            .InsertCallback(StarBurstTime * pace, PlayStarBurst)
            .On(TimeSource.Unscaled)
            .WithTarget(_picture)
            .OnComplete(PlayNext);
    }

    void PlayStarBurst()
    {
        _stars.Play();
        Feedback.Play(HapticGroups.Impact);
    }
}
