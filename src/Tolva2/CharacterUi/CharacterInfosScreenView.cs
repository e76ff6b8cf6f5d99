using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Outfits;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// One character, to be turned in the hand: who it is, what its powers can do and what the next level makes of them. Here it grows, and
/// from here the player takes it along. A classic skin is shown too, but has nothing that could grow.
/// </summary>
public sealed class CharacterInfosScreenView : UIScreenView
{
    const float ShrinkSeconds = 0.15f;
    const float CharacterChangeSeconds = 0.3f;
    const float OutfitFlashSeconds = 0.5f;

    /// <summary>Long ears stay below the wallet.</summary>
    const float DownwardShowcaseOffset = 150;

    /// <summary>Beside the character, with two rows of powers.</summary>
    const float MaxDetailsHeight = 1120;

    static readonly (Colour Centre, Colour Foot) LegacyLight = ("#7D8DBE", "#3A4670");

    /// <summary>Where the character stands in a tall window, and how large: the more is said below it, the less room is left.</summary>
    static readonly (float Height, float Scale) PictureAboveOneRow = (104, 0.98f);
    static readonly (float Height, float Scale) PictureAboveTwoRows = (226, 0.8f);
    static readonly (float Height, float Scale) PictureOfLegacySkin = (20, 1.15f);
    static readonly (float Height, float Scale) PictureAboveOutfits = (180, 0.96f);

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<PowersChestController> _chests = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<ToastController> _toasts = new();
    readonly Show _show;

    CharacterBackground _background = null!;
    SplitView _splitView = null!;
    CharacterShowcase _showcase = null!;
    CharacterHeaderBackground _name = null!;
    CharacterDetailsPanel _details = null!;
    CharacterLevelUpAnimation _levelUpAnimation = null!;
    OutfitsButton _outfitsButton = null!;
    OutfitsPopoverView _outfitsPopover = null!;

    /// <summary>Keeps the pointer from everything while something plays; a tap on it hurries that.</summary>
    Button _inputBlocker = null!;

    CharacterModel? _focusedCharacter;
    SkinModel? _focusedLegacySkin;
    bool _openWithEvolution;

    /// <summary>The characters through which arrows and pulls lead, as the collection is sorted. It stays while one of them grows.</summary>
    List<CharacterModel> _browsingOrder = [];

    public CharacterInfosScreenView() => _show = new(this, onFailure: ShowFocusedCharacter);

    /// <summary>Another character, or a classic skin.</summary>
    public event Action<CharacterModel?, SkinModel?>? FocussedCharacterChanged;

    protected override Element DefaultFocus => _details.UpgradeButton;

    bool IsFocusedCharacterEquipped =>
        _focusedLegacySkin is { } skin
            ? _characters.Get().GetSelectedCharacter().Skin == skin
            : _characters.Get().GetSelectedCharacter() == _focusedCharacter;

    protected internal override Element Build(UiKit kit)
    {
        _showcase = CharacterShowcase.Make(
            kit,
            _outfitsButton = OutfitsButton.Make(kit, OpenOutfits)
        );
        _showcase.MovedToAdjacentCharacter += OnMovedToAdjacentCharacter;
        _background = CharacterBackground.Make(kit, _showcase);
        _name = kit.TitleBand<CharacterHeaderBackground>(
            "",
            Palette.PlayerBlue,
            Palette.PlayerBlue,
            660
        );
        _details = CharacterDetailsPanel.Make(
            kit,
            OnUpgradePressed,
            ShowUpgradeUnavailableToast,
            OnEquipPressed
        );
        _outfitsPopover = OutfitsPopoverView.Make(kit);
        _outfitsPopover.Selected += PlayOutfitChange;
        _outfitsPopover.Closed += ShowFocusedCharacter;
        var close = kit.IconButton("Close", Icons.Cross, Palette.Danger, GoBack);
        _levelUpAnimation = new(
            _show,
            _showcase,
            _details,
            _background,
            otherControls: [_name, close],
            restorePage: ShowFocusedCharacter
        );
        _splitView = kit.SplitView(
            _showcase,
            pictureY: 200,
            _name.At(Top, y: -170),
            _details.At(Bottom, y: 56),
            _outfitsPopover.At(Bottom)
        );
        _splitView.DownwardPictureOffset = DownwardShowcaseOffset;
        _splitView.LimitDetailsHeight(MaxDetailsHeight);
        _inputBlocker = New<Button>("Curtain");
        _inputBlocker.FillParent();
        _inputBlocker.Click += () => _show.TrySkip();
        return kit.Layers(
            _background,
            _splitView,
            kit.FullWidthLayers(close.At(TopRight, -40, -50)),
            _inputBlocker
        );
    }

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
        _outfitsPopover.Close();
        _browsingOrder =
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
            ShowFocusedCharacter();
        if (_openWithEvolution)
            _levelUpAnimation.HideControlsImmediately();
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
        if (_outfitsPopover.IsOpen)
        {
            _outfitsPopover.Close();
            return;
        }
        HideCharacterAndBlockInput();
        // Who was chosen with a new outfit is still the one who was looked at last.
        Safely.Raise(FocussedCharacterChanged, _focusedCharacter, _focusedLegacySkin);
        if (CharacterUiController.IsCharacterCollectionAvailable)
            UIController.OpenScreenSync<CharacterSelectionScreenView>();
        else
            base.GoBack();
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        if (_openWithEvolution)
            PlayLevelUp();
        _openWithEvolution = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CurrenciesController.OnCurrencyChanged += OnCurrencyAmountChanged;
        EventBus.CharacterSelected += OnEquippedCharacterChanged;
        EventBus.CharacterLevelChanged += OnCharacterUpgraded;
        _characters.TryGet()?.OnCardsGained += OnCardsGained;
        _chests.TryGet()?.SurplusCardsPaid += ShowSurplusCardsPayout;
    }

    protected override void OnDisabled()
    {
        CurrenciesController.OnCurrencyChanged -= OnCurrencyAmountChanged;
        EventBus.CharacterSelected -= OnEquippedCharacterChanged;
        EventBus.CharacterLevelChanged -= OnCharacterUpgraded;
        _characters.TryGet()?.OnCardsGained -= OnCardsGained;
        _chests.TryGet()?.SurplusCardsPaid -= ShowSurplusCardsPayout;
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _showcase.KeepArrowSizeConstant(_splitView.PictureScale);
    }

    void Focus(CharacterModel? character, SkinModel? legacySkin, bool autoPlayEvolution)
    {
        (_focusedCharacter, _focusedLegacySkin) = (character, legacySkin);
        _openWithEvolution = autoPlayEvolution;
        if (IsOpeningOrOpen)
            ShowFocusedCharacter();
        Safely.Raise(FocussedCharacterChanged, character, legacySkin);
    }

    /// <summary>Whoever is in the middle, at rest, whatever the page showed before.</summary>
    void ShowFocusedCharacter()
    {
        if (_focusedCharacter is { } character)
            ShowCharacter(character);
        else
            ShowLegacySkin(_focusedLegacySkin!);
        ShowEquippedState();
        _outfitsButton.Show(_focusedCharacter?.Skin);
        _details.Object.IsActive = !_outfitsPopover.IsOpen;
        _levelUpAnimation.StopAndShowControls();
        UnblockInput();
    }

    void ShowCharacter(CharacterModel character)
    {
        character.IsNew = false;
        _showcase.Show(
            character,
            GetAdjacentCharacter(character, -1),
            GetAdjacentCharacter(character, 1)
        );
        _name.ShowTitle(character.Name, character.Rarity);
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _background.Show(character.Rarity.Light, isLegendary, IsOpen ? CharacterChangeSeconds : 0);
        _details.Show(character);
        MoveCharacterPicture(_details.HasTwoPowerRows ? PictureAboveTwoRows : PictureAboveOneRow);
    }

    void ShowLegacySkin(SkinModel skin)
    {
        _showcase.Show(skin);
        _name.SetBackground(BackgroundType.Legacy);
        _name.SetAnimation(AnimationType.None);
        _name.Label.Text = skin.Title;
        _background.Show(LegacyLight, hasFlare: false, IsOpen ? CharacterChangeSeconds : 0);
        _details.ShowOnlyEquipButton();
        MoveCharacterPicture(PictureOfLegacySkin);
    }

    void ShowEquippedState()
    {
        _details.ShowEquippedState(IsFocusedCharacterEquipped);
        _showcase.ShowEquippedState(IsFocusedCharacterEquipped);
    }

    void MoveCharacterPicture((float Height, float Scale) layout) =>
        _splitView.MovePicture(layout.Height, layout.Scale, IsOpen ? CharacterChangeSeconds : 0);

    /// <summary>The next one of the player's characters on a side; none where there is no other.</summary>
    CharacterModel? GetAdjacentCharacter(CharacterModel character, int offset)
    {
        var order = _browsingOrder;
        var index = order.IndexOf(character);
        if (index < 0)
            return order.FirstOrDefault();
        var neighbour = order[(index + offset + order.Count) % order.Count];
        return neighbour == character ? null : neighbour;
    }

    /// <summary>The ring has turned, by a button or by hand.</summary>
    void OnMovedToAdjacentCharacter(int offset)
    {
        if (
            _focusedCharacter is not { } character
            || GetAdjacentCharacter(character, offset) is not { } neighbour
        )
            return;
        Feedback.Play("CharInfoScroll");
        Feedback.Play(HapticGroups.UiSmallImpact);
        _toasts.TryGet()?.Hide(animated: true);
        var wasEquipped = IsFocusedCharacterEquipped;
        Focus(neighbour, null, autoPlayEvolution: false);
        _showcase.PlayCharacterChange(
            wasEquipped,
            IsFocusedCharacterEquipped,
            CharacterChangeSeconds
        );
        _details.PopInCardsGauge(CharacterChangeSeconds);
    }

    void OnUpgradePressed()
    {
        if (
            _showcase.IsChangingCharacter
            || _focusedCharacter is not { NextUpgrade: { } next } character
            || !character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true)
        )
            return;
        if (CurrenciesController.CanSpendCurrency(next.Price))
            _characters.Get().UpgradeCharacter(character);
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

    void ShowUpgradeUnavailableToast() =>
        ShowToast(
            _focusedCharacter?.NextUpgrade is null ? "cp_ui_toast_maxed" : "cp_ui_toast_lack_cards"
        );

    void OnCharacterUpgraded(CharacterModel character)
    {
        if (!IsOpeningOrOpen || character != _focusedCharacter)
            return;
        if (character.Level > _details.ShownLevel)
            PlayLevelUp();
        else
            ShowFocusedCharacter();
    }

    void PlayLevelUp()
    {
        _inputBlocker.Object.IsActive = true;
        _levelUpAnimation.Play(_focusedCharacter!, onFinished: UnblockInput);
    }

    void OnEquipPressed()
    {
        if (_showcase.IsChangingCharacter)
            return;
        if (IsFocusedCharacterEquipped)
        {
            ShowToast("cp_ui_toast_equipped");
            _showcase.SwingEquippedMedal();
        }
        else if (_focusedLegacySkin is { } skin)
            _characters.Get().SelectLegacyCharacter(skin);
        else
            _characters.Get().SelectCharacter(_focusedCharacter!);
    }

    /// <summary>Whoever takes a character along wants to play with it. One that was chosen with a new outfit stays here.</summary>
    void OnEquippedCharacterChanged(CharacterModel equipped)
    {
        if (!IsOpeningOrOpen)
            return;
        ShowEquippedState();
        if (!IsFocusedCharacterEquipped || _outfitsPopover.IsOpen)
            return;
        _showcase.PopInEquippedMedal();
        HideCharacterAndBlockInput();
        ServiceController.TryGet<HomeController>()?.Open();
    }

    void OnCurrencyAmountChanged(CurrencyChange change)
    {
        if (IsOpeningOrOpen && _focusedCharacter?.NextUpgrade?.Price.Currency == change.Currency)
            _details.ShowUpgradePrice();
    }

    void OnCardsGained(CardGain gain)
    {
        if (IsOpeningOrOpen && gain.Character == _focusedCharacter)
            _details.Show(gain.Character);
    }

    void ShowSurplusCardsPayout(CharacterModel character, CurrencyAmount payout)
    {
        if (IsOpeningOrOpen && character == _focusedCharacter)
            SurplusCardsPayoutAnimation.Show(payout, _details.Cards);
    }

    /// <summary>As long as the outfits are open, nothing else can be changed.</summary>
    void OpenOutfits()
    {
        if (_showcase.IsChangingCharacter || _focusedCharacter is not { } character)
            return;
        _outfitsPopover.Open(character.Skin);
        _showcase.SetCanChangeCharacter(false);
        _outfitsButton.Object.IsActive = _details.Object.IsActive = false;
        MoveCharacterPicture(PictureAboveOutfits);
    }

    void PlayOutfitChange()
    {
        _showcase.Figure.Skin = _focusedCharacter!.Skin;
        _ = _showcase.Figure.Flash(OutfitFlashSeconds, 1);
        _showcase.Pedestal.Open();
        _showcase.Pedestal.EmitClouds();
        Feedback.Play("OutfitChange");
    }

    /// <summary>The character steps back, and nothing can be pressed any more.</summary>
    void HideCharacterAndBlockInput()
    {
        _showcase.ShrinkCharacterToZero(ShrinkSeconds);
        _inputBlocker.Object.IsActive = true;
    }

    void UnblockInput() => _inputBlocker.Object.IsActive = false;

    void ShowToast(string term) =>
        _toasts.TryGet()?.ShowLocalizedToast($"CharacterPowers/{term}", "");
}
