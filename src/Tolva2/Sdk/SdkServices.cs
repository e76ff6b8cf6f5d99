namespace Tolva2.Sdk;

static class SdkServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.ProjectPreloader] = [typeof(LanguageManager)] },
    };
}
