using System.Globalization;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>One start of the game, and a short match, after one damage to a copy of the saved state.</summary>
sealed class DamagedStart : IDisposable
{
    /// <summary>What grows with each evening, and is missed most.</summary>
    static readonly string[] Treasures =
    [
        "Currency.CO",
        "Currency.GE",
        "ZandorHalvex_GameCount",
        "Zandor_Statistics_BestScore",
        "Zandor_WorldV3_TotalCountriesConqueredCount",
    ];

    readonly ShortGame _game;

    public DamagedStart(string original, Random random)
    {
        var folder = ShortGame.Copy(original);
        Preferences.Open(folder);
        var before = CountTreasures();
        Damage = new(folder, random);
        _game = new(folder, Path.Combine(folder, Damage.Configuration));
        Complaint = Judge(before) ?? Play();
    }

    public Damage Damage { get; }

    /// <summary>What went wrong, if anything did.</summary>
    public string? Complaint { get; }

    public void Dispose() => _game.Dispose();

    string? Judge(Dictionary<string, double> before)
    {
        if (!_game.CameHome)
            return $"The game does not come home. {_game.Complaints.FirstOrDefault().Message}";
        // Damaged files are told of when they make room for new ones.
        Preferences.SaveAndWait();
        if (Damage.MustBeTold && _game.Complaints.Count == 0)
            return "The game does not say what it lost";
        if (Damage.IsAllLost)
            return FindAccident();
        var after = CountTreasures();
        return
            Treasures.FirstOrDefault(key => key != Damage.Key && after[key] < before[key])
                is { } lost
            ? $"{lost} fell from {before[lost]} to {after[lost]}"
            : FindAccident();
    }

    /// <summary>What was read must also do for a match, unless it made the country full: then the map comes first.</summary>
    string? Play() =>
        WorldDataModel.Instance.CurrentCountryProgressInt >= WorldDataModel.FullProgress
        || ShortGame.PlayMatch()
            ? FindAccident()
            : "The next match does not end";

    /// <summary>Damage is told in words of its own; a failure that somebody had to catch was not thought of.</summary>
    string? FindAccident() =>
        _game
            .Complaints.Where(entry => entry.Message.EndsWith("failed"))
            .Select(entry => $"{entry.Message}: {entry.Exception}")
            .FirstOrDefault();

    static Dictionary<string, double> CountTreasures() => Treasures.ToDictionary(key => key, Count);

    static double Count(string key) =>
        double.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture, out var number)
            ? number
            : Preferences.GetInt(key) + Preferences.GetFloat(key);
}
