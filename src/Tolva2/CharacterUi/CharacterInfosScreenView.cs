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
    const float LeaveSeconds = 0.15f;
    const float SwapSeconds = 0.3f;
    const float ChangeSeconds = 0.5f;

    /// <summary>Long ears stay below the wallet.</summary>
    const float StageLowering = 150;

    /// <summary>Beside the character, with two rows of powers.</summary>
    const float WordsHeight = 1120;

    static readonly (Colour Centre, Colour Foot) ClassicLight = ("#7D8DBE", "#3A4670");

    /// <summary>Where the character stands in a tall window, and how large: the more is said below it, the less room is left.</summary>
    static readonly (float Height, float Scale) AboveOneRow = (104, 0.98f);
    static readonly (float Height, float Scale) AboveTwoRows = (226, 0.8f);
    static readonly (float Height, float Scale) AboveNothing = (20, 1.15f);
    static readonly (float Height, float Scale) AboveOutfits = (180, 0.96f);

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<PowersChestController> _chests = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<ToastController> _toasts = new();
    readonly Show _show;

    CharacterBackdrop _backdrop = null!;
    SplitView _sides = null!;
    CharacterStage _stage = null!;
    CharacterHeaderBackground _name = null!;
    CharacterSheet _sheet = null!;
    CharacterGrowth _growth = null!;
    OutfitsButton _outfitsButton = null!;
    OutfitsPopoverView _outfits = null!;

    /// <summary>Keeps the pointer from everything while something plays; a tap on it hurries that.</summary>
    Button _curtain = null!;

    CharacterModel? _focusedCharacter;
    SkinModel? _focusedLegacySkin;
    bool _openWithEvolution;

    /// <summary>The characters through which arrows and pulls lead, as the collection is sorted. It stays while one of them grows.</summary>
    List<CharacterModel> _walkingOrder = [];

    public CharacterInfosScreenView() => _show = new(this, onFailure: ShowFocus);

    /// <summary>Another character, or a classic skin.</summary>
    public event Action<CharacterModel?, SkinModel?>? FocussedCharacterChanged;

    protected override Element DefaultFocus => _sheet.UpgradeButton;

    bool IsEquipped =>
        _focusedLegacySkin is { } skin
            ? _characters.Get().GetSelectedCharacter().Skin == skin
            : _characters.Get().GetSelectedCharacter() == _focusedCharacter;

    protected internal override Element Build(Kit kit)
    {
        _stage = CharacterStage.Make(kit, _outfitsButton = OutfitsButton.Make(kit, OpenOutfits));
        _stage.Turned += OnTurned;
        _backdrop = CharacterBackdrop.Make(kit, _stage);
        _name = kit.TitleBand<CharacterHeaderBackground>(
            "",
            Palette.PlayerBlue,
            Palette.PlayerBlue,
            660
        );
        _sheet = CharacterSheet.Make(kit, OnUpgradePressed, ExplainUpgrade, OnEquipPressed);
        _outfits = OutfitsPopoverView.Make(kit);
        _outfits.Selected += ChangeClothes;
        _outfits.Closed += ShowFocus;
        var close = kit.IconButton("Close", Icons.Cross, Palette.Danger, GoBack);
        _growth = new(_show, _stage, _sheet, _backdrop, others: [_name, close], rest: ShowFocus);
        _sides = kit.SplitView(
            _stage,
            pictureY: 200,
            _name.At(Top, y: -170),
            _sheet.At(Bottom, y: 56),
            _outfits.At(Bottom)
        );
        _sides.PictureLowering = StageLowering;
        _sides.LimitDetailsHeight(WordsHeight);
        _curtain = New<Button>("Curtain");
        _curtain.FillParent();
        _curtain.Click += () => _show.TrySkip();
        return kit.Layers(
            _backdrop,
            _sides,
            kit.FullWidthLayers(close.At(TopRight, -40, -50)),
            _curtain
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
            _growth.MakeRoom();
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
        // Who was chosen with a new outfit is still the one who was looked at last.
        Safely.Raise(FocussedCharacterChanged, _focusedCharacter, _focusedLegacySkin);
        if (CharacterDoor.HasCollection)
            UIController.OpenScreenSync<CharacterSelectionScreenView>();
        else
            base.GoBack();
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        if (_openWithEvolution)
            PlayGrowth();
        _openWithEvolution = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CurrenciesController.OnCurrencyChanged += OnCurrencyAmountChanged;
        EventBus.CharacterSelected += OnEquippedCharacterChanged;
        EventBus.CharacterLevelChanged += OnCharacterUpgraded;
        _characters.TryGet()?.OnCardsGained += OnCardsGained;
        _chests.TryGet()?.LeftCardsPaid += OnLeftCardsPaid;
    }

    protected override void OnDisabled()
    {
        CurrenciesController.OnCurrencyChanged -= OnCurrencyAmountChanged;
        EventBus.CharacterSelected -= OnEquippedCharacterChanged;
        EventBus.CharacterLevelChanged -= OnCharacterUpgraded;
        _characters.TryGet()?.OnCardsGained -= OnCardsGained;
        _chests.TryGet()?.LeftCardsPaid -= OnLeftCardsPaid;
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _stage.KeepArrowsLarge(_sides.PictureScale);
    }

    void Focus(CharacterModel? character, SkinModel? legacySkin, bool autoPlayEvolution)
    {
        (_focusedCharacter, _focusedLegacySkin) = (character, legacySkin);
        _openWithEvolution = autoPlayEvolution;
        if (IsOpeningOrOpen)
            ShowFocus();
        Safely.Raise(FocussedCharacterChanged, character, legacySkin);
    }

    /// <summary>Whoever is in the middle, at rest, whatever the page showed before.</summary>
    void ShowFocus()
    {
        if (_focusedCharacter is { } character)
            ShowCharacter(character);
        else
            ShowClassic(_focusedLegacySkin!);
        ShowEquipped();
        _outfitsButton.Show(_focusedCharacter?.Skin);
        _sheet.Object.IsActive = !_outfits.IsOpen;
        _growth.Rest();
        RaiseCurtain();
    }

    void ShowCharacter(CharacterModel character)
    {
        character.IsNew = false;
        _stage.Show(character, NeighbourOf(character, -1), NeighbourOf(character, 1));
        _name.ShowName(character.Name, character.Rarity);
        var isLegendary = character.Rarity == CharacterRarityType.Legendary;
        _backdrop.Show(character.Rarity.Light, isLegendary, IsOpen ? SwapSeconds : 0);
        _sheet.Show(character);
        MovePicture(_sheet.HasTwoRows ? AboveTwoRows : AboveOneRow);
    }

    void ShowClassic(SkinModel skin)
    {
        _stage.Show(skin);
        _name.SetBackground(BackgroundType.Legacy);
        _name.SetAnimation(AnimationType.None);
        _name.Label.Text = skin.Title;
        _backdrop.Show(ClassicLight, hasFlare: false, IsOpen ? SwapSeconds : 0);
        _sheet.ShowClassic();
        MovePicture(AboveNothing);
    }

    void ShowEquipped()
    {
        _sheet.ShowEquipped(IsEquipped);
        _stage.ShowEquipped(IsEquipped);
    }

    void MovePicture((float Height, float Scale) place) =>
        _sides.MovePicture(place.Height, place.Scale, IsOpen ? SwapSeconds : 0);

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
        _stage.PlaySwap(wasEquipped, IsEquipped, SwapSeconds);
        _sheet.PlaySwap(SwapSeconds);
    }

    void OnUpgradePressed()
    {
        if (
            _stage.IsMoving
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

    void ExplainUpgrade() =>
        ShowToast(
            _focusedCharacter?.NextUpgrade is null ? "cp_ui_toast_maxed" : "cp_ui_toast_lack_cards"
        );

    void OnCharacterUpgraded(CharacterModel character)
    {
        if (!IsOpeningOrOpen || character != _focusedCharacter)
            return;
        if (character.Level > _sheet.ShownLevel)
            PlayGrowth();
        else
            ShowFocus();
    }

    void PlayGrowth()
    {
        _curtain.Object.IsActive = true;
        _growth.Play(_focusedCharacter!, finish: RaiseCurtain);
    }

    void OnEquipPressed()
    {
        if (_stage.IsMoving)
            return;
        if (IsEquipped)
        {
            ShowToast("cp_ui_toast_equipped");
            _stage.SwingMedal();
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
        ShowEquipped();
        if (!IsEquipped || _outfits.IsOpen)
            return;
        _stage.AwardMedal();
        Leave();
        ServiceController.TryGet<HomeController>()?.Open();
    }

    void OnCurrencyAmountChanged(CurrencyChange change)
    {
        if (IsOpeningOrOpen && _focusedCharacter?.NextUpgrade?.Price.Currency == change.Currency)
            _sheet.ShowPrice();
    }

    void OnCardsGained(CardGain gain)
    {
        if (IsOpeningOrOpen && gain.Character == _focusedCharacter)
            _sheet.Show(gain.Character);
    }

    void OnLeftCardsPaid(CharacterModel character, CurrencyAmount paid)
    {
        if (IsOpeningOrOpen && character == _focusedCharacter)
            LeftCards.Show(paid, _sheet.Cards);
    }

    /// <summary>As long as the outfits are open, nothing else can be changed.</summary>
    void OpenOutfits()
    {
        if (_stage.IsMoving || _focusedCharacter is not { } character)
            return;
        _outfits.Open(character.Skin);
        _stage.SetTurnable(false);
        _outfitsButton.Object.IsActive = _sheet.Object.IsActive = false;
        MovePicture(AboveOutfits);
    }

    void ChangeClothes()
    {
        _stage.Figure.Skin = _focusedCharacter!.Skin;
        _ = _stage.Figure.Flash(ChangeSeconds, 1);
        _stage.Pedestal.Open();
        _stage.Pedestal.EmitClouds();
        Feedback.Play("OutfitChange");
    }

    /// <summary>The character steps back, and nothing can be pressed any more.</summary>
    void Leave()
    {
        _stage.Leave(LeaveSeconds);
        _curtain.Object.IsActive = true;
    }

    void RaiseCurtain() => _curtain.Object.IsActive = false;

    void ShowToast(string term) =>
        _toasts.TryGet()?.ShowLocalizedToast($"CharacterPowers/{term}", "");
}
