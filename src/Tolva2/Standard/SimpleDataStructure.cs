namespace Tolva2.Standard;

public enum SimpleEnum : byte
{
    First = 0,
    Second = 1,
    Third = 2,
}

/// <summary>Example of a class that only holds data: a record. If its names are clear, it needs no comments.</summary>
public sealed record SimpleDataStructure(SimpleEnum Type, int Value, string Name);
