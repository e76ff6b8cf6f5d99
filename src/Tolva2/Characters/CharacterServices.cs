namespace Tolva2.Characters;

static class CharacterServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.ProjectMain] = [typeof(CharactersManager)] },
    };
}
