using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Handles the player's clicks on the map.</summary>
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

    /// <summary>Chooses the clicked country as the next one. If only one is possible, every click chooses it.</summary>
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
        if (tap.Country is not WorldCountryView { Owner.IsLocalPlayer: true } own)
        {
            _camera.Get().SetLookAt(tap.Position, WorldCameraZoomLevels.Mid, isAnimated: true);
            return;
        }
        if (!IsCountryClickable(own))
            return;
        Feedback.Play("Tap");
        Feedback.Play(HapticGroups.UiCtaClick);
        OpenUpgradePanel(own);
    }

    /// <summary>Opens the panel with the upgrades of a country.</summary>
    /// <param name="slideDirection">
    /// 1 after a switch to the next country, -1 after a switch to the previous one, otherwise 0.
    /// </param>
    void OpenUpgradePanel(WorldCountryView country, int slideDirection = 0)
    {
        _camera.Get().SetMobileTouchEnabled(false);
        _map.Get().LookAtCountry(country);
        _map.Get().HighlightUpgradableCountry(country);
        _screen.ShowUpgradePanel(
            _simulation.Get().GetCountryUpgradeState(country.CountryModel),
            slideDirection
        );
    }

    void CloseUpgradePanel()
    {
        _camera.Get().SetMobileTouchEnabled(true);
        _map.Get().UnhighlightUpgradableCountry();
        _screen.HideUpgradePanel();
    }

    /// <summary>Switches to the player's next country (1) or previous one (-1), unless the camera is still moving.</summary>
    void SwitchUpgradePanelCountry(int direction)
    {
        // No country is highlighted if the player clicks while the panel disappears.
        if (
            _camera.Get().IsAnimating
            || _map.Get().HighlightedCountry is not { CountryModel: var shown }
        )
            return;
        var own = _simulation.Get().LocalPlayer.Countries;
        var next = own.IndexOf(shown) + direction;
        OpenUpgradePanel(
            _map.Get().GetCountryView(own[(next + own.Count) % own.Count])!,
            direction
        );
    }

    /// <summary>Opens the quest. If its country is off-screen, only moves the camera there.</summary>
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
        if (_ui.Get().OpenPopup<WorldQuestPopupView>() is not { } popup)
            return;
        popup.Show(quest);
        popup.StartClick += ServiceController.Get<WorldFlowController>().StartQuestMatch;
    }
}
