using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>The world with everybody's countries. It shows what the simulation says, and changes nothing there.</summary>
public sealed class WorldMapView : Component, IService
{
    const float SecondsToLanding = 0.3f;

    const float BubbleMargin = 24;

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldCameraController> _camera = new();

    readonly List<WorldCountryView> _choosable = [];
    WorldCountryView[] _lastFocus = [];

    public required IReadOnlyList<WorldCountryView> AllCountries { get; init; }

    public required WorldPlayerSkinView PlayerSkinView { get; init; }

    /// <summary>Leads back to the character. It shows itself while nothing switches it off.</summary>
    public required WorldPlayerBubbleIndicatorView PlayerBubbleIndicatorView { get; init; }

    /// <summary>Leads to the country of the quest.</summary>
    public required WorldQuestIndicatorView QuestIndicatorView { get; init; }

    public required ConquestConfetti Confetti { get; init; }

    /// <summary>How the map was opened. Set it before <see cref="UpdateView"/>.</summary>
    public WorldOpenModel WorldOpenModel { get; set; } = new();

    /// <summary>Those that the player may take next.</summary>
    public IReadOnlyList<WorldCountryView> ChoosableCountries => _choosable;

    /// <summary>The country that the player looks at more closely.</summary>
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
        foreach (var country in AllCountries)
            country.Clear();
        PlayerSkinView.SetEnabled(false);
        QuestIndicatorView.SetQuest(null);
    }

    /// <summary>Shows who owns what, and where the player is.</summary>
    public void UpdateView()
    {
        PlayerSkinView.SetEnabled(true);
        PlayerBubbleIndicatorView.Skin = PlayerSkinView.Skin;
        if (GetCountryView(WorldOpenModel.CurrentFillingCountry) is { } current)
            PlayerSkinView.SetCountry(current);
        PlayerSkinView.SetCrownEnabled(_simulation.Get().LocalPlayer.IsInLead);
        var showsMarkers =
            WorldOpenModel is { UnlockContinent: null, OpenType: WorldWorldOpenTypes.Default };
        foreach (var player in _simulation.Get().AllPlayers)
        foreach (var country in player.Countries)
            if (GetCountryView(country) is { } view)
            {
                view.SetOwner(player);
                if (showsMarkers)
                    ShowIndicatorsForCountry(view);
            }
    }

    /// <summary>Marks the country of the quest, in place of its owner's face.</summary>
    public void MarkQuestCountry(WorldV3ActiveQuestModel? quest)
    {
        QuestIndicatorView.SetQuest(quest);
        if (quest is { IsOver: false })
            GetCountryView(quest.Country)?.SetProfilePictureEnabled(false);
    }

    /// <summary>Who an opponent is, and a flag for a country of the player.</summary>
    public void ShowIndicatorsForCountry(WorldCountryView country, bool instantly = true)
    {
        if (country.Owner is not { IsLocalPlayer: true })
        {
            country.SetProfilePictureEnabled(true);
            return;
        }
        if (PlayerSkinView.WouldBeCoveredByMarkerOf(country))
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

    /// <summary>After a show, all of them pop up.</summary>
    public void AppearCountryIndicators()
    {
        foreach (var country in AllCountries)
            if (country.Owner is not null)
                ShowIndicatorsForCountry(country, instantly: false);
    }

    /// <summary>Shows the countries to choose from, and the one that the player comes from.</summary>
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
    }

    /// <summary>What clings to the edge of the window keeps free of what lies over the map.</summary>
    public void SetIndicatorScreenMargins(float bottom, float top)
    {
        foreach (
            var bubble in (ReadOnlySpan<MapPin>)[PlayerBubbleIndicatorView, QuestIndicatorView]
        )
            bubble.ScreenMargin = new(BubbleMargin, top, BubbleMargin, bottom);
    }

    public void SetCameraToLastFocus()
    {
        if (_lastFocus.Length > 0)
            _camera.Get().FocusCameraOnPoints(_lastFocus);
    }

    /// <param name="isOnlyChoice">There is nothing to ask, so that the flag stands there.</param>
    public void ShowChoosableCountriesPickIndicators(bool isOnlyChoice = false)
    {
        for (var i = 0; i < _choosable.Count; i++)
            _choosable[i].ShowPickIndicator(i, isOnlyChoice);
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

    /// <summary>What to look at to see the player.</summary>
    public Vector2 GetCurrentCountryCameraPosition() =>
        GetCountryView(WorldOpenModel.CurrentFillingCountry)?.GetCenterPosition() ?? default;

    /// <summary>The colour runs over a country that was just conquered.</summary>
    public async Task PlayCountryUnlockAnimation(WorldV3CountryModel country)
    {
        if (GetCountryView(country) is not { } view)
            return;
        view.PrepareFillAnimation();
        PlayerSkinView.JumpHigh();
        await Wait.Seconds(0.4f);
        if (!await view.PlayFillAnimation())
            return;
        Confetti.PlayConquestEffects(view, _camera.Get());
        await Wait.Seconds(1);
    }

    /// <summary>The player's character hops to the next country, and the camera follows.</summary>
    public Task AnimateHopSkinTo(WorldCountryView toCountry)
    {
        _camera.Get().SetLookAt(toCountry, isAnimated: true, duration: 0.9f, delay: 0.4f);
        // Its marker makes room for whoever lands there.
        DelayedCall.After(SecondsToLanding, toCountry.HidePickIndicator, owner: toCountry);
        return PlayerSkinView.AnimateHopSkinTo(toCountry);
    }
}
