using Tolva2.Characters;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Leads from the character that stands at home to its page, as soon as there is anything to choose.</summary>
public sealed class CharacterDoor : IService, IDisposable
{
    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<UIController> _ui = new();

    public void OnServiceInitialize() => EventBus.CharacterClick += OpenSelected;

    public void Dispose() => EventBus.CharacterClick -= OpenSelected;

    void OpenSelected()
    {
        if (!_characters.Get().CanShowPowers && !HasSkins)
            return;
        if (_ui.Get().GetScreenSync<CharacterInfosScreenView>() is not { } page)
            return;
        page.InitializeWithCharacter(_characters.Get().GetSelectedCharacter());
        _ui.Get().OpenScreenSync<CharacterInfosScreenView>();
    }

    static bool HasSkins =>
        ServiceController.TryGet<SkinController>() is { HasAnyUnlockedSkin: true };
}
