using Tolva2.Economy;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Shows on the flat map who owns which country, and where the player is. Does not change the simulation.</summary>
public sealed class WorldMapView : Component, IService
{
    const float SecondsUntilPinHides = 0.3f;

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldCameraController> _camera = new();

    readonly List<WorldCountryView> _choosable = [];
    WorldCountryView[] _lastFocus = [];

    public required IReadOnlyList<WorldCountryView> AllCountries { get; init; }

    public required WorldPlayerSkinView PlayerSkinView { get; init; }

    /// <summary>Button that leads back to the player's character. It appears when the character is off-screen.</summary>
    public required WorldPlayerBubbleIndicatorView PlayerBubbleIndicatorView { get; init; }

    /// <summary>Marks the country of the active quest. While the country is off-screen, the marker points to it.</summary>
    public required WorldQuestIndicatorView QuestIndicatorView { get; init; }

    public required ConquestConfetti Confetti { get; init; }

    /// <summary>Why the map was opened, for example to choose a country. Set this before <see cref="UpdateView"/>.</summary>
    public WorldOpenModel WorldOpenModel { get; set; } = new();

    /// <summary>The countries from which the player can choose the next one.</summary>
    public IReadOnlyList<WorldCountryView> ChoosableCountries => _choosable;

    /// <summary>The country whose upgrades are on the screen, or null.</summary>
    public WorldCountryView? HighlightedCountry { get; private set; }

    public bool IsEnabled => Object.IsActive;

    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    public WorldCountryView? GetCountryView(WorldV3CountryModel? country)
    {
        foreach (var view in AllCountries)
            if (view.CountryModel == country)
                return view;
        return null;
    }

    public void Clear()
    {
        _choosable.Clear();
        _camera.Get().MapInput.IsMovedByStick = true;
        _camera.Get().AdaptMidZoomTo(null);
        foreach (var country in AllCountries)
            country.Clear();
        PlayerSkinView.SetEnabled(false);
        QuestIndicatorView.Hide();
    }

    /// <summary>Updates the owners and markers of all countries, and the player's character.</summary>
    public void UpdateView()
    {
        PlayerSkinView.SetEnabled(true);
        PlayerBubbleIndicatorView.Skin = PlayerSkinView.Skin;
        if (GetCountryView(WorldOpenModel.CurrentFillingCountry) is { } current)
            PlayerSkinView.SetCountry(current);
        PlayerSkinView.SetCrownEnabled(_simulation.Get().LocalPlayer.IsInLead);
        var showsMarkers =
            WorldOpenModel is { UnlockContinent: null, OpenType: WorldWorldOpenTypes.Default };
        var opponentColours = MapStyle.AssignOpponentColours(_simulation.Get().AllOpponents);
        foreach (var player in _simulation.Get().AllPlayers)
        foreach (var country in player.Countries)
            if (GetCountryView(country) is { } view)
            {
                view.SetOwner(player, opponentColours.GetValueOrDefault(player, MapStyle.Own));
                if (showsMarkers)
                    ShowIndicatorsForCountry(view);
            }
    }

    /// <summary>
    /// Marks the country that the player is conquering, and fills it as far as the player has got. The camera will come closer if it
    /// is small.
    /// </summary>
    public void MarkCurrentCountry()
    {
        var country = GetCountryView(WorldOpenModel.CurrentFillingCountry);
        country?.MarkAsCurrent(WorldController.CurrentPlayerFillingProgressInt / 100f);
        _camera.Get().AdaptMidZoomTo(country);
    }

    /// <summary>
    /// Marks the country of the quest, and hides the face of the opponent who owns it. If the quest is over or null, removes the mark.
    /// </summary>
    public void MarkQuestCountry(WorldV3ActiveQuestModel? quest)
    {
        QuestIndicatorView.Hide();
        if (quest is not { IsOver: false } || GetCountryView(quest.Country) is not { } country)
            return;
        QuestIndicatorView.Show(country);
        country.SetProfilePictureEnabled(false);
    }

    /// <summary>Shows a flag if the player owns the country, or the face of the opponent who owns it.</summary>
    public void ShowIndicatorsForCountry(WorldCountryView country, bool instantly = true)
    {
        if (country.Owner is not { IsLocalPlayer: true })
        {
            country.SetProfilePictureEnabled(true);
            return;
        }
        // The player's character stands there.
        if (country.CountryModel == WorldOpenModel.CurrentFillingCountry)
            return;
        country.ShowUpgradeIndicator(
            WorldEconomyController.AreCountryUpgradesEnabled
                ? _simulation.Get().GetCountryUpgradeState(country.CountryModel)
                : null
        );
        if (instantly)
            return;
        country.SetUpgradeIndicatorVisible(false, instantly: true);
        country.SetUpgradeIndicatorVisible(true, instantly: false);
    }

    /// <summary>Lets the markers of all owned countries pop up, after a conquest was celebrated.</summary>
    public void AppearCountryIndicators()
    {
        foreach (var country in AllCountries)
            if (country.Owner is not null)
                ShowIndicatorsForCountry(country, instantly: false);
    }

    /// <summary>Moves the camera so that the player sees the countries to choose from, and the current one.</summary>
    public void SetChoosableCountriesAndFocusCamera()
    {
        _choosable.Clear();
        foreach (var country in WorldOpenModel.ChoosableCountries)
            if (GetCountryView(country) is { } view)
                _choosable.Add(view);
        var current = GetCountryView(WorldOpenModel.CurrentFillingCountry);
        _lastFocus = current is null ? [.. _choosable] : [.. _choosable, current];
        SetCameraToLastFocus();
        _camera.Get().SetIncreasedCameraMaxZoom();
        // One push of the stick would otherwise move all these countries off the screen.
        _camera.Get().MapInput.IsMovedByStick = false;
    }

    public void SetCameraToLastFocus()
    {
        if (_lastFocus.Length > 0)
            _camera.Get().FocusCameraOnPoints(_lastFocus);
    }

    /// <summary>Marks the countries from which the player can choose the next one.</summary>
    public void ShowChoosableCountriesPickIndicators()
    {
        for (var i = 0; i < _choosable.Count; i++)
            _choosable[i].ShowPickIndicator(i);
    }

    public void HidePickIndicatorsExceptFor(WorldV3CountryModel newCountry)
    {
        foreach (var country in _choosable)
            if (country.CountryModel != newCountry || _choosable.Count <= 1)
                country.HidePickIndicator();
    }

    public void HighlightUpgradableCountry(WorldCountryView country)
    {
        UnhighlightUpgradableCountry();
        HighlightedCountry = country;
        country.SetHighlighted(true);
    }

    public void UnhighlightUpgradableCountry()
    {
        HighlightedCountry?.SetHighlighted(false);
        HighlightedCountry = null;
    }

    public void LookAtCountry(WorldCountryView country) =>
        _camera.Get().SetLookAt(country, WorldCameraZoomLevels.Mid, isAnimated: true);

    /// <summary>Returns the centre of the country that the player is conquering, or (0, 0) if there is none.</summary>
    public Vector2 GetCurrentCountryCameraPosition() =>
        GetCountryView(WorldOpenModel.CurrentFillingCountry)?.GetCenterPosition() ?? default;

    /// <summary>Fills a conquered country with the player's colour, then celebrates with confetti.</summary>
    public async Task PlayCountryUnlockAnimation(WorldV3CountryModel country)
    {
        if (GetCountryView(country) is not { } view)
            return;
        view.PrepareFillAnimation();
        await Wait.Seconds(0.4f);
        // If the player has skipped the celebration meanwhile, the land already has the player's colour.
        if (view.MapLand.Colour != MapStyle.FreeLand || !await view.PlayFillAnimation())
            return;
        Confetti.PlayConquestEffects(view, _camera.Get());
        await Wait.Seconds(1);
    }

    /// <summary>Lets the player's character hop to the next country. The camera follows.</summary>
    public Task AnimateHopSkinTo(WorldCountryView toCountry)
    {
        _camera.Get().SetLookAt(toCountry, isAnimated: true, duration: 0.9f, delay: 0.4f);
        // Removes the country's marker before the character lands there.
        DelayedCall.After(
            SecondsUntilPinHides,
            () => toCountry.HidePickIndicator(isChosen: true),
            owner: toCountry
        );
        return PlayerSkinView.AnimateHopSkinTo(toCountry);
    }
}
