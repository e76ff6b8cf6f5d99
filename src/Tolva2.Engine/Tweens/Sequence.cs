namespace Tolva2.Engine;

/// <summary>Tweens, pauses and calls on one line of time. A destroyed target only silences its own tween.</summary>
public sealed class Sequence : Tween
{
    readonly List<Entry> _entries = [];
    float _lastStart;
    float _shownUntil;
    int _shownRound;

    /// <summary>Puts the tween at the end.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Puts the tween beside the one that was added last.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    public Sequence Insert(float at, Tween tween)
    {
        if (tween.Rounds == Endless)
            throw new ArgumentException(
                "An endless tween has no place in a sequence",
                nameof(tween)
            );
        tween.IsInSequence = true;
        Add(new(at, tween, null));
        Duration = Math.Max(Duration, at + tween.DelayAndTotal);
        return this;
    }

    public Sequence AppendInterval(float seconds)
    {
        _lastStart = Duration;
        Duration += seconds;
        return this;
    }

    public Sequence AppendCallback(Action action) => InsertCallback(Duration, action);

    public Sequence InsertCallback(float at, Action action)
    {
        Add(new(at, null, action));
        Duration = Math.Max(Duration, at);
        return this;
    }

    private protected override void Begin() => _shownUntil = -1;

    private protected override void ShowStart()
    {
        (_shownUntil, _shownRound) = (-1, 0);
        RewindEntries();
    }

    private protected override void Seek(float time)
    {
        var (round, share) = RoundAt(time);
        while (_shownRound < round)
        {
            Show(Duration);
            _shownRound++;
            _shownUntil = -1;
            if (!IsBackwards)
                RewindEntries();
        }
        Show(share * Duration);
    }

    bool IsBackwards => LoopKind == LoopKind.BackAndForth && _shownRound % 2 == 1;

    /// <summary>Moves the current round on to this time and makes every call that was passed.</summary>
    void Show(float until)
    {
        if (IsBackwards)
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
        _lastStart = entry.At;
        var place = _entries.FindIndex(other => other.At > entry.At);
        _entries.Insert(place < 0 ? _entries.Count : place, entry);
    }

    readonly record struct Entry(float At, Tween? Tween, Action? Action)
    {
        public void Show(float from, float to, bool backwards)
        {
            if (Action is not null && (backwards ? At >= from && At < to : At > from && At <= to))
                Safely.Run(Action, "A call in a sequence");
            if (Tween is null || Tween.TargetIsGone)
                return;
            if (backwards && At < to && from - At < Tween.DelayAndTotal)
            {
                Tween.Rewind();
                Tween.GoTo(Math.Max(0, from - At));
            }
            else if (!backwards && At <= to && !Tween.IsOver)
                Tween.GoTo(to - At);
        }
    }
}
