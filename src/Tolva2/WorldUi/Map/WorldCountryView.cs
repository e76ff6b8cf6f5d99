using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>A country on the flat world map. Its colour and its markers show who owns it.</summary>
public sealed class WorldCountryView(MapCountryPlace place) : MapCountry(place)
{
    const float SecondsBetweenPicks = 0.09f;

    /// <summary>
    /// How far the player's colour can cover the current country, from 0 to 1, so that the player sees that some land is left.
    /// </summary>
    const float MaxShownProgress = 0.86f;

    WorldPickableCountryIndicatorView? _pick;
    DelayedCall? _appearing;
    WorldOpponentProfileView? _profile;
    WorldUpgradeIndicatorView? _upgrade;
    Colour _landColour = MapStyle.FreeLand;
    bool _isLocked;
    bool _isQuestMarked;

    public WorldV3PlayerModel? Owner { get; private set; }

    public override Picture? OwnerProfilePicture => Owner?.ProfilePicture;

    /// <param name="landColour">Colour of the land if an opponent owns it.</param>
    public void SetOwner(WorldV3PlayerModel? player, Colour landColour)
    {
        (Owner, _landColour) = (player, landColour);
        UpdateView();
    }

    /// <summary>Shows whether the country's continent is locked.</summary>
    public void SetLockedAsContinent(bool isLocked)
    {
        _isLocked = isLocked;
        UpdateView();
    }

    /// <summary>Plays the animation that unlocks the country together with its continent.</summary>
    public Task PlayUnlockAnimation()
    {
        _isLocked = false;
        return MapLand.Unlock(_landColour);
    }

    /// <summary>Marks the country as the one that the player is conquering.</summary>
    /// <param name="progress">How much of the country is filled, from 0 to 1.</param>
    public void MarkAsCurrent(float progress)
    {
        MapLand.Mark(Palette.Gold);
        if (Owner is not { IsLocalPlayer: true })
            MapLand.ShowPartlyFilled(Math.Min(progress, MaxShownProgress));
    }

    /// <summary>Marks the country as that of the active quest, unless it already is the current country.</summary>
    public void MarkAsQuest()
    {
        if (MapLand.IsMarked)
            return;
        MapLand.Mark(Palette.Danger);
        _isQuestMarked = true;
    }

    public void RemoveQuestMark()
    {
        if (_isQuestMarked)
            UpdateView();
    }

    /// <summary>Shows the country as free, before <see cref="PlayFillAnimation"/> fills it with the player's colour.</summary>
    public void PrepareFillAnimation() => MapLand.Show(MapStyle.FreeLand);

    /// <summary>Fills the country with the player's colour. Returns false if interrupted.</summary>
    public Task<bool> PlayFillAnimation() => MapLand.Fill();

    /// <summary>Marks the country as one that the player can choose. Countries with a higher index are marked later.</summary>
    public void ShowPickIndicator(int index)
    {
        _pick?.Object.Destroy();
        _pick = Owner is { } opponent
            ? AddMarker(new WorldOpponentCountryIndicatorView(this, opponent))
            : AddMarker(new WorldUncapturedCountryIndicatorView(this));
        _pick.SetVisible(false, instantly: true);
        MenuFocus.SetDefaultFocus(_pick);
        SetProfilePictureEnabled(false);
        _appearing = DelayedCall.After(index * SecondsBetweenPicks, Appear, owner: _pick);

        void Appear()
        {
            MapLand.Mark(Palette.Gold);
            _pick?.SetVisible(true);
            _pick?.StartIdleAnimation();
        }
    }

    /// <summary>Hides the marker of a country that the player could choose.</summary>
    /// <param name="isChosen">Whether the player has chosen this country. Its land then stays marked.</param>
    public void HidePickIndicator(bool isChosen = false)
    {
        if (_pick is null)
            return;
        _appearing?.Cancel();
        _pick.SetVisible(false);
        if (!isChosen)
            MapLand.Mark(null);
    }

    /// <summary>Shows or hides the face of the opponent who owns the country. The leader's newest country has a crown.</summary>
    public void SetProfilePictureEnabled(bool isEnabled)
    {
        if (Owner is { IsLocalPlayer: true })
            return;
        _profile?.Object.Destroy();
        _profile = null;
        if (Owner is null || _pick is not null || _isLocked || !isEnabled)
            return;
        _profile = AddMarker(new WorldOpponentProfileView(this));
        _profile.SetCrownEnabled(Owner.IsInLead && Owner.Countries[^1] == CountryModel);
    }

    /// <summary>Shows a flag on a country of the player.</summary>
    /// <param name="state">The country's upgrade level, or null if countries cannot be upgraded.</param>
    public void ShowUpgradeIndicator(WorldV3CountryUpgradeModel? state)
    {
        _upgrade?.Object.Destroy();
        _upgrade = AddMarker(new WorldUpgradeIndicatorView(this));
        if (state is not null)
            _upgrade.SetUpgradeState(state);
    }

    public void SetUpgradeIndicatorVisible(bool isVisible, bool instantly) =>
        _upgrade?.SetVisible(isVisible, instantly);

    public void SetHighlighted(bool isHighlighted) => _upgrade?.SetHighlighted(isHighlighted);

    /// <summary>Removes the owner and all markers of the country.</summary>
    public void Clear()
    {
        foreach (var marker in (ReadOnlySpan<MapPin?>)[_pick, _profile, _upgrade])
            marker?.Object.Destroy();
        _pick = null;
        _profile = null;
        _upgrade = null;
        SetOwner(null, MapStyle.FreeLand);
    }

    void UpdateView()
    {
        _isQuestMarked = false;
        if (_isLocked)
            MapLand.ShowLocked();
        else
            MapLand.Show(_landColour);
    }
}
