using Tolva2.Audio;
using Tolva2.Journey;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>A country on the globe. It has a flag if the player owns it, or the face of the opponent who owns it.</summary>
public sealed class JourneyCountryView(MapCountryPlace place) : MapCountry(place)
{
    readonly CountryPlants _plants = place.SceneObject.Add(
        new CountryPlants(place) { Enabled = false, RenderQueue = MapRenderQueues.Effects }
    );

    JourneyOwnerModel _owner = JourneyOwnerModel.Nobody;
    Colour _landColour = MapStyle.FreeLand;
    WorldUpgradeIndicatorView? _flag;
    WorldOpponentProfileView? _face;
    JourneyCountryNameView? _name;
    bool _isCurrent;
    bool _isPreparedForArrival;

    public override Picture? OwnerProfilePicture => _owner.Profile?.ProfilePicture;

    /// <summary>Shows who owns the country.</summary>
    /// <param name="progress">How much of the country is filled, from 0 to 1. Null if it is not the current country.</param>
    public void Show(JourneyOwnerModel owner, float? progress = null)
    {
        var landColour = GetLandColour(owner);
        var isSame =
            (owner, landColour) == (_owner, _landColour)
            && progress is null
            && !_isCurrent
            && !_isPreparedForArrival;
        _owner = owner;
        _landColour = landColour;
        _isCurrent = progress is not null;
        _isPreparedForArrival = false;
        if (isSame)
            return;
        MapLand.Show(landColour);
        SetNameVisible(false);
        var isOwnedByPlayer = owner.Type == JourneyOwnerTypes.Player && !_isCurrent;
        var isOwnedByOpponent = owner.Type == JourneyOwnerTypes.Opponent && !_isCurrent;
        _plants.Enabled = isOwnedByPlayer;
        ReplaceMarker(ref _flag, isOwnedByPlayer ? new(this) : null);
        ReplaceMarker(ref _face, isOwnedByOpponent ? new(this) : null);
        if (progress is not { } filled)
            return;
        MapLand.ShowPartlyFilled(filled);
        MapLand.Mark(Palette.Gold);
    }

    /// <summary>Marks the country and hides its flag or face, because the player's character is about to arrive.</summary>
    public void PrepareForPlayerArrival()
    {
        _isPreparedForArrival = true;
        MapLand.Mark(Palette.Gold);
        SetMarkersVisible(false);
    }

    /// <summary>Shows or hides the flag or face. If the player's character is arriving, they stay hidden.</summary>
    public void SetMarkersVisible(bool isVisible)
    {
        isVisible &= !_isPreparedForArrival;
        _flag?.SetVisible(isVisible);
        _face?.SetVisible(isVisible);
    }

    /// <summary>
    /// Called with the code of the country that the player clicked, or an empty string. Shows the name of this country if it is
    /// the clicked one and has an owner. Otherwise hides the name.
    /// </summary>
    public void OnCountrySelected(string code)
    {
        var isSelected =
            code == CountryModel.Code && _owner.Type != JourneyOwnerTypes.Neutral && !_isCurrent;
        if (isSelected == _name is not null)
            return;
        SetNameVisible(isSelected);
        MapLand.Mark(isSelected ? Palette.Gold : default(Colour?));
        if (!isSelected)
            return;
        // The name covers the flag or face, which then loses the focus.
        MenuFocus.SetDefaultFocus(_name!);
        Feedback.Play(HapticGroups.UiSmallImpact);
    }

    /// <summary>Removes the mark after the celebration of the conquest. The next country will be marked instead.</summary>
    public void RemoveMark() => MapLand.Mark(null);

    /// <summary>Plays the animation that plants the player's flag after a conquest, then lets plants grow around it.</summary>
    public async Task PlantFlag()
    {
        ReplaceMarker(ref _flag, new(this));
        _flag!.SetHighlighted(true);
        await _flag.PlayFlagPlantingAnimation();
        _plants.Grow();
    }

    public void SetNameVisible(bool isVisible)
    {
        _name?.HideAndDestroy();
        _name = isVisible ? AddMarker(new JourneyCountryNameView(this)) : null;
    }

    /// <summary>
    /// Returns the colour for an owner's land. It depends on an opponent's name, so that it stays the same when other opponents
    /// come or go.
    /// </summary>
    static Colour GetLandColour(JourneyOwnerModel owner) =>
        owner switch
        {
            { Type: JourneyOwnerTypes.Player } => MapStyle.Own,
            { Profile: { } enemy } => MapStyle.GetOpponentColour(enemy.Name.Sum(letter => letter)),
            _ => MapStyle.FreeLand,
        };

    void ReplaceMarker<T>(ref T? marker, T? newMarker)
        where T : WorldAbstractIndicatorView
    {
        marker?.Object.Destroy();
        marker = newMarker is null ? null : AddMarker(newMarker);
    }
}
