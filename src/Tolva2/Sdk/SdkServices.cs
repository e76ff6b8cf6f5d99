namespace Tolva2.Sdk;

static class SdkServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.ProjectPreloader] = [typeof(LanguageManager)] },
    };
}
