using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.Sdk;

namespace Tolva2.SeasonPass;

/// <summary>One mission of a season. How far it is stands in the store, under its own name and that of the season.</summary>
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
                .TryGet<CharactersManager>()
                ?.GetCharacterById(TolvaStorage.GetString(CharacterStorageKey));
        Resume(_savedProgress = TolvaStorage.GetInt(ProgressStorageKey));
    }

    public SeasonMissionKind Kind { get; }

    public SeasonMissionPeriodicity Periodicity { get; }

    /// <summary>Only what is done with this character counts, or only its cards.</summary>
    public CharacterModel? CharacterFilter { get; private set; }

    public bool Claimed => TolvaStorage.GetInt(ClaimedStorageKey) > 0;

    public bool IsClaimable => IsCompleted && !Claimed;

    /// <summary>Those whose cards it asks for may be complete by now.</summary>
    internal bool CanStillBeCompleted =>
        IsCompleted
        || !Kind.CountsGainedCards
        || Kind.GetEligibleCharacters().Any(CountsProgressOf);

    /// <summary>What it brings on the road, drawn once.</summary>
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

    /// <summary>Also says with whom.</summary>
    public override string GetDescription()
    {
        var deed = base.GetDescription();
        if (CharacterFilter is not { } character)
            return deed;
        LocalizationParametersController.SetParameter("CHARACTER_PARAMETER", character.Name);
        LocalizationParametersController.SetParameter("MISSION_PARAMETER", deed);
        return LocalizationManager.GetTranslation("SeasonPass/for_character");
    }

    protected internal override bool CountsProgressOf(CharacterModel? character) =>
        (CharacterFilter is null || character == CharacterFilter)
        && (Kind.Rarity is null || character?.Rarity == Kind.Rarity);

    /// <summary>Seven seconds are not over after six and a half.</summary>
    protected override int FixedPointToUnits(int parts) => parts / Precision;

    /// <summary>Crumbs of land are only written once they make a whole.</summary>
    protected override void OnProgressCommitted()
    {
        if (CurrentActual == _savedProgress)
            return;
        _savedProgress = CurrentActual;
        TolvaStorage.SetInt(ProgressStorageKey, _savedProgress);
    }

    /// <summary>Begins from nothing, for a character whom chance names where it needs one.</summary>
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

    /// <summary>Leaves nothing behind.</summary>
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
