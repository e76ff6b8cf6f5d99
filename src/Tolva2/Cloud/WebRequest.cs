namespace Tolva2.Cloud;

/// <summary>Response of a web server. If the request failed, <paramref name="Error"/> tells why. Otherwise it is null.</summary>
public sealed record ServerResponse(string Body, DateTimeOffset? Date, string? Error)
{
    public static ServerResponse MakeFailed(string error) => new("", null, error);
}

/// <summary>Requests texts from web servers. If that fails, it returns a response with an error instead of throwing.</summary>
public static class WebRequest
{
    static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Sends a request to an address. Tests replace this function with their own responses.</summary>
    internal static Func<string, CancellationToken, Task<ServerResponse>> Send { get; set; } =
        SendOverHttp;

    public static async Task<ServerResponse> Get(
        string address,
        float timeoutSeconds = 30,
        CancellationToken cancellation = default
    )
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        limit.CancelAfter(TimeSpan.FromSeconds(timeoutSeconds));
        try
        {
            return await Send(address, limit.Token);
        }
        catch (Exception e)
        {
            return ServerResponse.MakeFailed(e.Message);
        }
    }

    static async Task<ServerResponse> SendOverHttp(string address, CancellationToken cancellation)
    {
        using var response = await Client.GetAsync(address, cancellation);
        var body = await response.Content.ReadAsStringAsync(cancellation);
        var error = response.IsSuccessStatusCode
            ? null
            : $"{(int)response.StatusCode} {response.ReasonPhrase}";
        return new(body, response.Headers.Date, error);
    }
}
