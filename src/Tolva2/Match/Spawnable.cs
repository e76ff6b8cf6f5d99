namespace Tolva2.Match;

/// <summary>Something that lies in the arena until a character takes it.</summary>
public abstract class Spawnable : Component
{
    public event Action<Spawnable>? Collected;

    /// <summary>The kind that it was made for.</summary>
    public Spawnee? Kind { get; internal set; }

    protected void RaiseCollected() => Safely.Raise(Collected, this, nameof(Collected));
}

/// <summary>A kind of things that lie in the arena.</summary>
/// <param name="CountPerLevel">In a match; parts of one add up over matches.</param>
/// <param name="FirstTimeAppearance">Matches that must have been begun.</param>
/// <param name="RepositionIfInZone">Moves away when the player's land has swallowed it.</param>
public sealed record Spawnee(
    Template Template,
    float CountPerLevel,
    int FirstTimeAppearance,
    bool RepositionIfInZone
)
{
    float _count;

    /// <summary>How many of them the next match gets.</summary>
    internal int TakeCount()
    {
        _count += CountPerLevel;
        var whole = (int)MathF.Floor(_count);
        _count -= whole;
        return whole;
    }
}
