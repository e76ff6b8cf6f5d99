using Tolva2.Cloud;
using Tolva2.Tests.Core;
using TimeProvider = Tolva2.Boot.TimeProvider;

namespace Tolva2.Tests.Cloud;

public sealed class TimeTests : GameTest
{
    const string Later = """{"epoch_seconds": 1900000000}""";
    static readonly DateTimeOffset Header = DateTimeOffset.FromUnixTimeSeconds(1_800_000_000);
    static readonly ServerResponse Dead = ServerResponse.MakeFailed("nobody there");

    readonly Func<string, CancellationToken, Task<ServerResponse>> _send = WebRequest.Send;
    readonly List<string> _asked = [];

    public static TheoryData<string, DateTimeOffset?, long> Answers =>
        new()
        {
            { Later, null, 1_900_000_000 },
            { Later, Header, 1_900_000_000 },
            { "<html>", Header, 1_800_000_000 },
            { "{}", Header, 1_800_000_000 }, // 0 seconds would be the year 1970
            { """{"epoch_seconds": 99999999999999}""", Header, 1_800_000_000 },
            { "{}", null, 0 },
            { "", null, 0 },
        };

    [Theory]
    [MemberData(nameof(Answers))]
    public void A_server_sets_the_clock_if_it_says_something_sensible(
        string body,
        DateTimeOffset? date,
        long expected
    )
    {
        var clock = Sync(["a"], _ => new(body, date, null));

        Assert.Equal((expected != 0, expected == 0), (clock.IsSynced, clock.IsUnavailable));
        var seconds = expected != 0 ? expected : Clock.UtcNow.ToUnixSeconds();
        Assert.InRange(clock.UtcNow.ToUnixSeconds() - seconds, 0, 3);
    }

    [Theory]
    [InlineData(true, 1_800_000_000)] // an error has a date too
    [InlineData(false, 0)]
    public void With_accounts_the_calendar_follows_the_game_server(bool hasAccounts, long expected)
    {
        var config = FeatureManager.Configuration.DataSaving.Config;
        config.IsEnabled = hasAccounts;
        config.Servers.Add(new(NakamaEnvironmentType.Prod, "https://a.b/"));
        Serve(new DataSavingController());

        var clock = Sync([], _ => new("busy", Header, "503"));

        Assert.Equal(hasAccounts ? ["https://a.b/v2/server_time"] : [], _asked);
        Assert.Equal(hasAccounts, clock.IsSynced);
        if (hasAccounts)
            Assert.InRange(clock.UtcNow.ToUnixSeconds() - expected, 0, 3);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("a", false)]
    [InlineData("a b", true)]
    [InlineData("http://[ b", true)] // no address at all
    [InlineData("a c b", false)] // two attempts are enough
    public void The_next_server_is_asked_once(string servers, bool isSynced)
    {
        var addresses = servers.Split(' ', StringSplitOptions.RemoveEmptyEntries);

        var clock = Sync(addresses, address => address switch
            {
                "b" => new(Later, null, null),
                "a" or "c" => Dead,
                _ => throw new UriFormatException(),
            });

        Assert.Equal((isSynced, !isSynced), (clock.IsSynced, clock.IsUnavailable));
        Assert.Equal(addresses.Length == 0 ? 0 : 2, _asked.Count);
    }

    [Fact]
    public void Stamps_follow_the_device_until_a_server_says_better()
    {
        Answer(address => _asked.Count == 1 ? new("{}", null, null) : new(Later, null, null));
        new SceneObject("Clock").Add(new TrustedTime());
        TrustedTime.ServerEndpoint = "a";
        Run(60);
        Assert.InRange(TrustedTime.Timestamp - Clock.UtcNow.ToUnixSeconds(), -1, 1);

        Run(2, each: 3600);

        Assert.True(TrustedTime.Trusted);
        Assert.InRange(TrustedTime.Timestamp, 1_900_000_000, 1_900_010_000);
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("-18:30:00", -18.5)]
    [InlineData("9999999.00:00:00", 0)] // beyond the end of the calendar
    public void Testers_look_at_other_days(string offset, double hours)
    {
        Serve(new TimeProvider());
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

    NakamaTimeController Sync(string[] servers, Func<string, ServerResponse> answer)
    {
        Answer(answer);
        var clock = new NakamaTimeController { Providers = [.. servers] };
        clock.StartSync();
        Run(120);
        return clock;
    }

    void Answer(Func<string, ServerResponse> answer) =>
        WebRequest.Send = (address, _) =>
        {
            _asked.Add(address);
            return Task.FromResult(answer(address));
        };
}
