using System.Globalization;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>One start of the game, and a short match, after one damage to a copy of the saved state.</summary>
sealed class GameWithDamagedSave : IDisposable
{
    /// <summary>What grows with each evening, and is missed most.</summary>
    static readonly string[] TrackedKeys =
    [
        "Currency.CO",
        "Currency.GE",
        "ZandorHalvex_GameCount",
        "Zandor_Statistics_BestScore",
        "Zandor_WorldV3_TotalCountriesConqueredCount",
    ];

    readonly ShortGame _game;

    public GameWithDamagedSave(string originalFolder, Random random)
    {
        var folder = ShortGame.CopyToTemporaryFolder(originalFolder);
        Preferences.Open(folder);
        var before = ReadSavedProgress();
        Damage = new(folder, random);
        _game = new(folder, Path.Combine(folder, Damage.Configuration));
        Problem = FindProblemAfterStart(before) ?? Play();
    }

    public Damage Damage { get; }

    /// <summary>What went wrong, if anything did.</summary>
    public string? Problem { get; }

    public void Dispose() => _game.Dispose();

    string? FindProblemAfterStart(Dictionary<string, double> valuesBeforeDamage)
    {
        if (!_game.ReachedHomeScreen)
            return $"The game does not come home. {_game.LoggedProblems.FirstOrDefault().Message}";
        // Damaged files are told of when they make room for new ones.
        Preferences.SaveAndWait();
        if (Damage.MustBeLogged && _game.LoggedProblems.Count == 0)
            return "The game does not say what it lost";
        if (Damage.IsWholeSaveLost)
            return FindUnexpectedFailure();
        var after = ReadSavedProgress();
        return
            TrackedKeys.FirstOrDefault(key =>
                key != Damage.Key && after[key] < valuesBeforeDamage[key]
            )
                is { } lost
            ? $"{lost} fell from {valuesBeforeDamage[lost]} to {after[lost]}"
            : FindUnexpectedFailure();
    }

    /// <summary>What was read must also do for a match, unless it made the country full: then the map comes first.</summary>
    string? Play() =>
        WorldDataModel.Instance.CurrentCountryProgressInt >= WorldDataModel.FullProgress
        || ShortGame.PlayMatch()
            ? FindUnexpectedFailure()
            : "The next match does not end";

    /// <summary>Damage is told in words of its own; a failure that somebody had to catch was not thought of.</summary>
    string? FindUnexpectedFailure() =>
        _game
            .LoggedProblems.Where(entry => entry.Message.EndsWith("failed"))
            .Select(entry => $"{entry.Message}: {entry.Exception}")
            .FirstOrDefault();

    static Dictionary<string, double> ReadSavedProgress() =>
        TrackedKeys.ToDictionary(key => key, Count);

    static double Count(string key) =>
        double.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture, out var number)
            ? number
            : Preferences.GetInt(key) + Preferences.GetFloat(key);
}
