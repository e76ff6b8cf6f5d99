using System.Net;
using System.Text;
using Newtonsoft.Json.Linq;
using Tolva2.Cloud;
using Tolva2.Stage;

namespace Tolva2.Tests.Cloud;

/// <summary>Game server on this computer that responds over HTTP like a real one. Its accounts exist only in memory.</summary>
sealed class FakeHttpGameServer : IDisposable
{
    readonly FakeGameServer _server = new() { SupportsAccountMerging = false };
    readonly HttpListener _listener;
    readonly Dictionary<string, IGameServerClient> _sessions = [];

    public FakeHttpGameServer()
    {
        // Other programs may use some ports, so this takes the first free one.
        var port = 17_350;
        while (!TryListen(port, out _listener))
            port++;
        Address = $"http://127.0.0.1:{port}";
        Task.Run(HandleRequests);
    }

    public string Address { get; }

    /// <summary>Whether the server receives requests but never responds.</summary>
    public bool IgnoresRequests { get; set; }

    public void Dispose() => _listener.Close();

    /// <summary>Creates a new listener for each port, because a listener that failed to start cannot be used again.</summary>
    static bool TryListen(int port, out HttpListener listener)
    {
        listener = new();
        listener.Prefixes.Add($"http://127.0.0.1:{port}/");
        try
        {
            listener.Start();
            return true;
        }
        catch (HttpListenerException)
        {
            return false;
        }
    }

    async Task HandleRequests()
    {
        try
        {
            while (true)
                SendResponse(await _listener.GetContextAsync());
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { }
    }

    void SendResponse(HttpListenerContext context)
    {
        var body = new StreamReader(context.Request.InputStream).ReadToEnd();
        if (IgnoresRequests)
            return;
        string answer;
        try
        {
            answer = ExecuteRequest(context.Request, body).GetAwaiter().GetResult();
        }
        catch (GameServerException e)
        {
            context.Response.StatusCode = e.HttpStatus;
            answer = Json.Serialize(new { code = (int)e.Status, message = e.Message });
        }
        context.Response.ContentType = "application/json";
        context.Response.Close(Encoding.UTF8.GetBytes(answer), willBlock: true);
    }

    async Task<string> ExecuteRequest(HttpListenerRequest request, string body)
    {
        var path = request.Url!.AbsolutePath;
        if (path.StartsWith("/v2/account/authenticate/"))
        {
            var newcomer = _server.NewClient();
            await newcomer.LogIn(
                ParseIdentity(path, body),
                request.QueryString["create"] == "true"
            );
            return Json.Serialize(new { token = StartSession(newcomer), refresh_token = "" });
        }
        var token = request.Headers["Authorization"]?["Bearer ".Length..] ?? "";
        if (!_sessions.TryGetValue(token, out var client))
            throw new GameServerException(GrpcStatusCode.Unauthenticated, 401, "Who is it?");
        switch (request.HttpMethod, path)
        {
            case ("POST", "/v2/storage"):
                var keys = JObject.Parse(body)["object_ids"]!.Select(id => (string)id["key"]!);
                return Json.Serialize(
                    new
                    {
                        objects = (await client.ReadStorageObjects([.. keys])).Select(
                            MakeJsonObject
                        ),
                    }
                );
            case ("PUT", "/v2/storage"):
                var objects = JObject.Parse(body)["objects"]!.Select(ParseStorableObject);
                var acks = await client.WriteStorageObjects([.. objects]);
                return Json.Serialize(
                    new { acks = acks.Select(a => new { key = a.Key, version = a.Version }) }
                );
            case ("DELETE", "/v2/account"):
                await client.DeleteAccount();
                return "{}";
            case ("POST", _) when path.StartsWith("/v2/account/link/"):
                await client.Link(ParseIdentity(path, body));
                return "{}";
            default:
                throw new GameServerException(GrpcStatusCode.NotFound, 404, "No such function");
        }
    }

    /// <summary>
    /// Returns a new login token. Like a JSON Web Token, it holds the user and the expiry time in its middle part, where the
    /// client reads them.
    /// </summary>
    string StartSession(IGameServerClient client)
    {
        var session = client.Session!;
        var claims = Json.Serialize(
            new
            {
                uid = session.UserId,
                usn = session.UserId,
                exp = session.ExpireTime,
                tid = session.AuthToken,
            }
        );
        var token = $"e30.{Convert.ToBase64String(Encoding.UTF8.GetBytes(claims)).TrimEnd('=')}.x";
        _sessions[token] = client;
        return token;
    }

    static LoginIdentity ParseIdentity(string path, string body)
    {
        var fields = JObject.Parse(body);
        return path.EndsWith("email")
            ? new(LoginIdentityKind.Email, (string)fields["email"]!, (string)fields["password"]!)
            : new(LoginIdentityKind.Device, (string)fields["id"]!);
    }

    static StorableObject ParseStorableObject(JToken json) =>
        new(
            (string)json["key"]!,
            (string)json["value"]!,
            (string?)json["version"] is not "*" and var version ? version : null
        );

    static object MakeJsonObject(StorageObject storageObject) =>
        new
        {
            key = storageObject.Key,
            value = storageObject.Value,
            version = storageObject.Version,
            update_time = storageObject.UpdateTime.ToString("O"),
        };
}
