using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>
/// Simulates the opponents of the world league. They take the player's countries in the order in which the player conquered them.
/// The more they own, the longer they wait between attacks. Attacks while the game was closed are simulated later.
/// </summary>
public sealed class JourneyEnemyController(JourneyController journey)
{
    /// <summary>Raised with the code of a country when an opponent has taken it.</summary>
    public event Action<string>? CapturesChanged;

    JourneyDataModel Data => journey.DataModel;

    static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    static ProfileController Profiles => ServiceController.Get<ProfileController>();

    /// <summary>Whether the opponents own so many countries that they stop attacking.</summary>
    bool AreEnemiesAtMaxCountries =>
        Data.EnemyCountries.Count
        >= Math.Min(Config.EnemyCountryPoints[^1], Data.FinishedCountryOrder.Count);

    /// <summary>
    /// Creates the opponents at the start of the league. Each gets countries that the player conquered one after another, and the
    /// first opponent gets the most.
    /// </summary>
    public void Spawn()
    {
        if (!Data.IsInWorldLeague)
            return;
        var order = Data.FinishedCountryOrder;
        var count = Config.InitialEnemyCount;
        var names = Profiles.GetRandomUniqueNames(count);
        var pictures = Profiles.GetRandomUniqueProfilePictureIds(
            count,
            includeChanceForPlaceholderProfile: false
        );
        Data.EnemyProfiles.Clear();
        Data.EnemyCountries.Clear();
        var gap = (order.Count - Config.InitialEnemyCountryCount) / count;
        var remaining = Math.Max(Config.InitialEnemyCountryCount - count, 0);
        var start = 0;
        for (var i = 0; i < count; i++)
        {
            var extraCount = (int)
                Math.Ceiling(Config.EnemySpawnCountryDistribution * remaining / 100.0);
            var enemy = new JourneyProfileModel(names[i], pictures[i]);
            for (var place = start + 1; place <= start + extraCount + 1; place++)
                GiveCountryTo(order[^(place % order.Count + 1)], enemy);
            Data.EnemyProfiles.Insert(0, enemy);
            remaining = Math.Max(remaining - extraCount, 0);
            start += extraCount + 1 + Math.Max(gap, 0);
        }
        Data.EnemyProfiles.RemoveAll(enemy => enemy.Countries.Count == 0);
    }

    /// <summary>Carries out all attacks that were due since the last call. Returns whether there were any.</summary>
    public bool TryAttack()
    {
        if (Data is not { IsInWorldLeague: true, IsWorldLeagueIntroCompleted: true })
            return false;
        TryReachMinimumCountries();
        // If the clock was ahead when this time was saved, the opponents would not attack until then.
        if (WorldClock.IsInFuture(Data.LastEnemyAction))
            Data.LastEnemyAction = WorldClock.UtcNow;
        var hasAttacked = false;
        while (
            !AreEnemiesAtMaxCountries
            && Data.LastEnemyAction + GetAttackInterval() is var due
            && due <= WorldClock.UtcNow
        )
        {
            Data.LastEnemyAction = due;
            CaptureNext(due);
            hasAttacked = true;
        }
        if (AreEnemiesAtMaxCountries)
            Data.LastEnemyAction = WorldClock.UtcNow;
        Data.Save();
        return hasAttacked;
    }

    /// <summary>
    /// Returns the time until the next attack. The configuration contains it for certain numbers of opponents' countries. Between
    /// these numbers, it is interpolated.
    /// </summary>
    TimeSpan GetAttackInterval()
    {
        var (points, minutes) = (Config.EnemyCountryPoints, Config.AttackIntervalMinutesPoints);
        var count = Data.EnemyCountries.Count;
        for (var i = 0; i + 1 < points.Length; i++)
            if (points[i] <= count && count < points[i + 1])
                return TimeSpan.FromMinutes(
                    Maths.Lerp(
                        minutes[i],
                        minutes[i + 1],
                        (count - points[i]) / (points[i + 1] - points[i])
                    )
                );
        return TimeSpan.FromMinutes(minutes[^1]);
    }

    /// <summary>
    /// Lets the opponents take countries if they own fewer than the configured minimum. If the player is conquering one of
    /// theirs, only the part that is not filled yet counts.
    /// </summary>
    void TryReachMinimumCountries()
    {
        var minimum = Config.EnemyCountryPoints[0];
        for (var i = 0; i < minimum && CountEnemyCountries() < minimum; i++)
        {
            CaptureNext(WorldClock.UtcNow);
            Data.LastEnemyAction = WorldClock.UtcNow;
        }
    }

    float CountEnemyCountries() =>
        Data.EnemyCountries.Count
        - (
            journey.IsCurrentCountryOwnedByEnemy
                ? Data.CurrentCountryProgress / (float)JourneyDataModel.FullProgress
                : 0
        );

    /// <summary>Lets an opponent take the next country, in the order in which the player conquered them.</summary>
    void CaptureNext(DateTime time)
    {
        var order = Data.FinishedCountryOrder;
        var newest = Data.EnemyCountries is [.., var last] ? order.IndexOf(last) : -1;
        var code = order
            .Skip(newest + 1)
            .Concat(order.Take(newest + 1))
            .FirstOrDefault(code => !Data.EnemyCountries.Contains(code));
        if (code is null)
            return;
        Data.PlayerCountries.Remove(code);
        Data.EnemyCountries.Add(code);
        TrackingHelper.TrackJourneyCountryLost(code);
        var enemy = PickOrAddEnemy();
        enemy.Countries.Add(code);
        Data.LogIfEnabled($"{enemy.Name} took {code}");
        Data.PendingCaptures.Add(
            new()
            {
                Country = code,
                Profile = enemy,
                DateTime = time,
            }
        );
        if (Data.PendingCaptures.Count > JourneyDataModel.MaxPendingCaptures)
            Data.PendingCaptures.RemoveAt(0);
        Safely.Raise(CapturesChanged, code);
    }

    /// <summary>Returns a random opponent, or a new one if the player has defeated one.</summary>
    JourneyProfileModel PickOrAddEnemy()
    {
        var enemies = Data.EnemyProfiles;
        if (enemies.Count >= Config.InitialEnemyCount)
            return enemies.Find(_ => Dice.Game.Chance(Config.EnemyGetCountryChance / 100f))
                ?? enemies[^1];
        var enemy = new JourneyProfileModel(
            Profiles.GetRandomName(),
            Profiles.GetRandomProfilePictureId()
        );
        enemies.Add(enemy);
        return enemy;
    }

    /// <summary>Gives an opponent a country, unless another one owns it or the player is conquering it.</summary>
    void GiveCountryTo(string code, JourneyProfileModel enemy)
    {
        if (code == Data.CurrentCountryCode || Data.EnemyCountries.Contains(code))
            return;
        enemy.Countries.Add(code);
        Data.EnemyCountries.Insert(0, code);
        Data.PlayerCountries.Remove(code);
        Safely.Raise(CapturesChanged, code);
    }
}
