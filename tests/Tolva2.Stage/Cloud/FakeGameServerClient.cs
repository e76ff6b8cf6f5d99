using System.Runtime.CompilerServices;
using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>A device's line to the server in memory, good or bad.</summary>
sealed class FakeGameServerClient(FakeGameServer server) : IGameServerClient
{
    public GameServerSession? Session { get; private set; }

    public async Task LogIn(Identity identity, bool createAccount) =>
        Session = await Call(() => server.LogIn(identity, createAccount));

    public Task Link(Identity identity) => Call(() => server.Link(Session, identity));

    public Task<IReadOnlyList<StorageObject>> Read(IReadOnlyCollection<string> keys) =>
        Call(() => server.Read(Session, keys));

    public Task<IReadOnlyList<StorageObjectAck>> Write(
        IReadOnlyCollection<StorableObject> objects
    ) => Call(() => server.Write(Session, objects));

    public Task<bool> MergeAccount(GameServerSession from) =>
        Call(() => server.MergeAccount(Session, from));

    public Task DeleteAccount() => Call(() => server.DeleteAccount(Session));

    Task Call(Action work, [CallerMemberName] string name = "") =>
        Call(
            () =>
            {
                work();
                return true;
            },
            name
        );

    async Task<T> Call<T>(Func<T> work, [CallerMemberName] string name = "")
    {
        server.Calls.Add(name);
        var line = server.GetCallOutcome();
        if (line == CallOutcome.TimesOut)
        {
            await Wait.Seconds(server.TimeoutSeconds, TimeSource.Unscaled);
            throw new TimeoutException("The server does not answer");
        }
        if (server.ResponseSeconds > 0)
            await Wait.Seconds(server.ResponseSeconds / 2, TimeSource.Unscaled);
        if (line == CallOutcome.Unreachable)
            throw new HttpRequestException("Nobody there");
        if (line == CallOutcome.ServerError)
            throw FakeGameServer.MakeException(GrpcStatusCode.Internal, "Something went wrong.");
        var answer = work();
        if (server.ResponseSeconds > 0)
            await Wait.Seconds(server.ResponseSeconds / 2, TimeSource.Unscaled);
        return line == CallOutcome.ResponseLost
            ? throw new HttpRequestException("The line broke")
            : answer;
    }
}
