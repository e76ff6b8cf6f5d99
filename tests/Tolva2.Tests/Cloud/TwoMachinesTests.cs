using Tolva2.BattleRoyale;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Stage;
using Tolva2.Tests.Engine;
using Tolva2.World;

namespace Tolva2.Tests.Cloud;

/// <summary>Tests for accounts whose progress was changed on two computers without a connection.</summary>
[Trait(Program.Length, Program.Long)]
public sealed class TwoMachinesTests : EngineTest
{
    const string Email = "noor@example.com";
    const string Password = "the password";

    readonly string _folder = Directory.CreateTempSubdirectory("tolva-two").FullName;
    readonly Func<string, CancellationToken, Task<ServerResponse>> _send = WebRequest.Send;
    readonly FakeGameServer _server = new();
    readonly SimulatedComputer _first;
    readonly SimulatedComputer _second;

    public TwoMachinesTests()
    {
        NakamaServer.ClientFactory = _server.NewClient;
        WebRequest.Send = (_, _) =>
            Task.FromResult(
                new ServerResponse(
                    $$"""{"epoch_seconds": {{_server.GetUtcNow().ToUnixSeconds()}}}""",
                    null,
                    null
                )
            );
        _first = new(_server, Path.Combine(_folder, "first"), TimeSpan.Zero);
        _second = new(_server, Path.Combine(_folder, "second"), TimeSpan.FromDays(-3000));
        foreach (var machine in (SimulatedComputer[])[_first, _second])
        {
            machine.SwitchOn();
            Assert.Equal(LinkResult.Success, machine.LogIn(Email, AccountMergeOption.KeepOther));
            if (machine.IsOn)
                machine.Quit();
        }
    }

    /// <summary>
    /// Each saved value on the first computer, its later value on the second one, and the value that both have after
    /// synchronization.
    /// </summary>
    static readonly (string Key, object? First, object? Later, object? Both)[] Changes =
    [
        ("Currency.CO", "500", "300", "300"),
        ("Currency.XP", "500", "300", "500"),
        ("ZandorHalvex_GameCount", 12, 9, 12),
        ("UNLOCKED_SKIN_SHARK", 1, null, 1),
        ("UNLOCKED_SKIN_PANDA", null, 1, 1),
        ("CURRENT_SKIN", "SHARK", "PANDA", "PANDA"),
        ("Kill", 5, 3, 5),
        ("WeeklyMissions", "[1]", "[2]", "[2]"),
        ("Zandor_BattleRoyale_PlayerCrownCount", 4, 2, 4),
        // The account stores crowns and XP road together, but the newer road wins even if the other computer has more crowns.
        ("Tolva2.XPRoad.CurrentRank", "rank_5", "rank_3", "rank_3"),
        ("CharactersDataModel.CharacterLevel_cubby", 4, null, 4),
        ("CharactersDataModel.CharacterLevel_bolt", 5, 2, 2),
        // The second computer has no unopened chest, so the one of the first computer is removed.
        ("PowersChestController.CachedChestJson", "{}", null, null),
        ("sp_reached_milestone", 7, 4, 4),
        // Each bit stands for a claimed reward. In -1, all 64 bits are set.
        ("sp_claimed_free", "7", "-1", "-1"),
    ];

    [Fact]
    public void Two_computers_that_were_offline_share_the_newer_coin_balance_but_the_higher_kill_count()
    {
        _server.GetCallOutcome = () => CallOutcome.Unreachable;
        Play(_first, () => StoreValues(change => change.First));
        Play(_second, () => StoreValues(change => change.Later));
        _server.GetCallOutcome = () => CallOutcome.Succeeds;

        Play(_second);
        Play(_first);

        foreach (var machine in (SimulatedComputer[])[_first, _second])
            Play(machine, () =>
                Assert.Equal(
                    Changes.Select(change => $"{change.Key} {change.Both}"),
                    Changes.Select(change =>
                        $"{change.Key} {GetStoredValue(change.Key, change.Both)}"
                    )
                )
            );
    }

    [Fact]
    public void Returning_to_an_open_game_reloads_it_if_the_account_has_newer_progress()
    {
        _first.SwitchOn();
        OverwriteAccountObject(
            "CurrencyServerData",
            """{"CoinsAmount": "900", "LastUpdateTime": 1}"""
        );

        _first.ReturnToGameWindow();

        Assert.False(_first.IsOn, "The game did not start anew");
        Play(_first, () => Assert.Equal(900, CurrenciesController.GetCurrency(Currency.CO)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[1]")]
    [InlineData("""{"CoinsAmount": null}""")]
    [InlineData("""{"CoinsAmount": {}, "LastUpdateTime": 99999999999}""")]
    [InlineData("""{"LastUpdateTime": "soon"}""")]
    public void Unreadable_progress_on_the_game_server_does_not_replace_the_progress_on_a_computer(
        string damaged
    )
    {
        Play(_first, () => CurrenciesController.SetCurrency(Currency.CO, 500));
        OverwriteAccountObject("CurrencyServerData", damaged);

        Play(_first, () => Assert.Equal(500, CurrenciesController.GetCurrency(Currency.CO)));

        Assert.NotEmpty(TakeLoggedErrors());
        Play(_second, () => Assert.Equal(500, CurrenciesController.GetCurrency(Currency.CO)));
    }

    [Theory]
    [InlineData("CurrencyServerData", "CoinsAmount", "Currency.CO", "lots", "500")]
    [InlineData("CurrencyServerData", "XpAmount", "Currency.XP", "9000000000", "500")] // larger than an int
    [InlineData("WorldServerData", "WorldState", "WorldStateModel", "{\"broken", "{}")]
    [InlineData(
        "WorldServerData",
        "LastClaimDate",
        "Zandor_WorldV3_LastClaimDate",
        "999999999999999",
        "1780000000"
    )] // later than the year 9999
    public void An_invalid_value_in_the_online_save_does_not_replace_the_value_saved_on_the_computer(
        string objectName,
        string fieldName,
        string storageKey,
        string impossibleValue,
        string localValue
    )
    {
        Play(_first, () => TolvaStorage.SetString(storageKey, localValue));
        OverwriteAccountObject(
            objectName,
            Json.Serialize(new Dictionary<string, string> { [fieldName] = impossibleValue })
        );

        Play(_first, () => Assert.Equal(localValue, TolvaStorage.GetString(storageKey)));

        Assert.NotEmpty(TakeLoggedErrors());
        Play(_second, () => Assert.Equal(localValue, TolvaStorage.GetString(storageKey)));
    }

    [Fact]
    public void The_game_server_cannot_change_saved_values_that_are_not_part_of_the_progress()
    {
        OverwriteAccountObject(
            "SkinsServerData",
            """{"UnlockedSkins": {"UNLOCKED_SKIN_SHARK": true, "UNLOCKED_SKIN_A,B": true, "Environment": true}, "Environment": 1}"""
        );

        Play(_first, () =>
            Assert.Equal(
                (true, false, false),
                (
                    TolvaStorage.HasKey("UNLOCKED_SKIN_SHARK"),
                    TolvaStorage.HasKey("UNLOCKED_SKIN_A,B"),
                    TolvaStorage.HasKey("Environment")
                )
            )
        );
    }

    [Fact]
    public void Only_the_changed_part_of_the_progress_is_marked_for_upload_to_the_game_server()
    {
        (string Part, Action Change)[] changes =
        [
            ("PlayerServerData", () => PlayerDataModel.Instance.LocalPlayerName = "Noor"),
            ("CurrencyServerData", () => CurrenciesController.SetCurrency(Currency.SK, 3)),
            ("StatisticsServerData", () => AnalyticsHelper.SetGameCount(3)),
            ("EventsServerData", BattleRoyaleDataModel.Instance.IncrementPlayerCrownCount),
            ("WorldServerData", () => WorldDataModel.Instance.IsInWorldCompletedMode = true),
            ("WorldServerData", () => WorldDataModel.Instance.LastClaimDate = default),
            ("WorldServerData", new WorldV3StateModel().Save),
        ];
        foreach (var (part, change) in changes)
        {
            Play(_first, () =>
            {
                change();
                Assert.Equal(
                    [part],
                    SyncedValueGroup
                        .All.Where(data => data.NeedsServerSave)
                        .Select(data => data.Name)
                );
            });
        }
    }

    /// <summary>To run more trials, start the Stage project with "--trial account-sync:500".</summary>
    [Fact]
    public void No_progress_is_lost_in_random_trials_with_connection_failures_and_power_losses()
    {
        Assert.Empty(Enumerable.Range(1, 8).Select(AccountSyncTrial.FindProblem).OfType<string>());
        // Power losses damage files, which the game logs as errors.
        TakeLoggedErrors();
    }

    public override void Dispose()
    {
        (NakamaServer.ClientFactory, WebRequest.Send) = (null, _send);
        TrustedTime.ServerEndpoint = "";
        Directory.Delete(_folder, recursive: true);
        base.Dispose();
    }

    /// <summary>Plays on one computer for a moment, an hour after the last call.</summary>
    void Play(SimulatedComputer machine, Action? change = null)
    {
        var later = _server.GetUtcNow().AddHours(1);
        _server.GetUtcNow = () => later;
        machine.SwitchOn();
        SimulatedComputer.PressEnter();
        change?.Invoke();
        machine.RunGame(30);
        machine.Quit();
    }

    void OverwriteAccountObject(string objectName, string json)
    {
        var session = _server.LogIn(
            new(LoginIdentityKind.Email, Email, Password),
            createAccount: false
        );
        var known = _server.Read(session, [objectName]).FirstOrDefault()?.Version;
        _server.Write(session, [new(objectName, json, known)]);
    }

    static void StoreValues(
        Func<(string Key, object? First, object? Later, object?), object?> getValue
    )
    {
        foreach (var change in Changes)
            SyncedValue.Save(change.Key, getValue(change));
    }

    static object? GetStoredValue(string key, object? expected) =>
        !TolvaStorage.HasKey(key) ? null
        : expected is int ? TolvaStorage.GetInt(key)
        : TolvaStorage.GetString(key);
}
