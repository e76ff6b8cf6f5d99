using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.JourneyUi;
using Tolva2.Outfits;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.WorldUi;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// The collection: a screen with the cards of all heroes, in groups that the player can choose. A click on a card opens the
/// screen of that hero.
/// </summary>
public sealed class CharacterSelectionScreenView : UIScreenView
{
    public const string SortingTypeKey = "CharacterSelectionScreen.SortingType";

    /// <summary>Highest number of columns. Most groups fit into one row then.</summary>
    const int MaxColumns = 5;

    const float LockedTooltipFadeSeconds = 0.2f;
    const float LockedTooltipLineWidth = 620;

    /// <summary>How far heads reach beyond the upper edge of a card.</summary>
    const float HeadHeight = 50;
    const float ShineInterval = 3;

    /// <summary>Seconds by which the light on the cards is delayed, for each canvas width to the right (X) or down (Y).</summary>
    static readonly Vector2 ShineDelayFactor = new(0.75f, 0.5f);

    static readonly Insets GridMargin = new(30, 24, 30, 56);

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();
    readonly CachedService<PowersChestController> _chests = new();
    readonly CachedService<CharacterOutfitsController> _outfits = new();

    List<CharacterSelectionGroup> _groups = [];

    /// <summary>What unlocks each classic skin, or null if nothing does. Cached until the collection is filled again.</summary>
    readonly Dictionary<SkinModel, SkinUnlockRequirement?> _unlockRequirements = [];

    List<CharacterModel> _shownCharacters = [];

    /// <summary>The skin selected last, or null. The list scrolls to it when the screen opens.</summary>
    SkinModel? _selectedSkin;

    /// <summary>The skin whose details the player has just viewed, or null. The list scrolls back to it.</summary>
    SkinModel? _lastViewedSkin;

    float _nextShineTime;
    bool _isLockedTooltipShown;

    /// <summary>Element that had the focus when the tooltip appeared. If the focus moves, the tooltip disappears.</summary>
    Element? _focusWhenTooltipShown;
    readonly SelectedCharacterView _selectedCharacter;
    readonly CardGrid _grid;
    readonly TabBar _sortingTabs;
    readonly PillLabel _lockedTooltip;

    public CharacterSelectionScreenView()
    {
        var kit = new UiKit();
        _grid = kit.CardGrid(
                GridMargin,
                CharacterSelectionCardView.CardSize,
                () => new CharacterSelectionCardView(kit, OnCharacterSelected, OnUpgradeClicked),
                (card, i) => Fill(card, _shownCharacters[i])
            )
            .WithHeaders(
                CharacterSelectionHeaderView.RowHeight,
                () => new CharacterSelectionHeaderView(kit),
                (header, i) => header.Show(_groups[i])
            );
        _grid.MaxColumns = MaxColumns;
        _sortingTabs = kit.Tabs(
            [
                "CharacterPowers/cp_sort_rarity",
                "CharacterPowers/cp_sort_class",
                "CharacterPowers/cp_sort_ready",
                "CharacterPowers/cp_ui_level",
            ],
            activated: OnSortingSelected
        );
        _lockedTooltip = kit.PillLabel("", Palette.Ink, 84);
        _lockedTooltip.Padding = new(36, 18, 36, 18);
        _lockedTooltip.Order = 1;
        _selectedCharacter = new SelectedCharacterView(kit);
        SetContent(
            kit.Layers(
                new ThemedBackground(),
                new CollectionLayout(_selectedCharacter, _sortingTabs, _grid),
                kit.FullWidthLayers(_lockedTooltip)
            )
        );
    }

    /// <summary>How the collection is grouped and sorted. The player's choice is saved.</summary>
    public static CharacterSelectionSortingTypes SortingType
    {
        get
        {
            var stored = (CharacterSelectionSortingTypes)Preferences.GetInt(SortingTypeKey);
            return
                stored
                    is >= CharacterSelectionSortingTypes.Rarity
                        and <= CharacterSelectionSortingTypes.Level
                ? stored
                : CharacterSelectionSortingTypes.Rarity;
        }
        private set
        {
            Preferences.Set(SortingTypeKey, (int)value);
            PreferencesSaver.Save();
        }
    }

    public override Colour NavBarGlowColour => ScreenTheme.Water.Bottom;

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _sortingTabs.Object.IsActive = _characters.Get().CanShowPowers;
        _sortingTabs.Show((int)SortingType);
        base.Open(useTransition, transitionParams);
        _lockedTooltip.Object.IsActive = false;
        _selectedCharacter.Show(_characters.Get().GetSelectedCharacter());
        FillContent();
        if ((_lastViewedSkin ?? _selectedSkin) is { } skin)
            ScrollTo(skin);
        (_lastViewedSkin, _selectedSkin) = (null, null);
        SkinPictures.PreloadMeshes(_shownCharacters.Select(character => character.Skin));
    }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show();
        _grid.RefreshCards();
    }

    /// <summary>Marks all new heroes as seen.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        foreach (var character in _characters.Get().GetAllCharacters())
            if (character.IsUnlocked)
                character.IsNew = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        RememberSelectedCharacter(_characters.Get().GetSelectedCharacter());
        EventBus.CharacterSelected += RememberSelectedCharacter;
        EventBus.GameStartedAllModes += OnGameStarted;
        ServiceController.Get<UIController>().ScreenOpened += OnScreenOpened;
    }

    protected override void OnDestroyed()
    {
        EventBus.CharacterSelected -= RememberSelectedCharacter;
        EventBus.GameStartedAllModes -= OnGameStarted;
        ServiceController.TryGet<UIController>()?.ScreenOpened -= OnScreenOpened;
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (
            _isLockedTooltipShown
            && (
                Input.WasPointerPressed
                || _grid.List.IsScrolling
                || MenuFocus.FocusedElement != _focusWhenTooltipShown
            )
        )
        {
            _isLockedTooltipShown = false;
            _lockedTooltip.ShrinkAndHide(LockedTooltipFadeSeconds);
        }
        // No light runs over the cards while the player scrolls.
        if (!IsOpen || _grid.List.IsScrolling || Clock.Time < _nextShineTime)
            return;
        _nextShineTime = Clock.Time + ShineInterval;
        PlayShineOnCards();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _chests.Get().SurplusCardsPaid += ShowSurplusCardsPayout;
        _outfits.Get().OfferEnded += _grid.RefreshCards;
    }

    protected override void OnDisabled()
    {
        _chests.TryGet()?.SurplusCardsPaid -= ShowSurplusCardsPayout;
        _outfits.TryGet()?.OfferEnded -= _grid.RefreshCards;
        base.OnDisabled();
    }

    void FillContent()
    {
        _unlockRequirements.Clear();
        var canShowPowers = _characters.Get().CanShowPowers;
        _groups = canShowPowers
            ? CharacterSelectionSorter.Sort(SortingType, _characters.Get().GetAllCharacters())
            : [];
        var legacyGroup = CharacterSelectionSorter.MakeLegacyGroup(
            _skins.Get().AllSkinsIncludingNonPurchasable,
            includeCubes: !canShowPowers,
            canBeWon: skin => GetUnlockRequirement(skin) is not null
        );
        if (legacyGroup is not null)
            _groups.Add(legacyGroup);
        _shownCharacters = [.. _groups.SelectMany(group => group.Characters)];
        _grid.PopsInCardsWhenFirstSeen = false;
        _grid.Show([.. _groups.Select(group => group.Characters.Count)]);
        _grid.PopsInCardsWhenFirstSeen = true;
    }

    /// <summary>Returns how to unlock a classic skin, or null if nothing unlocks it.</summary>
    SkinUnlockRequirement? GetUnlockRequirement(SkinModel skin)
    {
        if (!_unlockRequirements.TryGetValue(skin, out var requirement))
            _unlockRequirements[skin] = requirement = _achievements
                .Get()
                .GetUnlockRequirement(skin);
        return requirement;
    }

    void Fill(CharacterSelectionCardView card, CharacterModel character) =>
        card.Show(
            character,
            isSelected: _characters.Get().GetSelectedCharacter().Skin == character.Skin,
            character is { IsLegacy: true, Skin.IsLocked: true }
                ? GetUnlockRequirement(character.Skin)
                : null
        );

    void ScrollTo(SkinModel skin)
    {
        var index = _shownCharacters.FindIndex(character => character.Skin == skin);
        if (index >= 0)
            _grid.ScrollTo(index);
    }

    void OnSortingSelected(int tab)
    {
        SortingType = (CharacterSelectionSortingTypes)tab;
        FillContent();
        _grid.ScrollTo(0);
        TrackingHelper.TrackCharacterScreenSortingChanged(SortingType);
    }

    void OnCharacterSelected(CharacterSelectionCardView card)
    {
        if (card.Character is { IsLegacy: false, IsUnlocked: false })
            ShowLockedTooltip(card);
        else if (card.Character.Skin.IsLocked && card.Character.IsLegacy)
            card.ShakePicture();
        else
            OpenInfoScreen(card.Character, autoPlayEvolution: false);
    }

    void OpenInfoScreen(CharacterModel character, bool autoPlayEvolution)
    {
        if (UIController.GetScreenSync<CharacterInfosScreenView>() is not { } screen)
            return;
        screen.FocussedCharacterChanged -= OnInfoScreenFocussedCharacterChanged;
        screen.FocussedCharacterChanged += OnInfoScreenFocussedCharacterChanged;
        screen.InitializeWithCharacter(character, autoPlayEvolution);
        UIController.OpenScreenSync<CharacterInfosScreenView>();
    }

    /// <summary>Makes the screen scroll to this hero or classic skin when it opens.</summary>
    void RememberSelectedCharacter(CharacterModel character) =>
        (_selectedSkin, _lastViewedSkin) = (character.Skin, null);

    void OnGameStarted(GameMode mode) =>
        RememberSelectedCharacter(_characters.Get().GetSelectedCharacter());

    /// <summary>Makes the screen scroll to the selected hero again, except after a short look at another main screen.</summary>
    void OnScreenOpened(UIScreenView screen)
    {
        if (
            screen
            is not (
                HomeScreenView
                or WorldScreenView
                or JourneyScreenView
                or PowerupsScreenView
                or CharacterSelectionScreenView
                or CharacterInfosScreenView
            )
        )
            _selectedSkin = _characters.Get().GetSelectedCharacter().Skin;
    }

    void OnInfoScreenFocussedCharacterChanged(CharacterModel? character, SkinModel? legacySkin) =>
        _lastViewedSkin = character?.Skin ?? legacySkin;

    void OnUpgradeClicked(CharacterSelectionCardView card)
    {
        var character = card.Character;
        if (character.NextUpgrade is not { } next)
            return;
        if (!CurrenciesController.CanSpendCurrency(next.Price))
        {
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(next.Price, next.Placement, _grid.RefreshCards);
            return;
        }
        _characters.Get().UpgradeCharacter(character);
        if (next.IsEvolution)
            OpenInfoScreen(character, autoPlayEvolution: true);
        else
            card.PlayUpgrade(character.Level);
        _grid.RefreshCards();
    }

    void ShowSurplusCardsPayout(CharacterModel character, CurrencyAmount payout)
    {
        if (_grid.CardAt(_shownCharacters.IndexOf(character)) is { } card)
            SurplusCardsPayoutAnimation.Show(payout, card);
    }

    /// <summary>Says what a locked hero can do and where to find it, below the card or, at the bottom, above it.</summary>
    void ShowLockedTooltip(CharacterSelectionCardView card)
    {
        var power = CharactersUtils.GetPowerDescription(card.Character.PowerModels[0].Type);
        var place = LocalizationManager.GetTranslation("CharacterPowers/cp_ui_info_locked");
        _lockedTooltip.Label.Text = $"{power}\n{place}";
        _lockedTooltip.WrapText(LockedTooltipLineWidth);
        _lockedTooltip.PopIn(LockedTooltipFadeSeconds);
        // Calculates the size of the tooltip.
        UserInterface.UpdateLayout();
        var (frame, height) = (card.FrameArea, _lockedTooltip.Height);
        var y =
            frame.Y - height > NavBarController.ReservedHeight
                ? frame.Y - height / 2
                : frame.Top + HeadHeight + height / 2;
        var offset = new Vector2(frame.Centre.X, y) - Camera.CanvasSize / 2;
        // Near the sides of the window, the tooltip is moved so that it is not cut off.
        var maxOffsetX = (FullWidthElement.WindowWidth - _lockedTooltip.Width) / 2;
        _lockedTooltip.AnchoredPosition = offset with
        {
            X = Math.Clamp(offset.X, -maxOffsetX, maxOffsetX),
        };
        (_isLockedTooltipShown, _focusWhenTooltipShown) = (true, MenuFocus.FocusedElement);
    }

    /// <summary>Lets a light run over all cards in view, starting at the upper left.</summary>
    void PlayShineOnCards()
    {
        for (var i = 0; i < _shownCharacters.Count; i++)
        {
            if (_grid.CardAt(i) is not CharacterSelectionCardView card)
                continue;
            var position = card.CanvasCentre / Camera.CanvasSize.X;
            var delay = Vector2.Dot(position with { Y = -position.Y }, ShineDelayFactor);
            DelayedCall.After(Math.Max(0, delay + 1), card.Shine, owner: card);
        }
    }
}
