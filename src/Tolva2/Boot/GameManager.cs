using Tolva2.ArenaItems;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Leads from one part of the game to another.</summary>
public sealed class GameManager : IService, IDisposable
{
    readonly CachedService<UIController> _ui = new();

    public void OnServiceInitialize() =>
        ServiceController.Get<NavBarController>()!.Navigate += OnNavigateScreen;

    public void Dispose()
    {
        if (ServiceController.TryGet<NavBarController>() is { } navBar)
            navBar.Navigate -= OnNavigateScreen;
    }

    /// <summary>The player chose a tab.</summary>
    void OnNavigateScreen(string? previousName, string newName, UISlideTransitionParams way)
    {
        switch (newName)
        {
            case "Home":
                ServiceController.Get<HomeController>()!.Open(way);
                break;
            case "Shop" when FeatureManager.Configuration.CharacterPowers.IsEnabled:
                Open<CharactersShopScreenView>(way);
                break;
            case "Shop":
                Open<ShopScreenView>(way);
                break;
            case "Skins":
                Open<SkinsScreenView>(way);
                break;
            case "PowerUps":
                Open<PowerupsScreenView>(way);
                break;
            case "Missions":
                Open<MissionsScreenView>(way);
                break;
            case "Heroes":
                Open<CharacterSelectionScreenView>(way);
                break;
            case "World" when JourneyController.IsEnabled:
                way.HideJourneyImmediately = true;
                Open<JourneyScreenView>(way);
                break;
            case "World":
                Open<WorldScreenView>(way);
                break;
            default:
                throw new NotSupportedException($"Nobody knows the way to '{newName}'");
        }
    }

    void Open<T>(UISlideTransitionParams way)
        where T : UIScreenView => _ui.Get().OpenScreenSync<T>(transitionParams: way);
}
