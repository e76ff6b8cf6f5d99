using Tolva2.Missions;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>
/// The journey: a campaign that can replace the world map. The player conquers one country after another, and then defends them
/// against opponents in the world league. If the journey is disabled, this service transfers its countries to the map.
/// </summary>
public sealed class JourneyController : IService
{
    readonly JourneyDataConversionController _conversion;

    public JourneyController()
    {
        Order = new(this);
        Enemies = new(this);
        League = new(this, Enemies);
        Rewards = new(this);
        _conversion = new(this);
    }

    /// <summary>Whether the game has the journey instead of the world map. Does not change until the game loads again.</summary>
    public static bool IsEnabled { get; private set; }

    /// <summary>The saved state of the journey. Do not keep a reference to it, because it can be replaced.</summary>
    public JourneyDataModel DataModel { get; private set; } = new();

    public JourneyCountriesModel CountriesModel { get; } = new(WorldAssets.Countries);

    public JourneyCountryOrderController Order { get; }

    public JourneyEnemyController Enemies { get; }

    public JourneyWorldLeagueController League { get; }

    public JourneyRewardCacheController Rewards { get; }

    public int CountryCount => CountriesModel.AllCountries.Count;

    public bool PlayerOwnsAllCountries => DataModel.PlayerCountries.Count >= CountryCount;

    public bool IsCurrentCountryOwnedByEnemy =>
        DataModel.CurrentCountryCode is { } code && DataModel.EnemyCountries.Contains(code);

    /// <summary>Decides between the world map and the journey. Must be called before either of them is loaded.</summary>
    public static void ReadIsEnabledFromConfiguration() =>
        IsEnabled = FeatureManager.Configuration.Journey.IsEnabled;

    public void OnServiceInitialize()
    {
        DataModel = JourneyDataModel.Load();
        ConvertProgressIfModeChanged();
    }

    /// <summary>Starts a new journey with the countries that the player owns on the world map.</summary>
    public void RestartJourney()
    {
        DataModel = new();
        ConvertProgressIfModeChanged();
    }

    /// <summary>Replaces the state of the journey, and saves it.</summary>
    public void Reset(JourneyDataModel journeyData)
    {
        DataModel = journeyData;
        DataModel.Save();
    }

    /// <summary>Transfers the player's countries if the game had the other mode when it was last played.</summary>
    void ConvertProgressIfModeChanged()
    {
        if (!IsEnabled)
        {
            if (DataModel.IsInJourney)
                _conversion.ConvertToWorld();
            return;
        }
        if (!DataModel.IsInJourney || DataModel.HasNoCurrentCountry)
            _conversion.ConvertToJourney();
        Order.TryValidateOrder();
        if (CountriesModel.FindCountry(DataModel.CurrentCountryCode) is null)
            Order.SetCurrentCountryToFirst();
        DataModel.Save();
    }

    /// <summary>Returns the country that the player is conquering.</summary>
    public WorldV3CountryModel GetCurrentCountry() =>
        CountriesModel.GetCountryByCode(DataModel.CurrentCountryCode) ?? Order.Countries[0];

    public void OnMatchStart()
    {
        DataModel.CurrentCountryGamesStarted++;
        DataModel.Save();
    }

    /// <summary>
    /// Called after a match on the world map. If the journey's countries could not be transferred to the map, the next start of
    /// the game tries again. Deletes the journey's current country, so that it does not replace the map's then.
    /// </summary>
    public void OnMapMatchEnd()
    {
        if (!DataModel.IsInJourney)
            return;
        DataModel.CurrentCountryCode = null;
        DataModel.Save();
    }

    /// <summary>
    /// Adds progress to the current country, and conquers it at 100 percent. Returns the codes of all countries that the player
    /// owns afterwards.
    /// </summary>
    /// <param name="score">Progress to add, in percent of the country.</param>
    public IReadOnlyList<string> IncrementProgress(int score)
    {
        // This is still false if the transfer from the world map failed. A later transfer must not replace the new progress.
        DataModel.IsInJourney = true;
        DataModel.CurrentCountryProgress += score;
        var isFull = DataModel.CurrentCountryProgress >= JourneyDataModel.FullProgress;
        if (isFull)
            ConquerCurrentCountry();
        Enemies.TryAttack();
        string[] owned = [.. DataModel.PlayerCountries];
        if (!DataModel.IsInWorldLeague && PlayerOwnsAllCountries)
            League.StartWorldLeague();
        if (isFull)
            Order.SetCurrentCountryToNext();
        DataModel.Save();
        return owned;
    }

    /// <summary>
    /// Adds progress from a bucket of paint. Returns the codes of all countries that the player owns afterwards.
    /// </summary>
    /// <param name="amount">Progress to add, in percent of the country.</param>
    public IReadOnlyList<string> ApplyPaintbucket(float amount)
    {
        var percent = Maths.Round(amount);
        var owned = IncrementProgress(percent);
        ServiceController.Get<MissionProgressController>().RegisterPaintWithoutLoop(percent);
        return owned;
    }

    void ConquerCurrentCountry()
    {
        Order.AddCurrentCountryToOwnedCountries();
        DataModel.CurrentCountryProgress = 0;
        DataModel.CurrentCountryGamesStarted = 0;
        Rewards.TryCacheReward();
    }
}
