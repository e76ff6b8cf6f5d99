namespace Tolva2.Standard;

/// <summary>A folder lists its own services; Boot puts all lists together.</summary>
static class StandardServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.SceneMain] = [typeof(SimpleManagerService)] },
    };
}
