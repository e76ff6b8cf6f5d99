using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tolva2.Boot;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>
/// Damages what the game reads at its start: the saved state, the configuration, or one text of the store. It comes home each
/// time, says what it lost, and keeps the rest.
/// </summary>
static class DamageTrial
{
    const int Processes = 4;
    const int MostFrames = 1200;
    const int FramesAtHome = 60;
    const double Frame = 1 / 60.0;
    const float ShareOfMatch = 30;
    const string State = "preferences";
    const string Configuration = "configuration.json";

    const string CurrentCountry = "Zandor_WorldV3_CurrentCountryCode";

    /// <summary>What grows with each evening, and is missed most.</summary>
    static readonly string[] Treasures =
    [
        "Currency.CO",
        "Currency.GE",
        "ZandorHalvex_GameCount",
        "Zandor_Statistics_BestScore",
        "Zandor_WorldV3_TotalCountriesConqueredCount",
    ];

    /// <summary>A few matches, and the end of one whose prizes nobody has taken yet.</summary>
    const string Evening =
        "books; matches 4; country FR; matches 4; clock +30; matches 2; chest Skin; wait 3; fidget 20; restart; until HomeScreenView; tap Play; until GameScreenView; wait 1; own 60; finish 60; wait 0.05";

    public static int Run(int damages)
    {
        var folder = Directory.CreateTempSubdirectory("tolva-damages").FullName;
        if (Runs.StartAgain(["--save", folder, "--do", Evening], Console.Out) != 0)
            return 1;
        File.WriteAllText(Path.Combine(folder, Configuration), RandomConfiguration.Draw(1));
        var share = (damages + Processes - 1) / Processes;
        var codes = new int[Processes];
        Parallel.For(0, Processes, i =>
            codes[i] = Runs.StartAgain(
                ["--trial", $"damaged:{i * share},{share},{folder}"],
                Console.Out
            )
        );
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{share * Processes} damages, {codes.Sum()} of them did harm");
        return codes.Sum() == 0 ? 0 : 1;
    }

    /// <summary>A part of the trial, all in one process; answers how many damages did harm.</summary>
    public static int RunPart(string part)
    {
        var words = part.Split(',', 3);
        var first = int.Parse(words[0], CultureInfo.InvariantCulture);
        var count = int.Parse(words[1], CultureInfo.InvariantCulture);
        var harmed = 0;
        for (var i = first; i < first + count; i++)
        {
            using var start = new DamagedStart(words[2], new(i));
            if (start.Complaint is not { } complaint)
                continue;
            harmed++;
            Console.WriteLine($"{i}, {start.Damage}: {complaint}");
        }
        return Math.Min(harmed, 60);
    }

    /// <summary>One start of the game after one damage.</summary>
    sealed class DamagedStart : IDisposable
    {
        readonly string _folder = Directory.CreateTempSubdirectory("tolva-damaged").FullName;
        readonly List<LogEntry> _entries = [];
        readonly Random _random;
        bool _mustSpeak;
        bool _isAllLost;
        string? _lostKey;

        public DamagedStart(string original, Random random)
        {
            _random = random;
            foreach (var file in Directory.GetFiles(original))
                File.Copy(file, Path.Combine(_folder, Path.GetFileName(file)));
            Preferences.Open(_folder);
            var before = Read();
            Damage = DoDamage();
            Log.Written += Note;
            Begin();
            Complaint = Judge(before) ?? Play();
        }

        public string Damage { get; }
        public string? Complaint { get; }

        public void Dispose()
        {
            GameLoop.Shutdown();
            EventBus.ResetAllEvents();
            FeatureManager.Reset();
            Preferences.Close();
            Log.Written -= Note;
            Directory.Delete(_folder, recursive: true);
        }

        void Note(LogEntry entry)
        {
            if (entry.Level != LogLevel.Info)
                _entries.Add(entry);
        }

        string DoDamage()
        {
            switch (_random.Next(10))
            {
                case 0:
                    _mustSpeak = true;
                    return DamageFile(State);
                case 1:
                    _mustSpeak = _isAllLost = true;
                    return $"{DamageFile(State)} and {DamageFile($"{State}.previous")}";
                case 2:
                    return DamageFile(Configuration);
                default:
                    return DamageText();
            }
        }

        string DamageFile(string name)
        {
            var path = Path.Combine(_folder, name);
            var bytes = File.ReadAllBytes(path);
            File.WriteAllBytes(path, Spoil(bytes));
            return name;
        }

        /// <summary>Puts a document back as the game itself would have saved it.</summary>
        string DamageText()
        {
            var texts = Preferences
                .Keys.Where(key => Preferences.GetText(key).Length > 1)
                .ToArray();
            _lostKey = texts[_random.Next(texts.Length)];
            var whole = Preferences.GetText(_lostKey);
            var spoiled = Encoding.UTF8.GetString(Spoil(Encoding.UTF8.GetBytes(whole)));
            _mustSpeak =
                spoiled != ""
                && (
                    IsDocument(whole) && !IsDocument(spoiled)
                    || IsNumber(whole) && !IsNumber(spoiled)
                );
            Preferences.Set(_lostKey, spoiled);
            Preferences.SaveNow();
            return $"{_lostKey} = {spoiled[..Math.Min(spoiled.Length, 80)]}";
        }

        byte[] Spoil(byte[] bytes)
        {
            if (_random.Next(2) == 0)
                return bytes[.._random.Next(bytes.Length)];
            for (var i = _random.Next(1, 6); i > 0; i--)
                bytes[_random.Next(bytes.Length)] ^= (byte)_random.Next(1, 256);
            return bytes;
        }

        static bool IsCountry(string code) =>
            WorldAssets.Countries.Any(country =>
                country.Code.Equals(code, StringComparison.OrdinalIgnoreCase)
            );

        static bool IsNumber(string text) =>
            long.TryParse(text, CultureInfo.InvariantCulture, out _);

        static bool IsDocument(string text)
        {
            try
            {
                return JToken.Parse(text) is JContainer;
            }
            catch (JsonException)
            {
                return false;
            }
        }

        void Begin()
        {
            Clock.SetUtc(new(2026, 5, 5, 12, 0, 0, DateTimeKind.Utc));
            Preferences.Open(_folder);
            TolvaStorage.Initialize();
            ZandorHalvex.Configuration = RemoteConfiguration.Shipped(
                Path.Combine(_folder, Configuration)
            );
            ZandorHalvex.Start(_folder);
            MainThread.Adopt();
            GameScenes.Register();
            Scenes.LoadOnly(GameScenes.Preloader).Forget("The start of the game");
            RunUntil(() => IsAtHome);
            for (var i = 0; i < FramesAtHome; i++)
                GameLoop.Frame(Frame);
        }

        static bool IsAtHome => IsOpen<HomeScreenView>();

        static bool IsOpen<T>() => ServiceController.TryGet<UIController>()?.CurrentScreen is T;

        /// <summary>What was read must also do for a match.</summary>
        string? Play()
        {
            ServiceController.Get<HomeController>()!.Play();
            RunUntil(IsOpen<GameScreenView>);
            RunUntil(() => ServiceController.Get<GameplayController>()!.MainPlayer.IsAlive());
            ServiceController
                .Get<GameplayController>()!
                .FinishGame(ShareOfMatch, win: false, victoryPlayer: null);
            RunUntil(IsOpen<LevelEndScreenView>);
            return FindAccident()
                ?? (IsOpen<LevelEndScreenView>() ? null : "The next match does not end");
        }

        static void RunUntil(Func<bool> isOver)
        {
            for (var i = 0; i < MostFrames && !isOver(); i++)
                GameLoop.Frame(Frame);
        }

        string? FindAccident() =>
            _entries.Find(entry => entry.Message?.EndsWith("failed") is true)
                is { Message: not null } accident
                ? $"{accident.Message}: {accident.Exception}"
                : null;

        string? Judge(Dictionary<string, double> before)
        {
            if (!IsAtHome)
                return $"The game does not come home. {_entries.FirstOrDefault().Message}";
            if (FindAccident() is { } accident)
                return accident;
            if (_mustSpeak && _entries.Count == 0)
                return "The game does not say what it lost";
            var after = Read();
            return
                !_isAllLost
                && Treasures.FirstOrDefault(key => key != _lostKey && after[key] < before[key])
                    is { } lost
                ? $"{lost} fell from {before[lost]} to {after[lost]}"
                : null;
        }

        static Dictionary<string, double> Read() =>
            Treasures.ToDictionary(
                key => key,
                key =>
                    Preferences.GetText(key) is { Length: > 0 } text
                    && double.TryParse(text, CultureInfo.InvariantCulture, out var number)
                        ? number
                        : Preferences.GetInt(key) + Preferences.GetFloat(key)
            );
    }
}
