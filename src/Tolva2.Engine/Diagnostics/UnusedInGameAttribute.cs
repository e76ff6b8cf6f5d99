namespace Tolva2.Engine;

/// <summary>
/// The game never comes to these members; without names, it never comes to the type. A test keeps the marks true.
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
