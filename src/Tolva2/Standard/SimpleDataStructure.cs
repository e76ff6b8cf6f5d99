namespace Tolva2.Standard;

public enum SimpleEnum : byte
{
    First = 0,
    Second = 1,
    Third = 2,
}

/// <summary>Data that travels is a record. What its names say needs no comment.</summary>
public sealed record SimpleDataStructure(SimpleEnum Type, int Value, string Name);
