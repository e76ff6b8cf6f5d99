namespace Tolva2.Engine;

/// <summary>Turns terms into words of the player's language. The game says how.</summary>
public static class Texts
{
    /// <summary>Another language is spoken now.</summary>
    public static event Action? Changed;

    /// <summary>Finds the words for a term; a term that it does not know is shown as it is.</summary>
    public static Func<string, string?> Find { get; set; } = _ => null;

    public static string Get(string term) => Find(term) ?? term;

    public static void RaiseChanged() => Safely.Raise(Changed, nameof(Changed));
}
