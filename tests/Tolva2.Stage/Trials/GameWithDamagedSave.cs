using System.Globalization;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Damages a copy of a saved state, starts the game with it, plays a short match, and reports problems.</summary>
sealed class GameWithDamagedSave : IDisposable
{
    /// <summary>Values that the player would miss most. Damage to another value must not reduce them.</summary>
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

    /// <summary>What went wrong, or null if nothing did.</summary>
    public string? Problem { get; }

    public void Dispose() => _game.Dispose();

    string? FindProblemAfterStart(Dictionary<string, double> valuesBeforeDamage)
    {
        if (!_game.ReachedHomeScreen)
            return $"The home screen does not open. {_game.LoggedProblems.FirstOrDefault().Message}";
        // The game reports a damaged file only when it replaces the file.
        Preferences.SaveAndWait();
        if (Damage.MustBeLogged && _game.LoggedProblems.Count == 0)
            return "The damage was not logged";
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

    /// <summary>
    /// Plays a match and returns the problem, or null. Skips the match if the damage has completed the country, because the map
    /// opens then.
    /// </summary>
    string? Play() =>
        WorldDataModel.Instance.CurrentCountryProgressInt >= WorldDataModel.FullProgress
        || ShortGame.PlayMatch()
            ? FindUnexpectedFailure()
            : "The next match does not end";

    /// <summary>Returns an exception that was logged as "… failed", or null. Expected damage has other messages.</summary>
    string? FindUnexpectedFailure() =>
        _game
            .LoggedProblems.Where(entry => entry.Message.EndsWith("failed"))
            .Select(entry => $"{entry.Message}: {entry.Exception}")
            .FirstOrDefault();

    static Dictionary<string, double> ReadSavedProgress() =>
        TrackedKeys.ToDictionary(key => key, ReadNumber);

    static double ReadNumber(string key) =>
        double.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture, out var number)
            ? number
            : Preferences.GetInt(key) + Preferences.GetFloat(key);
}
