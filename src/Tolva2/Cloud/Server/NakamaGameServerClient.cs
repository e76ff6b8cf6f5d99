using System.Globalization;
using Nakama;

namespace Tolva2.Cloud;

/// <summary>Connection to a game server on the internet. Tests use a server in memory instead.</summary>
sealed class NakamaGameServerClient : IGameServerClient
{
    const string Collection = "PlayerData";

    /// <summary>Name of the remote procedure that merges two accounts. Not all servers have it.</summary>
    const string MergeProcedure = "merge_accounts";

    /// <summary>Version for objects that are new. The server refuses to write them if they already exist.</summary>
    const string NoVersionYet = "*";

    const int OwnerOnly = 1;

    readonly Client _client;
    ISession? _session;

    public NakamaGameServerClient(GameServerAddress server, int timeoutSeconds)
    {
        // Sessions are not refreshed automatically, because that depends on the device's clock, which may be wrong.
        _client = new(
            new Uri(server.Address),
            server.ServerKey,
            HttpRequestAdapter.WithGzip(),
            autoRefreshSession: false
        )
        {
            Timeout = timeoutSeconds,
            // The game itself decides when to try again.
            GlobalRetryConfiguration = new(baseDelayMs: 0, maxRetries: 0),
        };
    }

    public GameServerSession? Session =>
        _session is null ? null : new(_session.UserId, _session.AuthToken, _session.ExpireTime);

    public async Task LogIn(LoginIdentity identity, bool createAccount) =>
        _session = await SendRequest(() =>
            identity.Kind switch
            {
                LoginIdentityKind.Email => _client.AuthenticateEmailAsync(
                    identity.Id,
                    identity.Password,
                    create: createAccount
                ),
                LoginIdentityKind.Google => _client.AuthenticateGoogleAsync(
                    identity.Id,
                    create: createAccount
                ),
                LoginIdentityKind.Apple => _client.AuthenticateAppleAsync(
                    identity.Id,
                    create: createAccount
                ),
                _ => _client.AuthenticateDeviceAsync(identity.Id, create: createAccount),
            }
        );

    public Task Link(LoginIdentity identity) =>
        SendRequest(() =>
            identity.Kind switch
            {
                LoginIdentityKind.Email => _client.LinkEmailAsync(
                    _session,
                    identity.Id,
                    identity.Password
                ),
                LoginIdentityKind.Google => _client.LinkGoogleAsync(_session, identity.Id),
                LoginIdentityKind.Apple => _client.LinkAppleAsync(_session, identity.Id),
                _ => _client.LinkDeviceAsync(_session, identity.Id),
            }
        );

    public async Task<IReadOnlyList<StorageObject>> ReadStorageObjects(
        IReadOnlyCollection<string> keys
    )
    {
        IApiReadStorageObjectId[] wanted =
        [
            .. keys.Select(key => new StorageObjectId
            {
                Collection = Collection,
                Key = key,
                UserId = _session!.UserId,
            }),
        ];
        var answer = await SendRequest(() => _client.ReadStorageObjectsAsync(_session, wanted));
        return
        [
            .. answer.Objects.Select(found => new StorageObject(
                found.Key,
                found.Value,
                found.Version,
                ParseTime(found.UpdateTime)
            )),
        ];
    }

    public async Task<IReadOnlyList<StorageObjectAck>> WriteStorageObjects(
        IReadOnlyCollection<StorableObject> objects
    )
    {
        IApiWriteStorageObject[] written =
        [
            .. objects.Select(one => new WriteStorageObject
            {
                Collection = Collection,
                Key = one.Key,
                Value = one.Value,
                Version = one.Version ?? NoVersionYet,
                PermissionRead = OwnerOnly,
                PermissionWrite = OwnerOnly,
            }),
        ];
        var answer = await SendRequest(() => _client.WriteStorageObjectsAsync(_session, written));
        return [.. answer.Acks.Select(ack => new StorageObjectAck(ack.Key, ack.Version))];
    }

    public async Task<bool> MergeAccount(GameServerSession otherAccountSession)
    {
        try
        {
            var request = Json.Serialize(
                new { fromAccountSessionToken = otherAccountSession.AuthToken }
            );
            await SendRequest(() => _client.RpcAsync(_session, MergeProcedure, request));
            return true;
        }
        catch (GameServerException e) when (e.Status == GrpcStatusCode.NotFound)
        {
            return false;
        }
    }

    public Task DeleteAccount() => SendRequest(() => _client.DeleteAccountAsync(_session));

    static DateTime ParseTime(string text) =>
        DateTime.TryParse(
            text,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
            out var time
        )
            ? time
            : DateTime.UnixEpoch;

    static Task SendRequest(Func<Task> request) =>
        SendRequest(async () =>
        {
            await request();
            return true;
        });

    static async Task<T> SendRequest<T>(Func<Task<T>> request)
    {
        try
        {
            return await request();
        }
        catch (Exception e) when (FindServerError(e) is { } refusal)
        {
            throw new GameServerException(
                (GrpcStatusCode)refusal.GrpcStatusCode,
                (int)refusal.StatusCode,
                refusal.Message
            );
        }
    }

    /// <summary>Returns the server's error response, or null if there was none. It can be inside another exception.</summary>
    static ApiResponseException? FindServerError(Exception error) =>
        error as ApiResponseException ?? error.InnerException as ApiResponseException;
}
