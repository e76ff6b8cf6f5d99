using Tolva2.Cloud;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Cloud;

/// <summary>Tests for the HTTP requests to a game server, with a server on this computer.</summary>
public sealed class GameServerClientTests : EngineTest
{
    static readonly LoginIdentity Device = new(LoginIdentityKind.Device, "0123456789-device");
    static readonly LoginIdentity Email = new(
        LoginIdentityKind.Email,
        "noor@example.com",
        "open sesame"
    );

    readonly FakeHttpGameServer _server = new();

    [Fact]
    public async Task Accounts_and_their_saved_progress_can_be_managed_on_a_game_server_over_HTTP()
    {
        var (client, other) = (NewClient(), NewClient());
        await AssertFailsWith(GrpcStatusCode.NotFound, client.LogIn(Device, createAccount: false));
        await client.LogIn(Device, createAccount: true);
        await client.Link(Email);
        await other.LogIn(Email, createAccount: false);
        Assert.Equal(client.Session!.UserId, other.Session!.UserId);
        Assert.InRange(client.Session.ExpireTime, 1, long.MaxValue);
        await AssertFailsWith(
            GrpcStatusCode.Unauthenticated,
            NewClient().LogIn(Email with { Password = "guessed wrong" }, createAccount: false)
        );

        var first = Assert.Single(await client.WriteStorageObjects([new("Coins", "100", null)]));
        await AssertFailsWith(
            GrpcStatusCode.InvalidArgument,
            other.WriteStorageObjects([new("Coins", "5", null)])
        );
        await other.WriteStorageObjects([new("Coins", "200", first.Version)]);
        var found = Assert.Single(await client.ReadStorageObjects(["Coins", "Gems"]));
        Assert.Equal(("Coins", "200"), (found.Key, found.Value));
        Assert.Equal(Clock.UtcNow, found.UpdateTime, TimeSpan.FromMinutes(1));

        await other.LogIn(Device with { Id = "another-device" }, createAccount: true);
        await AssertFailsWith(GrpcStatusCode.AlreadyExists, other.Link(Email));
        Assert.False(await client.MergeAccount(other.Session!));
        await client.DeleteAccount();
        await AssertFailsWith(GrpcStatusCode.NotFound, client.LogIn(Email, createAccount: false));
    }

    [Fact]
    public async Task A_login_throws_an_exception_if_the_game_server_is_silent_or_unreachable()
    {
        _server.IgnoresRequests = true;
        await Assert.ThrowsAsync<TimeoutException>(() => NewClient().LogIn(Device, false));

        _server.Dispose();
        await Assert.ThrowsAsync<HttpRequestException>(() => NewClient().LogIn(Device, false));
    }

    [Theory]
    [InlineData("https://saves.example:7350", true)]
    [InlineData("http://127.0.0.1:7350", true)]
    [InlineData("http://saves.example:7350", false)] // the password would be sent without encryption
    [InlineData("http://localhost.example", false)]
    [InlineData("saves.example", false)]
    [InlineData("", false)]
    public void A_game_server_without_encryption_is_accepted_only_if_it_runs_on_this_computer(
        string address,
        bool isAccepted
    )
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(
            file,
            $$"""{ "DataSavingConfig": { "Servers": [{ "Type": "Prod", "Address": "{{address}}" }] } }"""
        );

        var servers = new ConfigurationOverrides(file).Create<DataSavingConfig>().Servers;

        File.Delete(file);
        Assert.Equal(isAccepted ? [address] : [], servers.Select(server => server.Address));
        if (isAccepted)
            Assert.Equal("defaultkey", servers[0].ServerKey);
        else
            ExpectError("DataSavingConfig.Servers is invalid");
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    NakamaGameServerClient NewClient() =>
        new(new(NakamaEnvironmentType.Local, _server.Address), timeoutSeconds: 1);

    static async Task AssertFailsWith(GrpcStatusCode status, Task call) =>
        Assert.Equal(status, (await Assert.ThrowsAsync<GameServerException>(() => call)).Status);
}
