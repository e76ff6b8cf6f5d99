using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Unlocks the tabs of the nav bar as the player progresses, and explains why a clicked tab is locked.</summary>
public sealed class NavBarUnlocksController : IService, IDisposable
{
    readonly CachedService<NavBarController> _navBar = new();

    public void OnServiceInitialize()
    {
        EventBus.GameFinishedAllModes += OnGameFinished;
        EventBus.CharacterPowersDiscovered += OnCharacterPowersDiscovered;
        EventBus.CountryComplete += OnCountryComplete;
        UpdateNavBar(GameMode.Default);
        foreach (var tab in _navBar.Get().Tabs)
            tab.LockedClick += tab.Set.Lock.ShowUnlockHint;
    }

    public void Dispose()
    {
        EventBus.GameFinishedAllModes -= OnGameFinished;
        EventBus.CharacterPowersDiscovered -= OnCharacterPowersDiscovered;
        EventBus.CountryComplete -= OnCountryComplete;
    }

    public void UpdateNavBar(GameMode gameMode)
    {
        foreach (var tab in _navBar.Get().Tabs)
            tab.SetUnlocked(tab.Set.Lock.IsOpen());
    }

    void OnCharacterPowersDiscovered() => UpdateNavBar(GameMode.Default);

    void OnCountryComplete(CharacterModel? character) => UpdateNavBar(GameMode.Default);

    void OnGameFinished(GameMode gameMode)
    {
        var closed = _navBar.Get().Tabs.Where(tab => tab.IsLocked).ToArray();
        UpdateNavBar(gameMode);
        foreach (var tab in closed)
            if (tab is { IsLocked: false, Set.IsMarkedNewWhenUnlocked: true })
                tab.MarkAsNew();
    }
}
