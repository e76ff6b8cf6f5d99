using Tolva2.Core;

namespace Tolva2.Characters;

/// <summary>A character with its level and cards.</summary>
[StandIn("the characters")]
public sealed class CharacterModel;
