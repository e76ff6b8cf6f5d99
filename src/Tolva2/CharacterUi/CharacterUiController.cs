using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Leads from the character that stands at home to its page, as soon as there is anything to choose, and from a chest to the
/// character that was in it.
/// </summary>
public sealed class CharacterUiController : IService, IDisposable
{
    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<ChestsController> _chests = new();

    /// <summary>There is a character in the collection, or at least a skin where no other tab shows those.</summary>
    public static bool IsCharacterCollectionAvailable =>
        ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true }
        || (HasUnlockedSkin && !FeatureManager.Configuration.NavBar.Config.KeepClassicTabs);

    static bool HasUnlockedSkin =>
        ServiceController.TryGet<SkinController>() is { HasAnyUnlockedSkin: true };

    public void OnServiceInitialize()
    {
        EventBus.HomeScreenCharacterClick += OpenSelectedCharacterScreen;
        _chests.TryGet()?.ShowDiscoveredCharacter = OpenDiscoveryPopup;
        _characters.Get().OnCardsGained += PlayCardGainParticles;
        _ui.Get().ScreenOpened += OnViewChanged;
        _ui.Get().PopupClosed += OnViewChanged;
    }

    public void Dispose()
    {
        EventBus.HomeScreenCharacterClick -= OpenSelectedCharacterScreen;
        _chests.TryGet()?.ShowDiscoveredCharacter = null;
        _characters.TryGet()?.OnCardsGained -= PlayCardGainParticles;
        if (_ui.TryGet() is not { } ui)
            return;
        ui.ScreenOpened -= OnViewChanged;
        ui.PopupClosed -= OnViewChanged;
    }

    /// <summary>A chest may have closed with somebody new, or the collection, where everybody was just seen.</summary>
    void OnViewChanged(UIView view)
    {
        if (!_characters.Get().IsEnabled)
            return;
        DelayedCall.NextFrame(UpdateCollectionTabBadge, owner: _ui.Get());
        if (view is HomeScreenView && _characters.Get().CanShowPowers)
            view.StartRoutine(PreloadCharacterPictures());
    }

    /// <summary>While the player looks around at home, so that the collection opens at once.</summary>
    IEnumerator<Wait> PreloadCharacterPictures() =>
        Atlas.PredrawPictures(
            _characters
                .Get()
                .GetAllCharacters()
                .Select(character => character.Skin.Pictures.FullBody),
            CharacterSelectionCardView.PictureSize
        );

    /// <summary>The tab says whether a character is new, or can grow.</summary>
    void UpdateCollectionTabBadge()
    {
        var isNew = _characters.Get().HasNewCharacter();
        ServiceController
            .TryGet<NavBarController>()
            ?.SetSecondaryNotificationActive<CharacterSelectionScreenView>(
                isNew || _characters.Get().HasUpgradeAvailable(),
                isNew
            );
    }

    static void PlayCardGainParticles(CardGain gain) =>
        ServiceController
            .TryGet<NavBarController>()
            ?.TriggerCardGainParticles<CharacterSelectionScreenView>(
                gain.Source?.Object,
                gain.Count
            );

    void OpenDiscoveryPopup(CharacterModel character, Action onComplete)
    {
        if (_ui.Get().OpenPopup<CharacterDiscoveryScreenView>() is { } popup)
            popup.StartReveal(character, onComplete);
        else
            onComplete();
    }

    /// <summary>The page of whoever is played.</summary>
    public void OpenSelectedCharacterScreen()
    {
        if (!_characters.Get().CanShowPowers && !HasUnlockedSkin)
            return;
        if (_ui.Get().GetScreenSync<CharacterInfosScreenView>() is not { } page)
            return;
        page.InitializeWithCharacter(_characters.Get().GetSelectedCharacter());
        _ui.Get().OpenScreenSync<CharacterInfosScreenView>();
    }
}
