namespace Tolva2.Profiles;

static class ProfileServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.ProjectMain] = [typeof(ProfileController)] },
    };
}
