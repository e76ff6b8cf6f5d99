using Tolva2.Audio;
using Tolva2.Journey;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>A country on the globe. What the player owns bears a flag, what an enemy owns the enemy's face.</summary>
public sealed class JourneyCountryView : MapCountry
{
    JourneyOwnerModel _owner = JourneyOwnerModel.Nobody;
    Colour _ground = MapStyle.Neutral;
    WorldUpgradeIndicatorView? _flag;
    WorldOpponentProfileView? _face;
    JourneyCountryNameView? _name;
    CountryScenery _props = null!;
    bool _isCurrent;
    bool _isPreparedForArrival;

    /// <summary>Through which it is seen.</summary>
    public required Camera Camera { get; init; }

    public override Picture? OwnerProfilePicture => _owner.Profile?.ProfilePicture;

    /// <param name="progress">How far the player has filled it, from 0 to 1, if it is the current one.</param>
    public void Show(JourneyOwnerModel owner, float? progress = null)
    {
        var ground = GetLandColour(owner);
        var isSame =
            (owner, ground) == (_owner, _ground)
            && progress is null
            && !_isCurrent
            && !_isPreparedForArrival;
        (_owner, _ground, _isCurrent, _isPreparedForArrival) = (
            owner,
            ground,
            progress is not null,
            false
        );
        if (isSame)
            return;
        MapLand.Show(ground);
        SetNameEnabled(false);
        _props.Enabled = owner.Type == JourneyOwnerTypes.Player && !_isCurrent;
        ReplaceOrRemoveMarker(ref _flag, owner.Type == JourneyOwnerTypes.Player && !_isCurrent);
        ReplaceOrRemoveMarker(ref _face, owner.Type == JourneyOwnerTypes.Opponent && !_isCurrent);
        if (progress is not { } filled)
            return;
        MapLand.ShowPartlyFilled(MapStyle.Own, filled);
        MapLand.RaiseOrLower(true);
    }

    /// <summary>Its markers make room for the character that comes.</summary>
    public void PrepareForPlayerArrival()
    {
        _isPreparedForArrival = true;
        MapLand.RaiseOrLower(true);
        SetMarkersVisible(false);
    }

    /// <summary>From afar the markers would hide the globe.</summary>
    public void SetMarkersVisible(bool isVisible)
    {
        isVisible &= !_isPreparedForArrival;
        _flag?.SetVisible(isVisible);
        _face?.SetVisible(isVisible);
    }

    /// <summary>Somebody's country says its name when it is tapped, and no longer when another one is.</summary>
    public void OnCountrySelected(string code)
    {
        var isSelected =
            code == CountryModel.Code && _owner.Type != JourneyOwnerTypes.Neutral && !_isCurrent;
        if (isSelected == _name is not null)
            return;
        SetNameEnabled(isSelected);
        MapLand.RaiseOrLower(isSelected);
        if (isSelected)
            Feedback.Play(HapticGroups.UiSmallImpact);
    }

    /// <summary>What happens next does not happen there.</summary>
    public void LowerLand() => MapLand.RaiseOrLower(false);

    /// <summary>People come to live there.</summary>
    public void GrowScenery() => _props.GrowAroundFlag();

    /// <summary>The flag of a new conquest is rammed into the ground.</summary>
    public Task PlantFlag()
    {
        ReplaceOrRemoveMarker(ref _flag, isNeeded: true);
        _flag!.SetHighlighted(true);
        return _flag.PlayFlagPlantingAnimation();
    }

    public void SetNameEnabled(bool isEnabled)
    {
        _name?.HideAndDestroy();
        _name = isEnabled ? AddMarker<JourneyCountryNameView>() : null;
    }

    protected override void OnCreated() => _props = Object.Add(new CountryScenery(this, Camera));

    /// <summary>Each enemy keeps one colour, whoever else is in the league.</summary>
    static Colour GetLandColour(JourneyOwnerModel owner) =>
        owner switch
        {
            { Type: JourneyOwnerTypes.Player } => MapStyle.Own,
            { Profile: { } enemy } => MapStyle.GetOpponentColour(enemy.Name.Sum(letter => letter)),
            _ => MapStyle.Neutral,
        };

    void ReplaceOrRemoveMarker<T>(ref T? marker, bool isNeeded)
        where T : WorldAbstractIndicatorView, new()
    {
        marker?.Object.Destroy();
        marker = isNeeded ? AddMarker<T>() : null;
    }
}
