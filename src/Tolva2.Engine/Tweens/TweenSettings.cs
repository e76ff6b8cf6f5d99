namespace Tolva2.Engine;

/// <summary>What can be said about a tween when it is made; each answers the tween, so that they can be chained.</summary>
public static class TweenSettings
{
    extension<T>(T tween)
        where T : Tween
    {
        /// <summary>Repeats the change; <see cref="Tween.Endless"/> never ends by itself.</summary>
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

        /// <summary>Follows this time; game time where nothing is said.</summary>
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

        /// <summary>Names what is changed: tweens can be killed by it, and end with it.</summary>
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

        /// <summary>Called once when the tween ends, killed or complete; not when its target was destroyed.</summary>
        public T OnKill(Action action)
        {
            tween.Killed += action;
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
