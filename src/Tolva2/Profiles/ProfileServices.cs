namespace Tolva2.Profiles;

static class ProfileServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.ProjectMain] = [typeof(ProfileController)] },
    };
}
