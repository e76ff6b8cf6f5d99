namespace Tolva2.Friends;

static class FriendServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.SceneMain] = [typeof(FakeInviteController)] },
    };
}
