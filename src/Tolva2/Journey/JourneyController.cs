using Tolva2.Missions;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>
/// The campaign that can take the place of the map: one country after the other, and then a league for all of them. It is there in
/// both modes, to carry what the player owns from one to the other.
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

    /// <summary>Stays as it is until the whole game is loaded again.</summary>
    public static bool IsEnabled { get; private set; }

    /// <summary>The campaign. Ask each time, since another may take its place.</summary>
    public JourneyDataModel DataModel { get; private set; } = new();

    public JourneyCountriesModel CountriesModel { get; init; } = new(WorldAssets.Countries);

    public JourneyCountryOrderController Order { get; }

    public JourneyEnemyController Enemies { get; }

    public JourneyWorldLeagueController League { get; }

    public JourneyRewardCacheController Rewards { get; }

    public int CountryCount => CountriesModel.AllCountries.Count;

    public bool PlayerOwnsAllCountries => DataModel.PlayerCountries.Count >= CountryCount;

    public bool IsCurrentCountryOwnedByEnemy =>
        DataModel.CurrentCountryCode is { } code && DataModel.EnemyCountries.Contains(code);

    /// <summary>Map or journey: decided once, before anything of either is built.</summary>
    public static void ReadIsEnabledFromConfiguration() =>
        IsEnabled = FeatureManager.Configuration.Journey.IsEnabled;

    public void OnServiceInitialize()
    {
        DataModel = JourneyDataModel.Load();
        ConvertProgressIfModeChanged();
    }

    /// <summary>Begins a new campaign with what the player has on the map.</summary>
    public void RestartJourney()
    {
        DataModel = new();
        ConvertProgressIfModeChanged();
    }

    /// <summary>Puts another campaign in the place of this one.</summary>
    public void Reset(JourneyDataModel journeyData)
    {
        DataModel = journeyData;
        DataModel.Save();
    }

    /// <summary>Whoever comes from the other mode brings along what he owns there.</summary>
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

    /// <summary>The next match is played for it.</summary>
    public WorldV3CountryModel GetCurrentCountry() =>
        CountriesModel.GetCountryByCode(DataModel.CurrentCountryCode) ?? Order.Countries[0];

    public void OnMatchStart()
    {
        DataModel.CurrentCountryGamesStarted++;
        DataModel.Save();
    }

    /// <summary>
    /// Where the journey could not be taken to the map, whoever plays on there also goes on there once it can be: only the countries
    /// are still to come.
    /// </summary>
    public void OnMapMatchEnd()
    {
        if (!DataModel.IsInJourney)
            return;
        DataModel.CurrentCountryCode = null;
        DataModel.Save();
    }

    /// <summary>Fills the country, and conquers it when it is full. Answers the codes of what the player owns then.</summary>
    /// <param name="score">In percent.</param>
    public IReadOnlyList<string> IncrementProgress(int score)
    {
        // Where the map could not be taken over, whoever plays on here keeps this campaign.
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

    /// <summary>Pours more paint over the country. Answers the codes of what the player owns then.</summary>
    /// <param name="amount">In percent of the country.</param>
    public IReadOnlyList<string> ApplyPaintbucket(float amount)
    {
        var percent = Maths.Round(amount);
        var owned = IncrementProgress(percent);
        ServiceController.TryGet<MissionProgressController>()?.RegisterPaintWithoutLoop(percent);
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
