using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Sdk;

namespace Tolva2.SeasonPass;

/// <summary>
/// Manages the player's shells, milestones and rewards on the season road. A reward is given and marked as claimed in the same
/// frame, so that the player cannot lose it or get it twice if the game ends.
/// </summary>
[UnusedInGame(
    nameof(CurrencyCountUpdated),
    nameof(NextMilestoneUpdated),
    nameof(MilestoneRewardClaimed),
    Reason = "the screen of the season road reads these values when it needs them"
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

    /// <summary>Raised when the player has joined the season road for the first time.</summary>
    public event Action? SeasonPassFtueValidation;

    /// <summary>
    /// Raised when the player has got the last rewards of an ended season, and the road of the current one begins.
    /// </summary>
    public event Action? SeasonBegun;

    /// <summary>Raised with the number of shells towards the next milestone, and with its change.</summary>
    public event Action<int, int>? CurrencyCountUpdated;
    public event Action<int>? NextMilestoneUpdated;
    public event Action? ClaimableRewardsCountUpdated;

    /// <summary>Raised when a reward was claimed, with its milestone and with true if it was the second (premium) one.</summary>
    public event Action<int, bool>? MilestoneRewardClaimed;

    public MilestoneRoad Road { get; } = new(Feature.Config);

    /// <summary>Whether the season road is available, because the player has conquered enough countries.</summary>
    public static bool IsEnabled =>
        Feature.IsEnabled
        && ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount
            >= Feature.Config.CountriesCompletionBeforeUnlock;

    /// <summary>Whether the player has joined the season road, which happens when they open its screen.</summary>
    public bool FtueValidated => TolvaStorage.GetInt(JoinedKey) > 0;

    /// <summary>The season of the player's road. An ended season stays until the player has collected its rewards.</summary>
    public Season Season =>
        HasSavedRoad ? Season.At(TolvaStorage.GetDate(SessionKey)) : TodaysSeason;

    /// <summary>The season that begins as soon as the player has collected the rewards of an ended one.</summary>
    public Season TodaysSeason => Season.At(_time.Get().LocalNow);

    /// <summary>Whether the season of the player's road has ended, but the player has not collected its rewards yet.</summary>
    public bool PendingSeasonEnding => Season.IsBefore(TodaysSeason);

    public DateTime CurrentSeasonEnd => Season.End;

    public bool IsEarlyAccessPeriod => Season.IsEarlyAccess(_time.Get().LocalNow);

    /// <summary>The milestone that the player reaches next. Milestone 0 is reached from the start.</summary>
    public int NextMilestone
    {
        get => TolvaStorage.GetInt(MilestoneKey, 1);
        private set => TolvaStorage.SetInt(MilestoneKey, value);
    }

    /// <summary>How many shells the player has towards the next milestone.</summary>
    public int CurrencyCount
    {
        get => TolvaStorage.GetInt(ResourceKey);
        private set => TolvaStorage.SetInt(ResourceKey, value);
    }

    public bool IsRoadComplete => NextMilestone > Road.LastMilestone;

    public int NextMilestoneGoal => Road.ResourceGoalForMilestone(NextMilestone);

    /// <summary>The player's progress from the last milestone to the next one, from 0 to 1.</summary>
    public float NextMilestoneFraction =>
        Math.Clamp((float)CurrencyCount / NextMilestoneGoal, 0, 1);

    /// <summary>Number of rewards that the player can claim. The experience after the last milestone counts as one.</summary>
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

    static bool HasSavedRoad => TolvaStorage.HasKey(SessionKey);

    public void OnServiceInitialize()
    {
        if (FtueValidated)
            StartSessionUnlessSeasonEnded();
    }

    /// <summary>
    /// Saves today's date, which determines the season of the player's road. A season that has ended keeps its date until the
    /// player has collected its rewards. If the clock was set back by more than a season, the road moves to today's season.
    /// </summary>
    public void StartSessionUnlessSeasonEnded()
    {
        if (!HasSavedRoad)
            CreateBlankProgress();
        else if (TodaysSeason == Season || TodaysSeason.Next.IsBefore(Season))
            MarkSessionStarted();
    }

    /// <summary>Lets the player join the season road. Has no effect if they have already joined.</summary>
    public void MarkFtueValidated()
    {
        if (FtueValidated)
            return;
        TolvaStorage.SetInt(JoinedKey, 1);
        CreateBlankProgress();
        Safely.Raise(SeasonPassFtueValidation);
    }

    /// <summary>Starts the road of the current season. Call this when the player has got all rewards of the ended one.</summary>
    public void MarkSeasonEnded()
    {
        if (!PendingSeasonEnding)
            return;
        CreateBlankProgress();
        Safely.Raise(SeasonBegun);
    }

    /// <summary>Adds shells, the points of the season road, and moves the player past all milestones that they reach.</summary>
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

    /// <summary>Moves the player to the next milestone and takes its shells. Testers can do this with too few shells.</summary>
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

    /// <summary>Returns the character that gets the cards of this reward.</summary>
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

    /// <summary>Returns the coins for cards that no character needs. They are at least as many as in a usual reward.</summary>
    public CurrencyAmount GetCardReplacement(CardAmount cards, RewardCharacterId receiver)
    {
        var (paid, usual) = (
            _economy.Get().GetTap(receiver.TapId) * cards.Quantity,
            _economy.Get().GetTap(MinCardReplacementTapId)
        );
        return paid.Quantity > usual.Quantity ? paid : usual;
    }

    /// <summary>Gives the player a reward. Returns false if its milestone is not reached, or if it was already claimed.</summary>
    /// <param name="flightSource">Element at which the animation of the reward starts.</param>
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

    /// <summary>Gives the player all rewards that they have reached but not claimed.</summary>
    public void ClaimRemainingRewards(Element flightSource)
    {
        for (var milestone = 0; milestone <= Road.LastMilestone; milestone++)
        {
            ClaimReward(milestone, premium: false, flightSource);
            ClaimReward(milestone, premium: true, flightSource);
        }
        ClaimStarsRewards(flightSource);
    }

    /// <summary>Returns the experience for all shells after the last milestone, or 0 if they are too few.</summary>
    public int GetStarsRoadCumulatedGain()
    {
        if (!IsRoadComplete)
            return 0;
        var steps = CurrencyCount / NextMilestoneGoal;
        return steps * GetReward(NextMilestone, premium: true).CurrencyReward.Quantity;
    }

    /// <summary>Exchanges shells after the last milestone for experience. Returns false if they are too few.</summary>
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

    /// <summary>Returns a number in which the bit of each claimed milestone is 1.</summary>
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
        SeasonPrizeGranter.GrantPrize(amount, Placement.season_pass_milestone, flightSource);

    void RaiseClaimableRewardsCountUpdated() => Safely.Raise(ClaimableRewardsCountUpdated);
}
