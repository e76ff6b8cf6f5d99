using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.SeasonPass;

/// <summary>
/// Leads the player along the road of the season. Nothing of it is kept in memory: a reward and the mark that it was taken
/// are stored in the same moment, so that the game may end at any time.
/// </summary>
[UnusedInGame(
    nameof(CurrencyCountUpdated),
    nameof(NextMilestoneUpdated),
    nameof(MilestoneRewardClaimed),
    Reason = "the road is shown anew when its screen opens"
)]
public sealed class SeasonPassManager : IService
{
    const string MinCardReplacementTapId = "co_14";
    const string JoinedKey = "sp_ftue";
    const string SessionKey = "sp_update_time";
    const string MilestoneKey = "sp_reached_milestone";
    const string ResourceKey = "sp_rsc_count";
    const string ClaimedFreeKey = "sp_claimed_free";
    const string ClaimedPremiumKey = "sp_claimed_premium";

    readonly CachedService<ITimeController> _time = new();
    readonly CachedService<EconomyController> _economy = new();
    readonly CachedService<CharactersManager> _characters = new();

    /// <summary>The player has joined, and the first road begins.</summary>
    public event Action? SeasonPassFtueValidation;

    /// <summary>The ended season was collected, and the road of the new one begins.</summary>
    public event Action? SeasonBegun;

    /// <summary>What the player has towards the next milestone now, and by how much that changed.</summary>
    public event Action<int, int>? CurrencyCountUpdated;
    public event Action<int>? NextMilestoneUpdated;
    public event Action? ClaimableRewardsCountUpdated;

    /// <summary>A milestone, and which of its two rewards was given.</summary>
    public event Action<int, bool>? MilestoneRewardClaimed;

    public MilestoneRoad Road { get; } = new(Feature.Config);

    /// <summary>The pass opens with some countries.</summary>
    public static bool IsEnabled =>
        Feature.IsEnabled
        && ServiceController.TryGet<WorldJourneyAdapter>()?.TotalCountriesConqueredCount
            >= Feature.Config.CountriesCompletionBeforeUnlock;

    /// <summary>The player has joined.</summary>
    public bool FtueValidated => TolvaStorage.GetInt(JoinedKey) > 0;

    /// <summary>The season of the road: one that has ended stays until the player has collected it.</summary>
    public Season Season =>
        HasSavedRoad ? Season.At(TolvaStorage.GetDate(SessionKey)) : TodaysSeason;

    /// <summary>The season of the road is over, and waits to be collected.</summary>
    public bool PendingSeasonEnding => Season.IsBefore(TodaysSeason);

    public DateTime CurrentSeasonEnd => Season.End;

    public bool IsEarlyAccessPeriod => Season.IsEarlyAccess(_time.Get().LocalNow);

    /// <summary>The milestone to be reached next. Milestone 0 is reached from the start.</summary>
    public int NextMilestone
    {
        get => TolvaStorage.GetInt(MilestoneKey, 1);
        private set => TolvaStorage.SetInt(MilestoneKey, value);
    }

    /// <summary>What the player has towards the next milestone.</summary>
    public int CurrencyCount
    {
        get => TolvaStorage.GetInt(ResourceKey);
        private set => TolvaStorage.SetInt(ResourceKey, value);
    }

    public bool IsRoadComplete => NextMilestone > Road.LastMilestone;

    public int NextMilestoneGoal => Road.ResourceGoalForMilestone(NextMilestone);

    /// <summary>From 0 to 1 on the way to the next milestone.</summary>
    public float NextMilestoneFraction =>
        Math.Clamp((float)CurrencyCount / NextMilestoneGoal, 0, 1);

    /// <summary>Reached and not taken yet. All that the machine holds counts as one.</summary>
    public int ClaimableRewardsCount
    {
        get
        {
            if (!FtueValidated)
                return 0;
            var reached = Math.Min(NextMilestone, Road.LastMilestone + 1);
            var taken =
                CountClaimedRewards(ClaimedFreeKey) + CountClaimedRewards(ClaimedPremiumKey);
            return 2 * reached - taken + (GetStarsRoadCumulatedGain() > 0 ? 1 : 0);
        }
    }

    static Feature<SeasonPassConfig> Feature => FeatureManager.Configuration.SeasonPass;

    Season TodaysSeason => Season.At(_time.Get().LocalNow);

    static bool HasSavedRoad => TolvaStorage.HasKey(SessionKey);

    public void OnServiceInitialize()
    {
        if (FtueValidated)
            StartSessionUnlessSeasonEnded();
    }

    /// <summary>
    /// The road belongs to the season of its last session. Where the clock was set back by more than a season, it goes on in
    /// that of today: nobody waits for years.
    /// </summary>
    public void StartSessionUnlessSeasonEnded()
    {
        if (!HasSavedRoad)
            CreateBlankProgress();
        else if (TodaysSeason == Season || TodaysSeason.Next.IsBefore(Season))
            MarkSessionStarted();
    }

    /// <summary>The player joins.</summary>
    public void MarkFtueValidated()
    {
        if (FtueValidated)
            return;
        TolvaStorage.SetInt(JoinedKey, 1);
        CreateBlankProgress();
        Safely.Raise(SeasonPassFtueValidation);
    }

    /// <summary>The player has collected the ended season, and goes on with the new one.</summary>
    public void MarkSeasonEnded()
    {
        if (!PendingSeasonEnding)
            return;
        CreateBlankProgress();
        Safely.Raise(SeasonBegun);
    }

    /// <summary>Adds what missions bring, and reaches as many milestones as that is enough for.</summary>
    public void GainSeasonResource(int gain)
    {
        CurrencyCount += gain;
        Safely.Raise(CurrencyCountUpdated, CurrencyCount, gain);
        if (IsRoadComplete || CurrencyCount < NextMilestoneGoal)
            TrackingHelper.TrackSeasonCurrencyCount(CurrencyCount);
        while (!IsRoadComplete && CurrencyCount >= NextMilestoneGoal)
            NextMilestoneReached();
        if (IsRoadComplete)
            RaiseClaimableRewardsCountUpdated();
    }

    /// <summary>Pays the next milestone, as far as the player can.</summary>
    public void NextMilestoneReached()
    {
        if (IsRoadComplete)
            return;
        var (milestone, goal) = (NextMilestone, NextMilestoneGoal);
        CurrencyCount = Math.Max(0, CurrencyCount - goal);
        NextMilestone = milestone + 1;
        TrackingHelper.TrackSeasonMilestoneReached(
            Season.Index,
            milestone,
            Season.GetDaysSinceStart(_time.Get().LocalNow)
        );
        TrackingHelper.TrackSeasonCurrencyCount(CurrencyCount);
        Safely.Raise(NextMilestoneUpdated, NextMilestone);
        Safely.Raise(CurrencyCountUpdated, CurrencyCount, -goal);
        RaiseClaimableRewardsCountUpdated();
    }

    public SeasonPassMilestoneReward GetReward(int milestone, bool premium) =>
        Road.GetReward(milestone, premium, Season);

    /// <summary>Who receives the cards of this reward.</summary>
    public RewardCharacterId CharacterForReward(int milestone, bool premium) =>
        RewardCharacterPicker.CharacterForReward(
            Season,
            milestone,
            premium,
            GetReward(milestone, premium).CardReward.Rarity
        );

    public bool IsMilestoneClaimed(int milestone, bool premium) =>
        milestone <= Road.LastMilestone
        && (LoadClaimedMilestoneBits(GetClaimedStorageKey(premium)) >> milestone & 1) == 1;

    /// <summary>What there is for cards that nobody receives: no less than the coins of other milestones.</summary>
    public CurrencyAmount GetCardReplacement(CardAmount cards, RewardCharacterId receiver)
    {
        var (paid, usual) = (
            _economy.Get().GetTap(receiver.TapId) * cards.Quantity,
            _economy.Get().GetTap(MinCardReplacementTapId)
        );
        return paid.Quantity > usual.Quantity ? paid : usual;
    }

    /// <summary>Gives a reward that was reached, once; answers whether that was still to do.</summary>
    /// <param name="flightSource">Where it is seen to come from.</param>
    public bool ClaimReward(int milestone, bool premium, Element flightSource)
    {
        if (milestone >= NextMilestone || IsMilestoneClaimed(milestone, premium))
            return false;
        var key = GetClaimedStorageKey(premium);
        TolvaStorage.SetString(key, $"{(long)(LoadClaimedMilestoneBits(key) | 1UL << milestone)}");
        var reward = GetReward(milestone, premium);
        if (reward.IsCardReward)
            GrantCards(reward.CardReward, CharacterForReward(milestone, premium), flightSource);
        else
            GrantReward(reward.CurrencyReward, flightSource);
        TrackingHelper.TrackSeasonRewardClaimed(
            Season.Index,
            milestone,
            premium,
            reward.IsCardReward,
            PendingSeasonEnding
        );
        Safely.Raise(MilestoneRewardClaimed, milestone, premium);
        RaiseClaimableRewardsCountUpdated();
        return true;
    }

    /// <summary>Gives all that was reached and not taken yet.</summary>
    /// <inheritdoc cref="ClaimReward"/>
    public void ClaimRemainingRewards(Element flightSource)
    {
        for (var milestone = 0; milestone <= Road.LastMilestone; milestone++)
        {
            ClaimReward(milestone, premium: false, flightSource);
            ClaimReward(milestone, premium: true, flightSource);
        }
        ClaimStarsRewards(flightSource);
    }

    /// <summary>The experience for all that the player has beyond the road.</summary>
    public int GetStarsRoadCumulatedGain()
    {
        if (!IsRoadComplete)
            return 0;
        var steps = CurrencyCount / NextMilestoneGoal;
        return steps * GetReward(NextMilestone, premium: true).CurrencyReward.Quantity;
    }

    /// <summary>Turns whatever is beyond the road into experience; answers whether that was enough for any.</summary>
    public bool ClaimStarsRewards(Element flightSource)
    {
        var gain = GetStarsRoadCumulatedGain();
        if (gain == 0)
            return false;
        var steps = CurrencyCount / NextMilestoneGoal;
        var spent = steps * NextMilestoneGoal;
        for (var i = 0; i < steps; i++)
            TrackingHelper.TrackSeasonRewardClaimed(
                Season.Index,
                NextMilestone + i,
                isPremium: true,
                isCards: false,
                PendingSeasonEnding
            );
        CurrencyCount -= spent;
        NextMilestone += steps;
        GrantReward(new(Currency.XP, gain), flightSource);
        Safely.Raise(NextMilestoneUpdated, NextMilestone);
        Safely.Raise(CurrencyCountUpdated, CurrencyCount, -spent);
        TrackingHelper.TrackSeasonCurrencyCount(CurrencyCount);
        RaiseClaimableRewardsCountUpdated();
        return true;
    }

    static string GetClaimedStorageKey(bool premium) =>
        premium ? ClaimedPremiumKey : ClaimedFreeKey;

    /// <summary>A bit for each milestone.</summary>
    static ulong LoadClaimedMilestoneBits(string storageKey) =>
        (ulong)TolvaStorage.GetLong(storageKey);

    static int CountClaimedRewards(string storageKey) =>
        BitOperations.PopCount(LoadClaimedMilestoneBits(storageKey));

    void CreateBlankProgress()
    {
        (NextMilestone, CurrencyCount) = (1, 0);
        TolvaStorage.SetString(ClaimedFreeKey, "0");
        TolvaStorage.SetString(ClaimedPremiumKey, "0");
        MarkSessionStarted();
        TrackingHelper.TrackSeasonCurrencyCount(CurrencyCount);
    }

    void MarkSessionStarted() => TolvaStorage.SetDate(SessionKey, _time.Get().LocalNow);

    void GrantCards(CardAmount cards, RewardCharacterId receiver, Element flightSource)
    {
        if (_characters.Get().GetCharacterById(receiver.CharacterId) is { } character)
            _characters.Get().AddCharacterCardCount(character, cards.Quantity, flightSource);
        else
            GrantReward(GetCardReplacement(cards, receiver), flightSource);
    }

    static void GrantReward(CurrencyAmount amount, Element flightSource) =>
        SeasonPrizes.GrantPrize(amount, Placement.season_pass_milestone, flightSource);

    void RaiseClaimableRewardsCountUpdated() => Safely.Raise(ClaimableRewardsCountUpdated);
}
