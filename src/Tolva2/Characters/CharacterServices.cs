namespace Tolva2.Characters;

static class CharacterServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.ProjectMain] = [typeof(CharactersManager)] },
    };
}
