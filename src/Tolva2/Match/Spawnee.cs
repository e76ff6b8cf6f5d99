namespace Tolva2.Match;

/// <summary>A kind of things that lie in the arena.</summary>
/// <param name="templates">One of them is drawn for each thing.</param>
public sealed class Spawnee(string id, params IReadOnlyList<Template> templates)
{
    float _count;

    public string Id => id;

    /// <summary>In a match; parts of one add up over matches.</summary>
    public required float CountPerLevel { get; init; }

    /// <summary>Matches that must have been begun.</summary>
    public int FirstTimeAppearance { get; init; }

    /// <summary>Whether the next match may have any; always, unless somebody says otherwise.</summary>
    public Func<bool> IsUnlocked { get; init; } = static () => true;

    /// <summary>Another one comes for each that is taken.</summary>
    public bool Respawnable { get; init; }

    /// <summary>Moves away when the player's land has swallowed it.</summary>
    public bool RepositionIfInZone { get; init; }

    /// <summary>What nobody took lies at the same place in the next match.</summary>
    public bool KeepLastGameSpawnPosition { get; init; }

    /// <summary>Marks the place of each on the small map; without it one has to be found.</summary>
    public Picture? MinimapIcon { get; init; }

    /// <summary>Only this one is drawn, where it answers any.</summary>
    public Func<Template?> GetTemplateOverride { get; init; } = static () => null;

    /// <summary>By this name the statistics hear how many of them a match brought.</summary>
    public string? AnalyticsKey { get; init; }

    /// <summary>In this match.</summary>
    internal int Collected { get; set; }

    /// <summary>Where the last match left one.</summary>
    internal Vector2? PositionFromLastMatch { get; set; }

    internal Template PickTemplate() => GetTemplateOverride() ?? Dice.Game.Pick(templates);

    /// <summary>How many of them the next match gets.</summary>
    internal int TakeCount()
    {
        _count += CountPerLevel;
        var whole = (int)MathF.Floor(_count);
        _count -= whole;
        return whole;
    }
}
