/*
 * Carries calls to a MemoryServer in the same process and imitates the network between them. The
 * public methods only choose the server method to run; the generic Call decides whether and when
 * it runs, from the server's Weather and AnswerSeconds. Session is set by LogIn and read by the
 * lambdas when they run, not when the call begins.
 */
using System.Runtime.CompilerServices;
using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>A device's line to the server in memory, good or bad.</summary>
sealed class MemoryClient(MemoryServer server) : IGameServerClient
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

    /// <summary>
    /// Adapts server methods without a result to the generic overload; the true is a dummy that
    /// callers do not see. The name is handed on so that Calls lists the public method.
    /// </summary>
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
        // Asked once per call, before any waiting, so a later change of Weather does not affect a
        // call under way.
        var line = server.Weather();
        if (line == Fate.Silent)
        {
            await Wait.Seconds(server.TimeoutSeconds, TimeSource.Unscaled);
            throw new TimeoutException("The server does not answer");
        }
        if (server.AnswerSeconds > 0)
            await Wait.Seconds(server.AnswerSeconds / 2, TimeSource.Unscaled);
        if (line == Fate.Dead)
            throw new HttpRequestException("Nobody there");
        if (line == Fate.Stumbles)
            throw MemoryServer.Refusal(GrpcStatusCode.Internal, "Something went wrong.");
        // Dead, Silent and Stumbles have thrown by now, so only Works and LosesAnswer change the
        // server.
        var answer = work();
        if (server.AnswerSeconds > 0)
            await Wait.Seconds(server.AnswerSeconds / 2, TimeSource.Unscaled);
        // The work is already done at this point, so a caller that repeats a lost Write with the
        // old version fails the server's version check.
        return line == Fate.LosesAnswer ? throw new HttpRequestException("The line broke") : answer;
    }
}
