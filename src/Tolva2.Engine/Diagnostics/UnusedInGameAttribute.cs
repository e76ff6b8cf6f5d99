namespace Tolva2.Engine;

/// <summary>
/// Marks a type that the game never uses or, if event names are given, events to which it never subscribes. A test checks that
/// exactly these are marked.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum,
    Inherited = false
)]
public sealed class UnusedInGameAttribute(params string[] members) : Attribute
{
    public string[] Members => members;

    public required string Reason { get; set; }
}
