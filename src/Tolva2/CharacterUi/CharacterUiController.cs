using Tolva2.Characters;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Opens the screen of the selected hero after a click on the home screen, and updates the badge on the collection's tab.
/// </summary>
public sealed class CharacterUiController : IService, IDisposable
{
    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<UIController> _ui = new();

    /// <summary>Whether the player can open the collection: they have a hero, or a skin that no other tab shows.</summary>
    public static bool IsCharacterCollectionAvailable =>
        ServiceController.Get<CharactersManager>().CanShowPowers
        || (HasUnlockedSkin && !FeatureManager.Configuration.NavBar.Config.KeepClassicTabs);

    static bool HasUnlockedSkin => ServiceController.Get<SkinController>().HasAnyUnlockedSkin;

    public void OnServiceInitialize()
    {
        EventBus.HomeScreenCharacterClick += OpenSelectedCharacterScreen;
        _characters.Get().OnCardsGained += PlayCardGainParticles;
        _ui.Get().ScreenOpened += OnViewChanged;
        _ui.Get().PopupClosed += OnViewChanged;
    }

    public void Dispose()
    {
        EventBus.HomeScreenCharacterClick -= OpenSelectedCharacterScreen;
        _characters.TryGet()?.OnCardsGained -= PlayCardGainParticles;
        if (_ui.TryGet() is not { } ui)
            return;
        ui.ScreenOpened -= OnViewChanged;
        ui.PopupClosed -= OnViewChanged;
    }

    /// <summary>Updates the badge of the collection, because the player may have got or looked at a new hero.</summary>
    void OnViewChanged(UIView view)
    {
        if (!_characters.Get().IsEnabled)
            return;
        DelayedCall.NextFrame(UpdateCollectionTabBadge, owner: _ui.Get());
        if (view is HomeScreenView && _characters.Get().CanShowPowers)
            view.StartRoutine(PreloadCharacterPictures());
    }

    /// <summary>Draws the pictures of all heroes in advance, so that the collection opens faster.</summary>
    IEnumerator<Wait> PreloadCharacterPictures() =>
        Atlas.PredrawPictures(
            _characters
                .Get()
                .GetAllCharacters()
                .Select(character => character.Skin.Pictures.FullBody),
            CharacterSelectionCardView.PictureSize
        );

    /// <summary>Shows a badge on the tab of the collection if a hero is new or has enough cards for its next level.</summary>
    void UpdateCollectionTabBadge()
    {
        var isNew = _characters.Get().HasNewCharacter();
        ServiceController
            .Get<NavBarController>()
            .SetSecondaryNotificationActive<CharacterSelectionScreenView>(
                isNew || _characters.Get().HasUpgradeAvailable(),
                isNew
            );
    }

    static void PlayCardGainParticles(CardGain gain) =>
        ServiceController
            .Get<NavBarController>()
            .TriggerCardGainParticles<CharacterSelectionScreenView>(
                gain.Source?.Object,
                gain.Count
            );

    /// <summary>Opens the screen of the hero or classic skin that the player has selected.</summary>
    public void OpenSelectedCharacterScreen()
    {
        if (!_characters.Get().CanShowPowers && !HasUnlockedSkin)
            return;
        if (_ui.Get().GetScreenSync<CharacterInfosScreenView>() is not { } screen)
            return;
        screen.InitializeWithCharacter(_characters.Get().GetSelectedCharacter());
        _ui.Get().OpenScreenSync<CharacterInfosScreenView>();
    }
}
