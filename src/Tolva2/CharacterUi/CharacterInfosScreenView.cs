using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Outfits;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// Screen about one hero, with its powers and the price of its next level. The player can upgrade or equip the hero here, and
/// turn to the next one. Also shows classic skins, which can only be equipped.
/// </summary>
public sealed class CharacterInfosScreenView : UIScreenView
{
    const float ShrinkSeconds = 0.15f;
    const float CharacterChangeSeconds = 0.3f;
    const float OutfitFlashSeconds = 0.5f;

    /// <summary>Height of the name and the space around it, above everything else.</summary>
    const float NameHeight = 290;
    const float BottomMargin = 56;

    /// <summary>Largest part of the space between the name and the details that a hero takes. The rest is for its ears.</summary>
    const float PictureFraction = 0.8f;
    const float MaxPictureScale = 1.15f;

    static readonly ScreenTheme LegacyTheme = new("#7D8DBE", "#3A4670");

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<PowersChestController> _chests = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<ToastController> _toasts = new();
    readonly Show _show;

    readonly CharacterBackground _background;
    readonly SplitView _splitView;
    readonly CharacterShowcase _showcase;
    readonly CharacterHeaderBackground _name;
    readonly CharacterDetailsPanel _details;
    readonly CharacterLevelUpAnimation _levelUpAnimation;
    readonly OutfitsButton _outfitsButton;
    readonly OutfitsPopoverView _outfitsPopover;

    /// <summary>Covers the screen during animations. A click on it skips the animation.</summary>
    readonly Button _inputBlocker;

    /// <summary>The hero or classic skin on display, or null before the first one is set.</summary>
    CharacterModel? _focusedCharacter;
    bool _openWithEvolution;

    /// <summary>Unlocked heroes, sorted like the collection when this screen was opened. The player can browse them.</summary>
    List<CharacterModel> _browsingOrder = [];

    public CharacterInfosScreenView()
    {
        _show = new(this, onFailure: ShowFocusedCharacter);
        var kit = new UiKit();
        _showcase = new CharacterShowcase(
            kit,
            _outfitsButton = new OutfitsButton(kit, OpenOutfits)
        );
        _showcase.MovedToAdjacentCharacter += OnMovedToAdjacentCharacter;
        _background = new CharacterBackground(kit);
        _name = new CharacterHeaderBackground(kit, "", CharacterDetailsPanel.PowersWidth);
        _details = new CharacterDetailsPanel(
            kit,
            OnUpgradePressed,
            ShowUpgradeUnavailableToast,
            OnEquipPressed
        );
        _outfitsPopover = new OutfitsPopoverView(kit);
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
            _details.At(Bottom, y: BottomMargin),
            _outfitsPopover.At(Bottom)
        );
        _inputBlocker = new Button("Curtain");
        _inputBlocker.FillParent();
        _inputBlocker.Click += () => _show.TrySkip();
        SetContent(
            kit.Layers(
                _background,
                _splitView,
                kit.FullWidthLayers(close.At(TopRight, -40, -50)),
                _inputBlocker
            )
        );
    }

    /// <summary>Raised when another hero or classic skin is shown. The argument for the other kind is null.</summary>
    public event Action<CharacterModel?, SkinModel?>? FocussedCharacterChanged;

    protected override Element DefaultFocus => _details.MainButton;

    bool IsFocusedCharacterEquipped =>
        _characters.Get().GetSelectedCharacter().Skin == _focusedCharacter?.Skin;

    /// <summary>Sets the hero or classic skin to show. Call this before the screen is opened, or to show another one.</summary>
    /// <param name="autoPlayEvolution">Whether to start with the animation for a level that unlocks a new power.</param>
    public void InitializeWithCharacter(
        CharacterModel selectedCharacter,
        bool autoPlayEvolution = false
    )
    {
        (_focusedCharacter, _openWithEvolution) = (selectedCharacter, autoPlayEvolution);
        if (IsOpeningOrOpen)
            ShowFocusedCharacter();
        var isLegacy = selectedCharacter.IsLegacy;
        Safely.Raise(
            FocussedCharacterChanged,
            isLegacy ? null : selectedCharacter,
            isLegacy ? selectedCharacter.Skin : null
        );
    }

    public void InitializeWithLegacySkin(SkinModel skin) =>
        InitializeWithCharacter(CharactersManager.MakeLegacyCharacter(skin));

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
        if (_focusedCharacter is null)
            Log.Error("Please Initialize the Character Infos Screen before opening");
        else
            ShowFocusedCharacter();
        if (_openWithEvolution)
            _levelUpAnimation.HideControlsImmediately();
    }

    public override void GainFocus()
    {
        base.GainFocus();
        if (_focusedCharacter is { IsLegacy: true })
            _header.Get().Hide();
        else if (!_openWithEvolution)
            _header.Get().Show(showPlus: false);
        // The player may have got coins or gems in a popup, and can pay other prices now.
        if (_outfitsPopover.IsOpen)
            _outfitsPopover.Refresh();
    }

    /// <summary>Closes the list of outfits if it is open. Otherwise, returns to the collection of heroes.</summary>
    public override void GoBack()
    {
        if (_outfitsPopover.IsOpen)
        {
            _outfitsPopover.Close();
            return;
        }
        HideCharacterAndBlockInput();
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
        _characters.Get().OnCardsGained += OnCardsGained;
        _chests.Get().SurplusCardsPaid += ShowSurplusCardsPayout;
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

    /// <summary>Shows the current hero or classic skin in its normal state, and stops all animations.</summary>
    void ShowFocusedCharacter()
    {
        var character = _focusedCharacter!;
        if (character.IsLegacy)
            ShowLegacySkin(character.Skin);
        else
            ShowCharacter(character);
        ShowEquippedState();
        _outfitsButton.Show(character.IsLegacy ? null : character.Skin);
        _details.Object.IsActive = !_outfitsPopover.IsOpen;
        // Calculates the height of the details.
        UserInterface.UpdateLayout();
        _splitView.LimitDetailsHeight(NameHeight + _details.Height + BottomMargin);
        FitPictureAbove(_details.Height + BottomMargin);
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
        _name.ShowHeroName(character.Name, character.Rarity);
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _background.Show(character.Rarity.Theme, isLegendary, IsOpen ? CharacterChangeSeconds : 0);
        _details.Show(character);
    }

    void ShowLegacySkin(SkinModel skin)
    {
        _showcase.Show(skin);
        _name.SetBackground(BackgroundType.Legacy);
        _name.SetAnimation(AnimationType.None);
        _name.Label.Text = skin.Title;
        _background.Show(LegacyTheme, hasFlare: false, IsOpen ? CharacterChangeSeconds : 0);
        _details.ShowOnlyEquipButton();
    }

    void ShowEquippedState()
    {
        _details.ShowEquippedState(IsFocusedCharacterEquipped);
        _showcase.ShowEquippedState(IsFocusedCharacterEquipped);
    }

    /// <summary>In a tall window, makes the hero fill the space between its name and what is at the bottom.</summary>
    void FitPictureAbove(float heightAtBottom)
    {
        var space = Camera.CanvasSize.Y - NameHeight - heightAtBottom;
        _splitView.MovePicture(
            (heightAtBottom - NameHeight) / 2,
            Math.Min(MaxPictureScale, space * PictureFraction / CharacterShowcase.ShowcaseSize.Y),
            IsOpen ? CharacterChangeSeconds : 0
        );
    }

    /// <summary>Returns the next (offset 1) or previous (offset -1) unlocked hero, or null if there is no other.</summary>
    CharacterModel? GetAdjacentCharacter(CharacterModel character, int offset)
    {
        var order = _browsingOrder;
        var index = order.IndexOf(character);
        if (index < 0)
            return order.FirstOrDefault();
        var neighbour = order[(index + offset + order.Count) % order.Count];
        return neighbour == character ? null : neighbour;
    }

    /// <summary>Called when the player turns to another hero, with an arrow button or by dragging.</summary>
    void OnMovedToAdjacentCharacter(int offset)
    {
        if (
            _focusedCharacter is not { IsLegacy: false } character
            || GetAdjacentCharacter(character, offset) is not { } neighbour
        )
            return;
        Feedback.Play("CharInfoScroll");
        Feedback.Play(HapticGroups.UiSmallImpact);
        _toasts.Get().Hide(animated: true);
        var wasEquipped = IsFocusedCharacterEquipped;
        InitializeWithCharacter(neighbour);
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
                .Help(next.Price, next.Placement, HandleReturnFromShop);
    }

    /// <summary>Upgrades the hero if the player has bought enough coins or gems in the shop.</summary>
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
        else
            _characters.Get().SelectCharacter(_focusedCharacter!);
    }

    /// <summary>
    /// Opens the home screen when the player equips the hero, so that they can start a match. Stays here if they only chose an
    /// outfit, which equips the hero too.
    /// </summary>
    void OnEquippedCharacterChanged(CharacterModel equipped)
    {
        if (!IsOpeningOrOpen)
            return;
        ShowEquippedState();
        if (!IsFocusedCharacterEquipped || _outfitsPopover.IsOpen)
            return;
        _showcase.PopInEquippedMedal();
        HideCharacterAndBlockInput();
        ServiceController.Get<HomeController>().Open();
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

    /// <summary>Opens the list of outfits. The player cannot turn to another hero until it is closed.</summary>
    void OpenOutfits()
    {
        if (_showcase.IsChangingCharacter || _focusedCharacter is not { } character)
            return;
        _outfitsPopover.Open(character.Skin);
        _showcase.SetCanChangeCharacter(false);
        _outfitsButton.Object.IsActive = _details.Object.IsActive = false;
        FitPictureAbove(OutfitsPopoverView.PanelHeight);
    }

    void PlayOutfitChange()
    {
        _showcase.Figure.Skin = _focusedCharacter!.Skin;
        _ = _showcase.Figure.Flash(OutfitFlashSeconds, 1);
        _showcase.Pedestal.Open();
        _showcase.Pedestal.EmitClouds();
        Feedback.Play("OutfitChange");
    }

    /// <summary>Shrinks the hero and ignores clicks, because another screen is about to open.</summary>
    void HideCharacterAndBlockInput()
    {
        _showcase.ShrinkCharacterToZero(ShrinkSeconds);
        _inputBlocker.Object.IsActive = true;
    }

    void UnblockInput() => _inputBlocker.Object.IsActive = false;

    void ShowToast(string textKey) =>
        _toasts.Get().ShowLocalizedToast($"CharacterPowers/{textKey}", "");
}
