using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>A country on the map: its colour says whose it is, and markers stand over it.</summary>
public sealed class WorldCountryView : Component
{
    const float SecondsBetweenPicks = 0.09f;

    MapLand _land = null!;
    WorldMapInputController _hand = null!;
    WorldCountryIndicatorView? _pick;
    WorldOpponentProfileView? _profile;
    WorldUpgradeIndicatorView? _upgrade;
    bool _isLocked;

    public required WorldV3CountryModel CountryModel { get; init; }

    public WorldV3PlayerModel? Owner { get; private set; }

    public CountryShape Shape => _land.Shape;

    /// <summary>Puts a country on the map. The markers over it stand in the hand.</summary>
    public static WorldCountryView Make(
        WorldV3CountryModel country,
        CountryShape shape,
        SceneObject map,
        WorldMapInputController hand
    )
    {
        var view = new SceneObject(country.Name, map).Add(
            new WorldCountryView { CountryModel = country }
        );
        (view._land, view._hand) = (new(view.Object, shape), hand);
        return view;
    }

    /// <summary>Where markers and characters stand.</summary>
    public Vector2 GetCenterPosition() => CountryModel.Position;

    public bool Contains(Vector2 place) => _land.Shape.Contains(place);

    public void SetOwner(WorldV3PlayerModel? player)
    {
        Owner = player;
        UpdateView();
    }

    /// <summary>A country of a locked continent lies under water; once unlocked it comes up.</summary>
    public async Task SetLockedAsContinent(bool isLocked, bool instantly = true)
    {
        _isLocked = isLocked;
        if (instantly)
            UpdateView();
        else
            await _land.ComeUp(MapLook.ColourOf(Owner));
    }

    /// <summary>Before a conquest is shown the country looks as if it were nobody's.</summary>
    public void PrepareFillAnimation() => _land.Show(MapLook.Neutral);

    public Task<bool> PlayFillAnimation() => _land.Fill(Palette.You);

    /// <summary>Marks the country as one to choose; those with a higher index appear later.</summary>
    public void ShowPickIndicator(int index)
    {
        _pick?.Object.Destroy();
        _pick = Owner is null
            ? Mark<WorldUncapturedCountryIndicatorView>()
            : Mark<WorldOpponentCountryIndicatorView>();
        _pick.SetVisible(false, instantly: true);
        SetProfilePictureEnabled(false);
        Call.After(index * SecondsBetweenPicks, Appear, owner: _pick);

        void Appear()
        {
            _land.StandOut(true);
            _pick?.SetVisible(true);
            _pick?.StartIdleAnimation();
        }
    }

    public void SetPressed(bool isPressed) => _land.SetPressed(isPressed);

    public void HidePickIndicator()
    {
        if (_pick is null)
            return;
        _pick.SetVisible(false);
        _land.StandOut(false);
    }

    /// <summary>Shows who the opponent is that owns the country. The newest one of the leader wears the crown.</summary>
    public void SetProfilePictureEnabled(bool isEnabled)
    {
        if (Owner is { IsLocalPlayer: true })
            return;
        _profile?.Object.Destroy();
        _profile = null;
        if (Owner is null || _pick is not null || _isLocked || !isEnabled)
            return;
        _profile = Mark<WorldOpponentProfileView>();
        _profile.SetCrownEnabled(Owner.IsInLead && Owner.Countries[^1] == CountryModel);
    }

    /// <summary>Plants the flag of the country there.</summary>
    public void ShowUpgradeIndicator()
    {
        _upgrade?.Object.Destroy();
        _upgrade = Mark<WorldUpgradeIndicatorView>();
    }

    public void SetUpgradeIndicatorVisible(bool isVisible, bool instantly) =>
        _upgrade?.SetVisible(isVisible, instantly);

    public void SetHighlighted(bool isHighlighted) => _upgrade?.SetHighlighted(isHighlighted);

    /// <summary>Nobody's, with nothing over it.</summary>
    public void Clear()
    {
        foreach (var marker in (ReadOnlySpan<WorldPin?>)[_pick, _profile, _upgrade])
            marker?.Object.Destroy();
        (_pick, _profile, _upgrade) = (null, null, null);
        SetOwner(null);
    }

    void UpdateView() => _land.Show(MapLook.ColourOf(Owner), _isLocked);

    T Mark<T>()
        where T : WorldAbstractIndicatorView, new()
    {
        var marker = Element.New<T>(CountryModel.Code);
        marker.Spot = GetCenterPosition().WithZ(0);
        marker.Click += () => _hand.ClickOn(this);
        marker.Pressed += SetPressed;
        _hand.Add(marker);
        marker.ShowCountry(this);
        return marker;
    }
}
