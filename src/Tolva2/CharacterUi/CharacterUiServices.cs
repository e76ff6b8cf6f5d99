namespace Tolva2.CharacterUi;

static class CharacterUiServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.SceneUI] = [typeof(CharacterUiController)] },
    };
}
