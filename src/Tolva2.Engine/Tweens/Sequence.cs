namespace Tolva2.Engine;

/// <summary>
/// A timeline of tweens, pauses and callbacks. If the target of a tween is destroyed, the rest of the sequence continues.
/// </summary>
public sealed class Sequence : Tween
{
    readonly List<Entry> _entries = [];
    float _lastStart;
    float _shownUntil;
    int _shownLoop;

    /// <summary>Adds a tween that starts when everything added before has ended.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Adds a tween that starts at the same time as the tween, pause or callback added last.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    public Sequence Insert(float startTime, Tween tween)
    {
        if (tween.LoopCount == Endless)
            throw new ArgumentException(
                "An endless tween has no place in a sequence",
                nameof(tween)
            );
        tween.IsInSequence = true;
        Add(new(startTime, tween, null));
        Duration = Math.Max(Duration, startTime + tween.DurationWithLoopsAndDelay);
        return this;
    }

    public Sequence AppendInterval(float seconds)
    {
        _lastStart = Duration;
        Duration += seconds;
        return this;
    }

    public Sequence AppendCallback(Action action) => InsertCallback(Duration, action);

    public Sequence InsertCallback(float time, Action action)
    {
        Add(new(time, null, action));
        Duration = Math.Max(Duration, time);
        return this;
    }

    private protected override void OnBegin() => _shownUntil = -1;

    private protected override void ApplyStartState()
    {
        (_shownUntil, _shownLoop) = (-1, 0);
        RewindEntries();
    }

    private protected override void ApplyStateAt(float time)
    {
        var (loop, fraction) = GetLoopAt(time);
        while (_shownLoop < loop)
        {
            AdvanceLoopTo(Duration);
            _shownLoop++;
            _shownUntil = -1;
            if (!IsPlayingBackwards)
                RewindEntries();
        }
        AdvanceLoopTo(fraction * Duration);
    }

    bool IsPlayingBackwards => LoopKind == LoopKind.BackAndForth && _shownLoop % 2 == 1;

    /// <summary>Advances the current loop to this time, and runs all callbacks on the way.</summary>
    void AdvanceLoopTo(float until)
    {
        if (IsPlayingBackwards)
            for (var i = _entries.Count - 1; i >= 0; i--)
                _entries[i]
                    .Show(Duration - until, Duration - Math.Max(0, _shownUntil), backwards: true);
        else
            for (var i = 0; i < _entries.Count; i++)
                _entries[i].Show(_shownUntil, until, backwards: false);
        _shownUntil = until;
    }

    void RewindEntries()
    {
        for (var i = _entries.Count - 1; i >= 0; i--)
            _entries[i].Tween?.Rewind();
    }

    void Add(Entry entry)
    {
        _lastStart = entry.StartTime;
        var place = _entries.FindIndex(other => other.StartTime > entry.StartTime);
        _entries.Insert(place < 0 ? _entries.Count : place, entry);
    }

    readonly record struct Entry(float StartTime, Tween? Tween, Action? Action)
    {
        public void Show(float from, float to, bool backwards)
        {
            if (
                Action is not null
                && (
                    backwards
                        ? StartTime >= from && StartTime < to
                        : StartTime > from && StartTime <= to
                )
            )
                Safely.Run(Action, "A callback in a sequence of tweens");
            if (Tween is null || Tween.IsTargetDestroyed)
                return;
            if (backwards && StartTime < to && from - StartTime < Tween.DurationWithLoopsAndDelay)
            {
                Tween.Rewind();
                Tween.GoTo(Math.Max(0, from - StartTime));
            }
            else if (!backwards && StartTime <= to && !Tween.IsOver)
                Tween.GoTo(to - StartTime);
        }
    }
}
