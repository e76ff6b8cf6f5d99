namespace Tolva2.Friends;

static class FriendServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(FakeInviteController)] },
    };
}
