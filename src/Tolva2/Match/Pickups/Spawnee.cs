namespace Tolva2.Match;

/// <summary>A kind of object that <see cref="SpawnManager"/> places in the arena, such as a key or a colour pump.</summary>
/// <param name="templates">Prefabs of the object. One of them is picked at random for each object.</param>
public sealed class Spawnee(string id, params IReadOnlyList<Template> templates)
{
    float _count;

    public string Id => id;

    /// <summary>Number of objects per match. Fractions add up: with 0.5, one appears in every second match.</summary>
    public required float CountPerLevel { get; init; }

    /// <summary>How many matches the player must have started before the object appears.</summary>
    public int FirstTimeAppearance { get; init; }

    /// <summary>Returns whether the object may appear in the match that is starting.</summary>
    public Func<bool> IsUnlocked { get; init; } = static () => true;

    /// <summary>Whether a new object appears elsewhere after one was taken.</summary>
    public bool Respawnable { get; init; }

    /// <summary>Whether the object moves elsewhere after the player's land has covered it.</summary>
    public bool RepositionIfInZone { get; init; }

    /// <summary>Whether an object that nobody took lies at the same position in the next match.</summary>
    public bool KeepLastGameSpawnPosition { get; init; }

    /// <summary>Icon that marks the object on the minimap, or null if players must find it themselves.</summary>
    public Picture? MinimapIcon { get; init; }

    /// <summary>Returns whether the current quest asks for such an object, or a power of the player's hero needs one.</summary>
    public Func<bool> IsWanted { get; init; } = static () => false;

    /// <summary>Returns the prefab to use instead of a random one, or null for a random one.</summary>
    public Func<Template?> GetTemplateOverride { get; init; } = static () => null;

    /// <summary>Name under which analytics report how many objects were taken in a match, or null.</summary>
    public string? AnalyticsKey { get; init; }

    /// <summary>How many of these objects were taken in this match.</summary>
    internal int Collected { get; set; }

    /// <summary>Where an object was left at the end of the last match, or null.</summary>
    internal Vector2? PositionFromLastMatch { get; set; }

    internal Template PickTemplate() => GetTemplateOverride() ?? Dice.Game.Pick(templates);

    /// <summary>Returns how many objects the next match gets. Fractions are kept for later matches.</summary>
    internal int TakeCount()
    {
        _count += CountPerLevel;
        var whole = (int)MathF.Floor(_count);
        _count -= whole;
        return whole;
    }
}
