namespace Tolva2.Engine;

/// <summary>Settings of a tween. Each method returns the tween, so that calls can be chained.</summary>
public static class TweenSettings
{
    extension<T>(T tween)
        where T : Tween
    {
        /// <summary>Sets how often the tween runs. It repeats forever with <see cref="Tween.Endless"/>.</summary>
        public T Loops(int loopCount, LoopKind kind = LoopKind.Restart)
        {
            tween.LoopCount = loopCount == 0 ? 1 : loopCount;
            tween.LoopKind = kind;
            return tween;
        }

        public T Delay(float seconds)
        {
            tween.DelaySeconds = seconds;
            return tween;
        }

        /// <summary>Sets whether the tween stops while the game is paused, which is the default, or continues.</summary>
        public T On(TimeSource timeSource)
        {
            tween.TimeSource = timeSource;
            return tween;
        }

        public T WithId(object id)
        {
            tween.Id = id;
            return tween;
        }

        /// <summary>Sets the animated object. The tween ends when it is destroyed, or with <see cref="Tweens.Kill"/>.</summary>
        public T WithTarget(object? target)
        {
            tween.Target = target;
            return tween;
        }

        public T OnUpdate(Action action)
        {
            tween.Updated += action;
            return tween;
        }

        public T OnComplete(Action action)
        {
            tween.Completed += action;
            return tween;
        }

        public T Pause()
        {
            tween.IsPaused = true;
            return tween;
        }

        public T Play()
        {
            tween.IsPaused = false;
            return tween;
        }
    }
}
