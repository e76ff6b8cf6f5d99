using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.Sdk;

namespace Tolva2.SeasonPass;

/// <summary>A mission of the current season. Its progress is saved separately for each season.</summary>
public sealed class SeasonMissionModel : MissionProgress
{
    readonly string _key;
    readonly string _rewardKey;
    int _savedProgress;

    public SeasonMissionModel(
        SeasonMissionKind kind,
        SeasonMissionPeriodicity periodicity,
        Season season,
        int goal
    )
    {
        (Kind, Periodicity) = (kind, periodicity);
        _key = $"spm_{kind.Name}_{periodicity}_{season.Year}_{season.Index}";
        _rewardKey = $"spm_rwrd_{(int)periodicity}_{kind.NumericId}";
        Mission = kind.Mission;
        TargetActual = goal;
        if (kind.NamesCharacter)
            CharacterFilter = ServiceController
                .Get<CharactersManager>()
                .GetCharacterById(TolvaStorage.GetString(CharacterStorageKey));
        Resume(_savedProgress = TolvaStorage.GetInt(ProgressStorageKey));
    }

    public SeasonMissionKind Kind { get; }

    public SeasonMissionPeriodicity Periodicity { get; }

    /// <summary>The only character whose matches or cards count for the mission, or null if all characters count.</summary>
    public CharacterModel? CharacterFilter { get; private set; }

    public bool Claimed => TolvaStorage.GetInt(ClaimedStorageKey) > 0;

    public bool IsClaimable => IsCompleted && !Claimed;

    /// <summary>Whether the mission can be completed. If it is about cards, its characters may have them all by now.</summary>
    internal bool CanStillBeCompleted =>
        IsCompleted
        || !Kind.CountsGainedCards
        || Kind.GetEligibleCharacters().Any(CountsProgressOf);

    /// <summary>How many shells the mission brings. The number is random, and saved when it is read for the first time.</summary>
    public int Reward
    {
        get
        {
            if (TolvaStorage.GetInt(_rewardKey) is > 0 and var reward)
                return reward;
            TolvaStorage.SetInt(_rewardKey, RollReward());
            return TolvaStorage.GetInt(_rewardKey);
        }
    }

    string ProgressStorageKey => $"{_key}_progress";

    string ClaimedStorageKey => $"{_key}_claimed";

    string CharacterStorageKey => $"spm_char_{Kind.Name}_{Periodicity}";

    /// <summary>Returns the task, with the name of the character if the mission is about one.</summary>
    public override string GetDescription()
    {
        var description = base.GetDescription();
        if (CharacterFilter is not { } character)
            return description;
        LocalizationParametersController.SetParameter("CHARACTER_PARAMETER", character.Name);
        LocalizationParametersController.SetParameter("MISSION_PARAMETER", description);
        return LocalizationManager.GetTranslation(
            Kind.CountsGainedCards ? "SeasonPass/cards_of_character" : "SeasonPass/for_character"
        );
    }

    protected internal override bool CountsProgressOf(CharacterModel? character) =>
        (CharacterFilter is null || character == CharacterFilter)
        && (Kind.Rarity is null || character?.Rarity == Kind.Rarity);

    /// <summary>Rounds down, so that a mission of seven seconds is not completed after six and a half.</summary>
    protected override int FixedPointToUnits(int parts) => parts / Precision;

    /// <summary>Saves the progress, but only if it has grown by a whole unit, such as a percent of land.</summary>
    protected override void OnProgressCommitted()
    {
        if (CurrentActual == _savedProgress)
            return;
        _savedProgress = CurrentActual;
        TolvaStorage.SetInt(ProgressStorageKey, _savedProgress);
    }

    /// <summary>Starts the mission without progress. If it is about one character, picks a random one.</summary>
    internal void Restart()
    {
        if (Kind.NamesCharacter)
        {
            CharacterFilter = Dice.Game.Pick([.. Kind.GetEligibleCharacters()]);
            TolvaStorage.SetString(CharacterStorageKey, CharacterFilter.Id);
        }
        Resume(_savedProgress = 0);
        Forget();
    }

    internal void MarkClaimed()
    {
        TolvaStorage.SetInt(ClaimedStorageKey, 1);
        TolvaStorage.DeleteKey(_rewardKey);
    }

    /// <summary>Deletes the saved progress, the reward and the fact that it was claimed.</summary>
    internal void Forget()
    {
        foreach (
            var key in (ReadOnlySpan<string>)[ProgressStorageKey, ClaimedStorageKey, _rewardKey]
        )
            TolvaStorage.DeleteKey(key);
    }

    int RollReward()
    {
        var config = FeatureManager.Configuration.SeasonPass.Config;
        var range = Periodicity switch
        {
            SeasonMissionPeriodicity.Daily => config.DailyMissionReward,
            SeasonMissionPeriodicity.Weekly => config.WeeklyMissionReward,
            _ => config.SeasonMissionReward,
        };
        var (least, most, step) = (range[0], range[1], Math.Max(1, range[2]));
        return least
            + step
                * (int)MathF.Round(Dice.Game.Between(0, Math.Max(0, most - least) / (float)step));
    }
}
