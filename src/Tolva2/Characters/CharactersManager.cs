namespace Tolva2.Characters;

/// <summary>Knows all characters and which one is selected.</summary>
[StandIn("the characters")]
public sealed class CharactersManager : IService
{
    public bool IsEnabled => false;

    /// <summary>The player has seen what powers are.</summary>
    public bool CanShowPowers => false;

    public CharacterModel? GetSelectedCharacter() => null;

    /// <summary>The selected character, for those who ask whether or not there are any.</summary>
    public static CharacterModel? Selected =>
        ServiceController.TryGet<CharactersManager>() is { IsEnabled: true } characters
            ? characters.GetSelectedCharacter()
            : null;

    /// <summary>Who plays: the selected character, while the player wears its skin. Everything that happens in a match is told with it.</summary>
    public static CharacterModel? Played => null;
}
