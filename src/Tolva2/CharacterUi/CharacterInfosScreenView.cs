using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// One character, to be turned in the hand: who it is, what its powers can do and what the next level makes of them. Here it grows, and
/// from here the player takes it along. A classic skin is shown too, but has nothing that could grow.
/// </summary>
public sealed partial class CharacterInfosScreenView : UIScreenView
{
    const string EquipTerm = "CharacterPowers/cp_ui_button_equip";
    const float LeaveSeconds = 0.15f;
    const float BadgeSeconds = 0.3f;

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<ToastController> _toasts = new();
    readonly Show _show;

    CharacterModel? _focusedCharacter;
    SkinModel? _focusedLegacySkin;
    bool _openWithEvolution;

    /// <summary>The characters through which arrows and pulls lead, as the collection is sorted. It stays while one of them grows.</summary>
    List<CharacterModel> _walkingOrder = [];

    /// <summary>Of the focused character, as it is shown.</summary>
    int _shownLevel;

    public CharacterInfosScreenView() => _show = new(this, release: ShowFocus);

    /// <summary>Another character, or a classic skin.</summary>
    public event Action<CharacterModel?, SkinModel?>? FocussedCharacterChanged;

    protected override Element FirstChoice => _equipButton;

    /// <summary>Nothing at the last level, nor for a classic skin.</summary>
    CharacterUpgrade? NextUpgrade => _focusedCharacter?.NextUpgrade;

    bool HasCards => _focusedCharacter?.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true) == true;

    /// <summary>Says whom the page shows. Then it is opened.</summary>
    /// <param name="autoPlayEvolution">The character has just evolved, which the player shall see.</param>
    public void InitializeWithCharacter(
        CharacterModel selectedCharacter,
        bool autoPlayEvolution = false
    )
    {
        if (selectedCharacter.IsLegacy)
            InitializeWithLegacySkin(selectedCharacter.Skin);
        else
            Focus(selectedCharacter, null, autoPlayEvolution);
    }

    public void InitializeWithLegacySkin(SkinModel skin) =>
        Focus(null, skin, autoPlayEvolution: false);

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        _outfits.Close();
        _walkingOrder =
        [
            .. CharacterSelectionSorter
                .Sort(
                    CharacterSelectionScreenView.SortingType,
                    _characters.Get().GetAllCharacters()
                )
                .SelectMany(group => group.Characters)
                .Where(character => character.IsUnlocked),
        ];
        if (_focusedCharacter is null && _focusedLegacySkin is null)
            Log.Error("Please Initialize the Character Infos Screen before opening");
        else
            ShowFocus();
        if (_openWithEvolution)
            HideForEvolution();
    }

    public override void GainFocus()
    {
        base.GainFocus();
        if (_focusedLegacySkin is not null)
            _header.TryGet()?.Hide();
        else if (!_openWithEvolution)
            _header.TryGet()?.Show(showPlus: false);
    }

    /// <summary>Leads back to all characters.</summary>
    public override void GoBack()
    {
        if (_outfits.IsOpen)
        {
            _outfits.Close();
            return;
        }
        Leave();
        if (UIController.Has(typeof(CharacterSelectionScreenView)))
            UIController.OpenScreenSync<CharacterSelectionScreenView>();
        else
            base.GoBack();
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        if (_openWithEvolution)
            PlayGrowth(calledOnOpening: true);
        _openWithEvolution = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CurrenciesController.OnCurrencyChanged += OnCurrencyAmountChanged;
        EventBus.CharacterSelected += OnEquippedCharacterChanged;
        EventBus.CharacterLevelChanged += OnCharacterUpgraded;
        _characters.TryGet()?.OnCardsGained += OnCardsGained;
    }

    protected override void OnDisabled()
    {
        CurrenciesController.OnCurrencyChanged -= OnCurrencyAmountChanged;
        EventBus.CharacterSelected -= OnEquippedCharacterChanged;
        EventBus.CharacterLevelChanged -= OnCharacterUpgraded;
        _characters.TryGet()?.OnCardsGained -= OnCardsGained;
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The arrows stay at the edges, beside wings and claws, while the picture between them becomes smaller.
        _navigation.Object.LocalScale = new(1 / _sides.PictureScale);
        if (!Input.WasPointerPressed)
            return;
        foreach (var gauge in _powerGauges)
            gauge.OnScreenTouched();
    }

    void Focus(CharacterModel? character, SkinModel? legacySkin, bool autoPlayEvolution)
    {
        (_focusedCharacter, _focusedLegacySkin) = (character, legacySkin);
        _openWithEvolution = autoPlayEvolution;
        if (IsWanted)
            ShowFocus();
        Safely.Raise(
            FocussedCharacterChanged,
            character,
            legacySkin,
            nameof(FocussedCharacterChanged)
        );
    }

    /// <summary>The next one of the player's characters on a side; none where there is no other.</summary>
    CharacterModel? NeighbourOf(CharacterModel character, int side)
    {
        var order = _walkingOrder;
        var index = order.IndexOf(character);
        if (index < 0)
            return order.FirstOrDefault();
        var neighbour = order[(index + side + order.Count) % order.Count];
        return neighbour == character ? null : neighbour;
    }

    void TurnBy(int side)
    {
        if (!_carousel.IsMoving)
            _carousel.TurnBy(side);
    }

    /// <summary>The ring has turned, by a button or by hand.</summary>
    void OnTurned(int side)
    {
        if (
            _focusedCharacter is not { } character
            || NeighbourOf(character, side) is not { } neighbour
        )
            return;
        Feedback.Play("CharInfoScroll");
        Feedback.Play(HapticGroups.UiSmallImpact);
        _toasts.TryGet()?.Hide(animated: true);
        var wasEquipped = IsEquipped;
        Focus(neighbour, null, autoPlayEvolution: false);
        PlaySwap(wasEquipped);
    }

    void OnUpgradePressed()
    {
        if (_carousel.IsMoving || !HasCards || NextUpgrade is not { } next)
            return;
        if (CurrenciesController.CanSpendCurrency(next.Price))
            _characters.Get().UpgradeCharacter(_focusedCharacter!);
        else
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(
                    next.Price,
                    next.IsEvolution ? Placement.character_evolve : Placement.character_upgrade,
                    HandleReturnFromShop
                );
    }

    /// <summary>The level follows the purchase that it needed.</summary>
    void HandleReturnFromShop()
    {
        if (_focusedCharacter?.CanUpgradeOrEvolve() == true)
            _characters.Get().UpgradeCharacter(_focusedCharacter);
    }

    void ExplainUpgrade() =>
        ShowToast(NextUpgrade is null ? "cp_ui_toast_maxed" : "cp_ui_toast_lack_cards");

    void OnEquipPressed()
    {
        if (_carousel.IsMoving)
            return;
        if (IsEquipped)
        {
            ShowToast("cp_ui_toast_equipped");
            Tweens.Kill(_equippedBadge, complete: true);
            _equippedBadge.Swing(30, BadgeSeconds);
        }
        else if (_focusedLegacySkin is { } skin)
            _characters.Get().SelectLegacyCharacter(skin);
        else
            _characters.Get().SelectCharacter(_focusedCharacter!);
    }

    /// <summary>Whoever takes a character along wants to play with it. One that was chosen with a new outfit stays here.</summary>
    void OnEquippedCharacterChanged(CharacterModel equipped)
    {
        if (!IsWanted)
            return;
        ShowEquipped();
        if (!IsEquipped || _outfits.IsOpen)
            return;
        _equippedBadge.Object.LocalAngle = 0;
        _equippedBadge.PopIn(BadgeSeconds);
        _equippedBadge.TurnTo(-360, BadgeSeconds * 0.75f).On(Pace.Unscaled);
        Leave();
        ServiceController.TryGet<HomeController>()?.Open();
    }

    void OnCurrencyAmountChanged(CurrencyChange change)
    {
        if (IsWanted && NextUpgrade?.Price.Currency == change.Currency)
            ShowUpgrade();
    }

    void OnCardsGained(CardGain gain)
    {
        if (IsWanted && gain.Character == _focusedCharacter)
            ShowGrowth();
    }

    /// <summary>The character steps back, and nothing can be pressed any more.</summary>
    void Leave()
    {
        _carousel.FocusedPedestal.Figure.GrowTo(0, LeaveSeconds, Ease.OutCubic);
        _curtain.Object.IsActive = true;
    }

    void ShowToast(string term) =>
        _toasts.TryGet()?.ShowLocalizedToast($"CharacterPowers/{term}", "");
}
