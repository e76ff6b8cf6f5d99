using Tolva2.Cloud;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Cloud;

/// <summary>The line to a real server, over the network of this machine.</summary>
public sealed class GameServerClientTests : EngineTest
{
    static readonly Identity Device = new(IdentityKind.Device, "0123456789-device");
    static readonly Identity Email = new(IdentityKind.Email, "noor@example.com", "open sesame");

    readonly GameServerOverHttp _server = new();

    [Fact]
    public async Task It_keeps_to_what_the_game_expects_of_a_server()
    {
        var (client, other) = (NewClient(), NewClient());
        await Refused(GrpcStatusCode.NotFound, client.LogIn(Device, createAccount: false));
        await client.LogIn(Device, createAccount: true);
        await client.Link(Email);
        await other.LogIn(Email, createAccount: false);
        Assert.Equal(client.Session!.UserId, other.Session!.UserId);
        Assert.InRange(client.Session.ExpireTime, 1, long.MaxValue);
        await Refused(
            GrpcStatusCode.Unauthenticated,
            NewClient().LogIn(Email with { Password = "guessed wrong" }, createAccount: false)
        );

        var first = Assert.Single(await client.Write([new("Coins", "100", null)]));
        await Refused(GrpcStatusCode.InvalidArgument, other.Write([new("Coins", "5", null)]));
        await other.Write([new("Coins", "200", first.Version)]);
        var found = Assert.Single(await client.Read(["Coins", "Gems"]));
        Assert.Equal(("Coins", "200"), (found.Key, found.Value));
        Assert.Equal(Clock.UtcNow, found.UpdateTime, TimeSpan.FromMinutes(1));

        await other.LogIn(Device with { Id = "another-device" }, createAccount: true);
        await Refused(GrpcStatusCode.AlreadyExists, other.Link(Email));
        Assert.False(await client.MergeAccount(other.Session!));
        await client.DeleteAccount();
        await Refused(GrpcStatusCode.NotFound, client.LogIn(Email, createAccount: false));
    }

    [Fact]
    public async Task It_does_not_wait_for_ever()
    {
        _server.IsSilent = true;
        await Assert.ThrowsAsync<TimeoutException>(() => NewClient().LogIn(Device, false));

        _server.Dispose();
        await Assert.ThrowsAsync<HttpRequestException>(() => NewClient().LogIn(Device, false));
    }

    [Theory]
    [InlineData("https://saves.example:7350", true)]
    [InlineData("http://127.0.0.1:7350", true)]
    [InlineData("http://saves.example:7350", false)] // whoever listens could open the account
    [InlineData("http://localhost.example", false)]
    [InlineData("saves.example", false)]
    [InlineData("", false)]
    public void Passwords_leave_this_machine_only_in_cipher(string address, bool isTaken)
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(
            file,
            $$"""{ "DataSavingConfig": { "Servers": [{ "Type": "Prod", "Address": "{{address}}" }] } }"""
        );

        var servers = new ConfigurationOverrides(file).Create<DataSavingConfig>().Servers;

        File.Delete(file);
        Assert.Equal(isTaken ? [address] : [], servers.Select(server => server.Address));
        if (isTaken)
            Assert.Equal("defaultkey", servers[0].ServerKey);
        else
            ExpectError("Servers cannot be");
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    NakamaGameServerClient NewClient() =>
        new(new(NakamaEnvironmentType.Local, _server.Address), timeoutSeconds: 1);

    static async Task Refused(GrpcStatusCode status, Task call) =>
        Assert.Equal(status, (await Assert.ThrowsAsync<GameServerException>(() => call)).Status);
}
