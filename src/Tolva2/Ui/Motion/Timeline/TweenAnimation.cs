namespace Tolva2.Ui;

[UnusedInGame(Reason = "animations are made with Tweens instead")]
public enum LoopType
{
    None = 0,
    Loop = 1,
    PingPong = 2,
}

/// <summary>
/// Plays several tweens on a common timeline, forwards or backwards, once or in a loop. It runs while the component is enabled.
/// For single animations that start in code, <see cref="Engine.Tweens"/> are simpler.
/// </summary>
[UnusedInGame(Reason = "animations are made with Tweens instead")]
public sealed class TweenAnimation : Component
{
    readonly List<TweenBase> _sorted = [];
    Action? _onComplete;
    int _direction = 1;

    public event Action? OnPlayForwardFinished;
    public event Action? OnPlayBackwardFinished;

    public List<TweenBase> Tweens { get; init; } = [];

    /// <summary>
    /// Length in seconds: until the last tween ends, or longer if <see cref="AllowCustomAnimationDuration"/> is true.
    /// </summary>
    public float Duration { get; set; }

    public bool AllowCustomAnimationDuration { get; init; }

    public float TimeSpeedMultiplier { get; set; } = 1;

    public bool PlayOnAwake { get; init; }

    public LoopType Loop { get; set; }

    public bool IgnoreTimeScale { get; init; }

    /// <summary>Whether only tweens with <see cref="TweenBase.IsSelected"/> are applied.</summary>
    public bool MuteNonSelectedTweens { get; set; }

    public float CurrentTime { get; private set; }

    /// <summary>Seconds that are left of the delay set by <see cref="SetDelay"/>.</summary>
    public float RemainingDelay { get; private set; }

    public bool IsInStartState => !Enabled && CurrentTime < 0.001f;

    public bool IsInEndState => !Enabled && CurrentTime > Duration * 0.999f;

    public TweenAnimation Play(Action onComplete)
    {
        _onComplete = onComplete;
        return Play();
    }

    /// <summary>Plays the animation from its start.</summary>
    /// <param name="animated">False to jump to the end at once.</param>
    /// <param name="muteNonSelected">True to apply only tweens with <see cref="TweenBase.IsSelected"/>.</param>
    public TweenAnimation Play(bool animated = true, bool muteNonSelected = false)
    {
        PrepareToPlay(direction: 1, muteNonSelected);
        if (animated)
            ResetTweensToStart();
        else
            UpdateTweensInOrder(Duration, Duration - CurrentTime, latestFirst: false);
        CurrentTime = animated ? 0 : Duration;
        Enabled = animated;
        return this;
    }

    public TweenAnimation PlayBackward(Action onComplete)
    {
        _onComplete = onComplete;
        return PlayBackward();
    }

    /// <summary>Plays the animation backwards from its end.</summary>
    /// <param name="animated">False to jump to the start at once.</param>
    /// <param name="muteNonSelected">True to apply only tweens with <see cref="TweenBase.IsSelected"/>.</param>
    public TweenAnimation PlayBackward(bool animated = true, bool muteNonSelected = false)
    {
        PrepareToPlay(direction: -1, muteNonSelected);
        if (animated)
        {
            Sort(latestFirst: false);
            foreach (var tween in _sorted)
                tween.SetFactor(1);
        }
        else
            ResetTweensToStart();
        CurrentTime = animated ? Duration : 0;
        Enabled = animated;
        return this;
    }

    public void SetFinalState() => Play(animated: false);

    public void SetInitialState() => PlayBackward(animated: false);

    public void Pause() => Enabled = false;

    public void Resume()
    {
        Enabled = true;
        EnsureDuration();
    }

    /// <summary>Stops the animation and resets all targets. <see cref="Resume"/> continues from the time of the stop.</summary>
    public void Stop()
    {
        Enabled = false;
        SetTime(0, -CurrentTime);
    }

    public TweenAnimation SetDelay(float delay)
    {
        RemainingDelay = delay;
        return this;
    }

    /// <summary>Applies all tweens at the given time, without changing <see cref="CurrentTime"/>.</summary>
    /// <param name="deltaTime">Difference from the previous time, which is negative if the animation runs backwards.</param>
    public void SetTime(float time, float deltaTime) => SetTime(Tweens, time, deltaTime);

    public void EnsureDuration() =>
        Duration = Tweens
            .Select(tween => tween.EndTime)
            .Append(AllowCustomAnimationDuration ? Duration : 0)
            .Max();

    public TweenBase? GetTweenById(string guid) =>
        guid == "" ? null : Tweens.Find(tween => tween.TweenGuid == guid);

    public TweenBase? GetTweenByIndex(int index) => Tweens.ElementAtOrDefault(index);

    public TweenBase? GetTweenByNameOverride(string name) =>
        Tweens.Find(tween => tween.NameOverride == name);

    /// <summary>Makes the dependant tween start after the main tween has ended. Logs an error if this forms a circle.</summary>
    public void SetTweenLink(TweenBase mainTween, TweenBase dependantTween)
    {
        if (mainTween == dependantTween || GetPrecedingTweens(mainTween).Contains(dependantTween))
            Log.Error(
                $"Circular tween link detected. Tween at index {Tweens.IndexOf(mainTween)} "
                    + $"is already linked to tween at index {Tweens.IndexOf(dependantTween)}."
            );
        else
            dependantTween.LinkedTweenGuid = mainTween.TweenGuid;
    }

    public bool HasDirtyTweens() => Tweens.Exists(tween => tween.IsDirty);

    public void RecalculateDelays()
    {
        if (!HasDirtyTweens())
            return;
        foreach (var tween in Tweens)
            tween.LinkedTweenDelay = GetPrecedingTweens(tween)
                .Sum(before => before.Delay + before.Duration);
        foreach (var tween in Tweens)
            tween.IsDirty = false;
    }

    protected override void OnCreated()
    {
        if (PlayOnAwake)
            Play();
        else
            Enabled = false;
    }

    protected override void OnUpdate()
    {
        var seconds =
            Clock.GetDelta(IgnoreTimeScale ? TimeSource.Unscaled : TimeSource.Game)
            * TimeSpeedMultiplier;
        if (RemainingDelay > 0)
        {
            RemainingDelay -= seconds;
            return;
        }
        var before = CurrentTime;
        CurrentTime += seconds * _direction;
        if (_direction < 0 && CurrentTime < 0)
            EndCycle(0, before, OnPlayBackwardFinished);
        else if (_direction > 0 && CurrentTime > Duration)
            EndCycle(Duration, before, OnPlayForwardFinished);
        else
            SetTime(CurrentTime, CurrentTime - before);
    }

    void EndCycle(float endTime, float previousTime, Action? onFinished)
    {
        SetTime(endTime, endTime - previousTime);
        // Finish before the callbacks run, because they may start the animation again.
        if (Loop == LoopType.None)
            (CurrentTime, Enabled) = (endTime, false);
        onFinished?.Invoke();
        var onComplete = _onComplete;
        _onComplete = null;
        onComplete?.Invoke();
        if (Loop == LoopType.None)
            return;
        var start = BeginNextCycle(endTime);
        if (CurrentTime > 2 * Duration && Duration > 0)
            CurrentTime %= 2 * Duration;
        SetTime(CurrentTime, CurrentTime - start);
    }

    /// <summary>Starts the next cycle with the time that is left from the last one. Returns where the cycle starts.</summary>
    float BeginNextCycle(float endTime)
    {
        switch (Loop)
        {
            case LoopType.PingPong:
                CurrentTime = 2 * endTime - CurrentTime;
                _direction = -_direction;
                return endTime;
            case LoopType.Loop when _direction > 0:
                UpdateTweensInOrder(0, -Duration, latestFirst: true);
                CurrentTime -= Duration;
                return 0;
            default:
                UpdateTweensInOrder(Duration, Duration, latestFirst: false);
                CurrentTime += Duration;
                return Duration;
        }
    }

    void PrepareToPlay(int direction, bool muteNonSelected)
    {
        RecalculateDelays();
        EnsureDuration();
        (_direction, MuteNonSelectedTweens) = (direction, muteNonSelected);
    }

    void ResetTweensToStart() => UpdateTweensInOrder(0, -CurrentTime, latestFirst: true);

    /// <summary>
    /// Applies the tweens in the order in which they end, or in reverse. If several change the same property, the last one
    /// applied wins.
    /// </summary>
    void UpdateTweensInOrder(float time, float deltaTime, bool latestFirst)
    {
        Sort(latestFirst);
        SetTime(_sorted, time, deltaTime);
    }

    void Sort(bool latestFirst)
    {
        _sorted.Clear();
        _sorted.AddRange(Tweens);
        _sorted.Sort(static (one, other) => one.EndTime.CompareTo(other.EndTime));
        if (latestFirst)
            _sorted.Reverse();
    }

    void SetTime(List<TweenBase> tweens, float time, float deltaTime)
    {
        foreach (var tween in tweens)
            if (!MuteNonSelectedTweens || tween.IsSelected)
                tween.UpdateTween(time, deltaTime);
    }

    /// <summary>Returns the tweens that must end before this one starts, the nearest first. Removes broken links.</summary>
    List<TweenBase> GetPrecedingTweens(TweenBase tween)
    {
        List<TweenBase> chain = [tween];
        while (chain[^1].LinkedTweenGuid != "")
            if (GetTweenById(chain[^1].LinkedTweenGuid) is { } linked && !chain.Contains(linked))
                chain.Add(linked);
            else
                chain[^1].LinkedTweenGuid = "";
        return chain[1..];
    }
}
