/*
 * Connects the game's client interface to a server object in the same process. Each interface
 * method wraps its server method in a lambda and hands it to SimulateCall, which records the call,
 * asks the server for its outcome, and then waits, throws or runs the lambda. LogIn stores the
 * session that the other calls present.
 */
using System.Runtime.CompilerServices;
using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>Client of the <see cref="FakeGameServer"/>, whose calls can be slow or fail as on a real network.</summary>
sealed class FakeGameServerClient(FakeGameServer server) : IGameServerClient
{
    public GameServerSession? Session { get; private set; }

    /// <summary>
    /// Session is assigned only after the call returns. If the response is lost, the server may
    /// already have created the account while Session keeps its previous value.
    /// </summary>
    public async Task LogIn(LoginIdentity identity, bool createAccount) =>
        Session = await SimulateCall(() => server.LogIn(identity, createAccount));

    public Task Link(LoginIdentity identity) => SimulateCall(() => server.Link(Session, identity));

    public Task<IReadOnlyList<StorageObject>> ReadStorageObjects(
        IReadOnlyCollection<string> keys
    ) => SimulateCall(() => server.Read(Session, keys));

    public Task<IReadOnlyList<StorageObjectAck>> WriteStorageObjects(
        IReadOnlyCollection<StorableObject> objects
    ) => SimulateCall(() => server.Write(Session, objects));

    public Task<bool> MergeAccount(GameServerSession otherAccountSession) =>
        SimulateCall(() => server.MergeAccount(Session, otherAccountSession));

    public Task DeleteAccount() => SimulateCall(() => server.DeleteAccount(Session));

    /// <summary>
    /// Passes callName on explicitly; otherwise the inner overload would record "SimulateCall"
    /// instead of the interface method.
    /// </summary>
    Task SimulateCall(Action serverAction, [CallerMemberName] string callName = "") =>
        SimulateCall(
            () =>
            {
                serverAction();
                return true;
            },
            callName
        );

    async Task<T> SimulateCall<T>(Func<T> serverAction, [CallerMemberName] string callName = "")
    {
        // Recorded before the outcome is known, so that failed calls are listed too.
        server.CallNames.Add(callName);
        var outcome = server.GetCallOutcome();
        if (outcome == CallOutcome.TimesOut)
        {
            await Wait.Seconds(server.TimeoutSeconds, TimeSource.Unscaled);
            throw new TimeoutException("The server does not answer");
        }
        // Half the delay passes before the server acts and half after. With a delay of 2 seconds,
        // the server's state changes after 1 second and the caller learns of it after 2.
        if (server.ResponseDelaySeconds > 0)
            await Wait.Seconds(server.ResponseDelaySeconds / 2, TimeSource.Unscaled);
        if (outcome == CallOutcome.Unreachable)
            throw new HttpRequestException("The server cannot be reached");
        if (outcome == CallOutcome.ServerError)
            throw FakeGameServer.MakeException(GrpcStatusCode.Internal, "Something went wrong.");
        // An exception from the server leaves here at once, without the second half of the delay.
        var result = serverAction();
        if (server.ResponseDelaySeconds > 0)
            await Wait.Seconds(server.ResponseDelaySeconds / 2, TimeSource.Unscaled);
        return outcome == CallOutcome.ResponseLost
            ? throw new HttpRequestException("The connection was lost")
            : result;
    }
}
