using Tolva2.Audio;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>What the player presses on the map.</summary>
public sealed partial class WorldUiController
{
    void OnMapTapped(MapTap tap)
    {
        if (_visit.AsksForNextCountry)
            Choose(tap);
        else
            HandleBrowsingTap(tap);
    }

    bool IsCountryClickable(MapCountry country) =>
        _visit.AsksForNextCountry
            ? _visit.ChoosableCountries.Contains(country.CountryModel)
            : WorldEconomyController.AreCountryUpgradesEnabled
                && country is WorldCountryView { Owner.IsLocalPlayer: true };

    /// <summary>Where there is only one way, every tap means it.</summary>
    void Choose(MapTap tap)
    {
        var country = HasFixedCountryOrder
            ? _visit.ChoosableCountries[0]
            : tap.Country?.CountryModel;
        if (country is null || !_visit.ChoosableCountries.Contains(country))
        {
            _camera.Get().SetLookAt(tap.Position, WorldCameraZoomLevels.Mid, isAnimated: true);
            return;
        }
        Feedback.Play("Tap");
        Feedback.Play(HapticGroups.UiCtaClick);
        if (_simulation.Get().GetCountryOwner(country) is { Shields: > 0 } owner)
            _screen.ShowDefender(owner, country);
        _world.Get().OnFillCountryClicked(country, isAutomated: false);
    }

    void HandleBrowsingTap(MapTap tap)
    {
        if (
            tap.Country is { CountryModel: var country }
            && _quests.Get().LatestQuest is { IsOver: false } quest
            && quest.Country == country
        )
        {
            OpenQuestPopup(quest);
            return;
        }
        if (tap.Country is not WorldCountryView own || !IsCountryClickable(own))
        {
            _camera.Get().SetLookAt(tap.Position, WorldCameraZoomLevels.Mid, isAnimated: true);
            return;
        }
        Feedback.Play("Tap");
        Feedback.Play(HapticGroups.UiCtaClick);
        OpenUpgradePanel(own);
    }

    /// <param name="slideDirection">From the country before it.</param>
    void OpenUpgradePanel(WorldCountryView country, int slideDirection = 0)
    {
        _map.Get().LookAtCountry(country);
        _map.Get().HighlightUpgradableCountry(country);
        _screen.ShowUpgradePanel(
            _simulation.Get().GetCountryUpgradeState(country.CountryModel),
            slideDirection
        );
    }

    void CloseUpgradePanel()
    {
        _map.Get().UnhighlightUpgradableCountry();
        _screen.HideUpgradePanel();
    }

    /// <summary>Through the countries of the player, in the order in which they came, as fast as the camera follows.</summary>
    void SwitchUpgradePanelCountry(int direction)
    {
        if (_camera.Get().IsAnimating)
            return;
        var own = _simulation.Get().LocalPlayer.Countries;
        var next = own.IndexOf(_map.Get().HighlightedCountry!.CountryModel) + direction;
        OpenUpgradePanel(
            _map.Get().GetCountryView(own[(next + own.Count) % own.Count])!,
            direction
        );
    }

    /// <summary>From afar it leads there first.</summary>
    void OnQuestIndicatorClicked()
    {
        if (!_camera.Get().IsMobileTouchEnabled || _quests.Get().LatestQuest is not { } quest)
            return;
        if (_camera.Get().Camera.GetVisibleBounds().Contains(quest.Country.Position))
            OpenQuestPopup(quest);
        else
            _camera
                .Get()
                .SetLookAt(quest.Country.Position, WorldCameraZoomLevels.Mid, isAnimated: true);
    }

    void OpenQuestPopup(WorldV3ActiveQuestModel quest)
    {
        Feedback.Play("Tap");
        Feedback.Play(HapticGroups.UiCtaClick);
        if (_ui.Get().OpenPopup<WorldQuestPopupView>() is not { } offer)
            return;
        offer.Show(quest);
        offer.StartClick += ServiceController.Get<WorldFlowController>().StartQuestMatch;
    }
}
