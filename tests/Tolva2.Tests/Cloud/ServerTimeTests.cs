using Tolva2.Cloud;
using Tolva2.Tests.Core;
using TimeProvider = Tolva2.Boot.TimeProvider;

namespace Tolva2.Tests.Cloud;

public sealed class ServerTimeTests : GameTest
{
    const string LaterTimeJson = """{"epoch_seconds": 1900000000}""";
    static readonly DateTimeOffset HeaderDate = DateTimeOffset.FromUnixTimeSeconds(1_800_000_000);
    static readonly ServerResponse NoResponse = ServerResponse.MakeFailed("nobody there");

    readonly Func<string, CancellationToken, Task<ServerResponse>> _send = WebRequest.Send;
    readonly List<string> _requestedAddresses = [];

    public static TheoryData<string, DateTimeOffset?, long> TimeServerResponses =>
        new()
        {
            { LaterTimeJson, null, 1_900_000_000 },
            { LaterTimeJson, HeaderDate, 1_900_000_000 },
            { "<html>", HeaderDate, 1_800_000_000 },
            { "{}", HeaderDate, 1_800_000_000 }, // a missing time must not be read as 0 seconds, which is 1970
            { """{"epoch_seconds": 99999999999999}""", HeaderDate, 1_800_000_000 },
            { "{}", null, 0 },
            { "", null, 0 },
        };

    [Theory]
    [MemberData(nameof(TimeServerResponses))]
    public void The_clock_is_set_by_the_response_of_a_time_server_or_else_by_its_date_header(
        string body,
        DateTimeOffset? date,
        long expected
    )
    {
        var clock = SyncClock(["a"], _ => new(body, date, null));

        Assert.Equal((expected != 0, expected == 0), (clock.IsSynced, clock.IsUnavailable));
        var seconds = expected != 0 ? expected : Clock.UtcNow.ToUnixSeconds();
        Assert.InRange(clock.UtcNow.ToUnixSeconds() - seconds, 0, 3);
    }

    [Theory]
    [InlineData(true, 1_800_000_000)] // the response is an error, but its header has a date
    [InlineData(false, 0)]
    public void The_game_takes_its_time_from_the_game_server_if_accounts_are_enabled(
        bool hasAccounts,
        long expected
    )
    {
        var config = FeatureManager.Configuration.DataSaving.Config;
        config.IsEnabled = hasAccounts;
        config.Servers.Add(new(NakamaEnvironmentType.Prod, "https://a.b/"));

        var clock = SyncClock([], _ => new("busy", HeaderDate, "503"));

        Assert.Equal(hasAccounts ? ["https://a.b/v2/server_time"] : [], _requestedAddresses);
        Assert.Equal(hasAccounts, clock.IsSynced);
        if (hasAccounts)
            Assert.InRange(clock.UtcNow.ToUnixSeconds() - expected, 0, 3);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("a", false)]
    [InlineData("a b", true)]
    [InlineData("http://[ b", true)] // an invalid address counts as a failed request
    [InlineData("a c b", false)] // the third server would respond, but is never asked
    public void The_game_asks_a_second_time_server_if_the_first_one_fails_but_never_a_third(
        string servers,
        bool isSynced
    )
    {
        var addresses = servers.Split(' ', StringSplitOptions.RemoveEmptyEntries);

        var clock = SyncClock(addresses, address => address switch
            {
                "b" => new(LaterTimeJson, null, null),
                "a" or "c" => NoResponse,
                _ => throw new UriFormatException(),
            });

        Assert.Equal((isSynced, !isSynced), (clock.IsSynced, clock.IsUnavailable));
        Assert.Equal(addresses.Length == 0 ? 0 : 2, _requestedAddresses.Count);
    }

    [Fact]
    public void Timestamps_follow_the_clock_of_the_computer_until_a_time_server_sends_a_valid_time()
    {
        FakeServerResponses(address =>
            _requestedAddresses.Count == 1 ? new("{}", null, null) : new(LaterTimeJson, null, null)
        );
        new SceneObject("Clock").Add(new TrustedTime());
        TrustedTime.ServerEndpoint = "a";
        RunFrames(60);
        Assert.InRange(TrustedTime.Timestamp - Clock.UtcNow.ToUnixSeconds(), -1, 1);

        RunFrames(2, frameSeconds: 3600);

        Assert.True(TrustedTime.Trusted);
        Assert.InRange(TrustedTime.Timestamp, 1_900_000_000, 1_900_010_000);
    }

    [Fact]
    public void Timestamps_are_right_again_as_soon_as_the_computer_wakes_up()
    {
        var (serverTime, sleep) = (HeaderDate, TimeSpan.FromHours(3));
        FakeServerResponses(_ => new("{}", serverTime, null));
        new SceneObject("Clock").Add(new TrustedTime());
        TrustedTime.ServerEndpoint = "a";
        RunFrames(60);

        serverTime += sleep;
        Clock.SetUtc(Clock.UtcNow + sleep);
        RunFrames(2);

        Assert.InRange(TrustedTime.Timestamp - serverTime.ToUnixTimeSeconds(), 0, 2);
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("-18:30:00", -18.5)]
    [InlineData("9999999.00:00:00", 0)] // too long for a date
    public void Testers_can_shift_the_time_of_the_game_by_a_saved_offset(
        string offset,
        double hours
    )
    {
        StartServices(new TimeProvider());
        var clock = new CachedService<ITimeController>();
        var usual = clock.Get();
        TolvaStorage.SetString("DebugDateOffset", offset);

        DebugTimeController.IsEnabled = true;
        var moved = clock.Get();

        Assert.Equal(hours, (moved.UtcNow - usual.UtcNow).TotalHours, 3);
        Assert.Same(moved, ServiceController.Get<ITimeController>());
    }

    public override void Dispose()
    {
        WebRequest.Send = _send;
        base.Dispose();
    }

    NakamaTimeController SyncClock(string[] servers, Func<string, ServerResponse> getResponse)
    {
        FakeServerResponses(getResponse);
        StartServices(new DataSavingController());
        var clock = new NakamaTimeController { Providers = [.. servers] };
        clock.StartSync();
        RunFrames(120);
        return clock;
    }

    void FakeServerResponses(Func<string, ServerResponse> getResponse) =>
        WebRequest.Send = (address, _) =>
        {
            _requestedAddresses.Add(address);
            return Task.FromResult(getResponse(address));
        };
}
