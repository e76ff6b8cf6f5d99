using System.Globalization;
using Newtonsoft.Json.Linq;
using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>
/// Uses one account on several computers while connections, sessions, clocks and disks fail. In the end, all computers must have
/// the last change of each value and everything that the player has unlocked.
/// </summary>
sealed class AccountSyncTrial
{
    const int MachineCount = 3;
    const int Steps = 40;

    /// <summary>How many calls the game may make to the server in a step, which lasts a minute at most.</summary>
    const int MaxCallsPerStep = 15;
    const string Email = "player@example.com";
    const string GameCount = "ZandorHalvex_GameCount";
    const string UnlockedSkinKeyPrefix = "UNLOCKED_SKIN_";

    /// <summary>Fractions of server calls that fail. The trial switches between them from time to time.</summary>
    static readonly double[] FailureRates = [0, 0.4, 1];

    /// <summary>Values to which the trial writes rising numbers. In each of them, the last number must win.</summary>
    static readonly (string Part, string Name, string Key)[] TrackedValues =
    [
        ("CurrencyServerData", "CoinsAmount", "Currency.CO"),
        ("WorldServerData", "WorldState", "WorldStateModel"),
        ("CharactersServerData", "SelectedCharacter", "CharactersDataModel.SelectedCharacterId"),
        ("CharacterOutfitsServerData", "OutfitsValue", "co_Outfits"),
        ("SeasonPassServerData", "FreeClaimed", "sp_claimed_free"),
    ];

    readonly Random _random;
    readonly string _folder = Directory.CreateTempSubdirectory("tolva-account").FullName;
    readonly FakeGameServer _server = new();
    readonly SimulatedComputer[] _machines;

    /// <summary>
    /// All numbers written so far. IsElsewhere marks changes by another computer, IsDoubtful those that a power cut may have
    /// undone.
    /// </summary>
    readonly List<(string Key, int Number, bool IsElsewhere, bool IsDoubtful)> _changes = [];
    int _lastWrittenNumber;
    double _failureRate;

    AccountSyncTrial(int seed)
    {
        _random = new(seed);
        var now = new DateTime(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
        _server.GetUtcNow = () => now;
        _server.GetCallOutcome = PickCallOutcome;
        _machines =
        [
            .. Enumerable
                .Range(0, MachineCount)
                .Select(i => new SimulatedComputer(
                    _server,
                    Path.Combine(_folder, $"{i}"),
                    TimeSpan.FromDays(_random.Next(2) * _random.Next(-2000, 2000))
                )),
        ];
    }

    public static int Run(int runs)
    {
        var failed = 0;
        for (var seed = 1; seed <= runs; seed++)
            if (FindProblem(seed) is { } complaint)
            {
                failed++;
                Console.WriteLine($"seed {seed}: {complaint}");
            }
        Console.WriteLine($"{runs} runs, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    /// <summary>Returns the problem, or null if nothing was lost.</summary>
    public static string? FindProblem(int seed)
    {
        var (connect, send) = (NakamaServer.ClientFactory, WebRequest.Send);
        var trial = new AccountSyncTrial(seed);
        NakamaServer.ClientFactory = trial._server.NewClient;
        WebRequest.Send = trial.AnswerTimeRequest;
        try
        {
            return trial.Play();
        }
        finally
        {
            if (Array.Find(trial._machines, machine => machine.IsOn) is { } running)
                running.Kill(losesLatestWrites: false);
            (NakamaServer.ClientFactory, WebRequest.Send) = (connect, send);
            GameLoop.Reset();
            Directory.Delete(trial._folder, recursive: true);
        }
    }

    string? Play()
    {
        foreach (var machine in _machines)
            if (SignInAndFindProblem(machine) is { } complaint)
                return complaint;
        _failureRate = 0.4;
        var current = _machines[0];
        for (var step = 0; step < Steps; step++)
        {
            if (!current.IsOn)
            {
                current = _machines[_random.Next(MachineCount)];
                current.SwitchOn();
                if (current.StartupWaitSeconds > 10.5)
                    return $"The game waited {current.StartupWaitSeconds:0.0} s for the server at its start";
                ChangeRandomValueAtStartup();
            }
            var calls = _server.CallNames.Count;
            DoRandomAction(current);
            if (_server.CallNames.Count - calls > MaxCallsPerStep)
                return $"A step made {_server.CallNames.Count - calls} calls to the server";
        }
        if (current.IsOn)
            current.Quit();
        return SyncAndFindProblem();
    }

    /// <summary>
    /// Logs in on a computer. The first one creates the account. The others have old progress, which the account's progress
    /// replaces. Returns the problem, or null.
    /// </summary>
    string? SignInAndFindProblem(SimulatedComputer machine)
    {
        machine.SwitchOn();
        var isFirst = machine == _machines[0];
        ChangeValue(_random.Next(TrackedValues.Length));
        if (!isFirst)
            _changes.RemoveAt(_changes.Count - 1);
        var result = machine.LogIn(Email, AccountMergeOption.KeepOther);
        if (result != LinkResult.Success)
            return $"A login ended with {result}";
        if (isFirst)
            machine.Quit();
        else if (_random.Next(3) == 0)
        {
            machine.DamageProgressChosenAtLogin();
            machine.SwitchOn();
            machine.Quit();
        }
        return machine.IsOn ? "The game did not restart with the progress of the account" : null;
    }

    void DoRandomAction(SimulatedComputer machine)
    {
        machine.TakeDiskSnapshot();
        var begin = _lastWrittenNumber;
        switch (_random.Next(12))
        {
            case 0:
                _server.ExpireSessions();
                break;
            case 1:
                ChangeValueOnAnotherMachine();
                break;
            case 2:
                machine.Quit();
                break;
            case 3:
                machine.ReturnToGameWindow();
                break;
            case 4:
                SimulatedComputer.AdvanceClock(TimeSpan.FromHours(_random.Next(1, 100)));
                _failureRate = FailureRates[_random.Next(FailureRates.Length)];
                break;
            case 5:
                EventBus.FireGameStartedAllModes(GameMode.Default);
                ChangeValue(_random.Next(TrackedValues.Length));
                machine.RunGame(_random.Next(60));
                EventBus.FireGameFinishedAllModes(GameMode.Default);
                break;
            case 6 or 7:
                ChangeValue(_random.Next(TrackedValues.Length));
                machine.RunGame(_random.Next(20));
                if (machine.IsOn)
                    KillGame(machine, begin);
                break;
            default:
                ChangeValue(_random.Next(TrackedValues.Length));
                machine.RunGame(_random.Next(30));
                break;
        }
    }

    void KillGame(SimulatedComputer machine, int lastSafeNumber)
    {
        var losesLastMoments = _random.Next(2) == 0;
        machine.Kill(losesLastMoments);
        if (!losesLastMoments)
            return;
        for (var i = 0; i < _changes.Count; i++)
            if (_changes[i].Number > lastSafeNumber)
                _changes[i] = _changes[i] with { IsDoubtful = true };
    }

    void ChangeValue(int valueIndex)
    {
        SimulatedComputer.AdvanceClock(TimeSpan.FromMinutes(_random.Next(1, 60)));
        SimulatedComputer.PressEnter();
        TolvaStorage.SetString(TrackedValues[valueIndex].Key, $"{++_lastWrittenNumber}");
        TolvaStorage.SetInt($"{UnlockedSkinKeyPrefix}{_lastWrittenNumber}", 1);
        TolvaStorage.SetInt(GameCount, TolvaStorage.GetInt(GameCount) + 1);
        _changes.Add(
            (
                TrackedValues[valueIndex].Key,
                _lastWrittenNumber,
                IsElsewhere: false,
                IsDoubtful: false
            )
        );
        GameLoop.RunFrame(0.1);
    }

    /// <summary>Changes a value as the game itself does at its start. This must not count as newer progress.</summary>
    void ChangeRandomValueAtStartup()
    {
        var (_, _, key) = TrackedValues[_random.Next(TrackedValues.Length)];
        TolvaStorage.SetString(key, TolvaStorage.GetString(key, "0") + " ");
    }

    /// <summary>Changes a value on the server, as if the player used another computer at the same time.</summary>
    void ChangeValueOnAnotherMachine()
    {
        SimulatedComputer.AdvanceClock(TimeSpan.FromMinutes(_random.Next(1, 60)));
        var (part, name, key) = TrackedValues[_random.Next(TrackedValues.Length)];
        var session = _server.LogIn(new(LoginIdentityKind.Email, Email, "the password"), false);
        if (_server.Read(session, [part]) is not [var copy])
            return;
        var document = JObject.Parse(copy.Value);
        document[name] = $"{++_lastWrittenNumber}";
        document["LastUpdateTime"] = _server.GetUtcNow().ToUnixSeconds();
        _server.Write(session, [new(part, document.ToString(), copy.Version)]);
        _changes.Add((key, _lastWrittenNumber, IsElsewhere: true, IsDoubtful: false));
    }

    /// <summary>Runs all computers with a good connection. Returns a difference between their progress, or null.</summary>
    string? SyncAndFindProblem()
    {
        _failureRate = 0;
        for (var round = 0; round < 2; round++)
            foreach (var machine in _machines)
            {
                machine.SwitchOn();
                machine.RunGame(30);
                machine.ReturnToGameWindow();
                if (machine.IsOn)
                    machine.Quit();
            }
        var progress = new HashSet<string>();
        foreach (var machine in _machines)
        {
            machine.SwitchOn();
            if (FindLostChange() is { } loss)
                return $"computer {Array.IndexOf(_machines, machine)}: {loss}";
            progress.Add(
                string.Join(
                    ' ',
                    TolvaStorage
                        .SavedKeys.Where(key =>
                            SyncedValueGroup.All.Any(data => data.IncludesKey(key))
                        )
                        .Order()
                        .Select(key => $"{key}={TolvaStorage.GetString(key)}")
                        .Append($"{TolvaStorage.GetInt(GameCount)}")
                )
            );
            machine.Quit();
        }
        return progress.Count == 1
            ? null
            : $"The computers have different progress: {string.Join('\n', progress)}";
    }

    /// <summary>
    /// Finds a change that is missing on the current computer, unless a power cut may have undone it. Returns null if there is
    /// none.
    /// </summary>
    string? FindLostChange()
    {
        foreach (var (_, _, key) in TrackedValues)
        {
            var last = _changes.LastOrDefault(change => change.Key == key && !change.IsDoubtful);
            var found = TolvaStorage.GetString(key, "0");
            if (int.Parse(found, CultureInfo.InvariantCulture) < last.Number)
                return $"{key} is {found} instead of {last.Number}";
        }
        var missing = _changes.FirstOrDefault(change =>
            change is { IsDoubtful: false, IsElsewhere: false }
            && !TolvaStorage.HasKey($"{UnlockedSkinKeyPrefix}{change.Number}")
        );
        return missing.Key is null ? null : $"The skin {missing.Number} is missing";
    }

    CallOutcome PickCallOutcome()
    {
        if (_random.NextDouble() >= _failureRate)
            return CallOutcome.Succeeds;
        return (CallOutcome)_random.Next(1, 5);
    }

    Task<ServerResponse> AnswerTimeRequest(string address, CancellationToken cancellation) =>
        Task.FromResult(
            PickCallOutcome() == CallOutcome.Succeeds
                ? new ServerResponse(
                    $$"""{"epoch_seconds": {{_server.GetUtcNow().ToUnixSeconds()}}}""",
                    null,
                    null
                )
                : ServerResponse.MakeFailed("nobody there")
        );
}
