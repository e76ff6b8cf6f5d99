namespace Tolva2.CharacterUi;

static class CharacterUiServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneUI] = [typeof(CharacterUiController)] },
    };
}
