using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>The whole collection, grouped as the player likes it. A card leads to the page of its character, or raises it at once.</summary>
public sealed class CharacterSelectionScreenView : UIScreenView
{
    public const string SortingTypeKey = "CharacterSelectionScreen.SortingType";

    const int MostColumns = 5;

    /// <summary>Two rows with their headers stay in sight in a wide window.</summary>
    const float MostGrowth = 1.07f;

    const float BubbleSeconds = 0.2f;
    const float ShineInterval = 3;

    /// <summary>Seconds by which the light comes later at the right end and at the foot of the canvas.</summary>
    static readonly Vector2 ShineDelayFactor = new(0.75f, 0.5f);

    static readonly Colour Glow = "#7B5BFF";

    static readonly Insets GridMargin = new(30, 300, 30, 330);

    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AchievementManager> _achievements = new();
    readonly CachedService<PowersChestController> _chests = new();

    List<CharacterSelectionGroup> _groups = [];

    /// <summary>Those of all groups, in the order of the cards.</summary>
    readonly Dictionary<SkinModel, SkinUnlockRequirement?> _challenges = [];

    List<CharacterModel> _shown = [];

    /// <summary>Whom the list moves to when it is filled again, unless somebody new is there.</summary>
    SkinModel? _wanted;

    /// <summary>Whose page the player comes back from.</summary>
    SkinModel? _lookedAt;

    float _shineAt;
    bool _isLockExplained;

    /// <summary>What keys had chosen then.</summary>
    Element? _explained;
    CardGrid _grid = null!;
    TabBar _sorting = null!;
    PillLabel _lockInfo = null!;

    /// <summary>How the player has sorted the collection.</summary>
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

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _sorting.Object.IsActive = _characters.Get().CanShowPowers;
        _sorting.Show((int)SortingType);
        base.Open(useTransition, transitionParams);
        ServiceController.TryGet<NavBarController>()?.SetGlowColor(Glow, instant: false);
        _lockInfo.Object.IsActive = false;
        FillContent();
        if ((_lookedAt ?? _shown.Find(IsUnseen)?.Skin ?? _wanted) is { } skin)
            ScrollTo(skin);
        (_lookedAt, _wanted) = (null, null);
        SkinPictures.PreloadMeshes(_shown.Select(character => character.Skin));
    }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.TryGet<HeaderView>()?.Show();
        _grid.RefreshCards();
    }

    /// <summary>Who is in view when the player leaves is no longer new; somebody further down is found the next time.</summary>
    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        for (var i = 0; i < _shown.Count; i++)
            if (IsUnseen(_shown[i]) && _grid.CardAt(i) is not null)
                _shown[i].IsNew = false;
    }

    protected internal override Element Build(Kit kit)
    {
        _grid = kit.CardGrid(
                GridMargin,
                CharacterSelectionCardView.CardSize,
                () => CharacterSelectionCardView.Make(kit, OnCharacterSelected, OnUpgradeClicked),
                (card, i) => Fill(card, _shown[i])
            )
            .WithHeaders(
                CharacterSelectionHeaderView.RowHeight,
                () => CharacterSelectionHeaderView.Make(kit),
                (header, i) => header.Show(_groups[i])
            );
        (_grid.MaxColumns, _grid.MaxScale) = (MostColumns, MostGrowth);
        _grid.GetCardHeight = i => CharacterSelectionCardView.HeightFor(_shown[i]);
        _sorting = kit.Tabs(
            [
                "CharacterPowers/cp_sort_rarity",
                "CharacterPowers/cp_sort_class",
                "CharacterPowers/cp_sort_ready",
                "CharacterPowers/cp_ui_level",
            ],
            activated: OnSortingSelected
        );
        _lockInfo = kit.PillLabel("CharacterPowers/cp_ui_info_locked", Palette.Ink, 84);
        _lockInfo.Order = 1;
        return kit.Layers(
            SeaBackground.Make(),
            _grid,
            kit.FullWidthLayers(_sorting.At(Top, y: -160), _lockInfo)
        );
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        OnSelected(_characters.Get().GetSelectedCharacter());
        EventBus.CharacterSelected += OnSelected;
        EventBus.GameStartedAllModes += OnGameStarted;
    }

    protected override void OnDestroyed()
    {
        EventBus.CharacterSelected -= OnSelected;
        EventBus.GameStartedAllModes -= OnGameStarted;
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (
            _isLockExplained
            && (
                Input.WasPointerPressed
                || _grid.List.IsScrolling
                || MenuFocus.FocusedElement != _explained
            )
        )
        {
            _isLockExplained = false;
            _lockInfo.ShrinkAndHide(BubbleSeconds);
        }
        // Whoever scrolls has enough to see.
        if (!IsOpen || _grid.List.IsScrolling || Clock.Time < _shineAt)
            return;
        _shineAt = Clock.Time + ShineInterval;
        ShineCards();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _chests.TryGet()?.LeftCardsPaid += OnLeftCardsPaid;
    }

    protected override void OnDisabled()
    {
        _chests.TryGet()?.LeftCardsPaid -= OnLeftCardsPaid;
        base.OnDisabled();
    }

    void FillContent()
    {
        _challenges.Clear();
        var canShowPowers = _characters.Get().CanShowPowers;
        _groups = canShowPowers
            ? CharacterSelectionSorter.Sort(SortingType, _characters.Get().GetAllCharacters())
            : [];
        var classics = CharacterSelectionSorter.GatherLegacy(
            _skins.Get().AllSkinsIncludingNonPurchasable,
            withCubes: !canShowPowers,
            canBeWon: skin => GetChallenge(skin) is not null
        );
        if (classics is not null)
            _groups.Add(classics);
        _shown = [.. _groups.SelectMany(group => group.Characters)];
        _grid.PopsInOnFirstView = false;
        _grid.Show([.. _groups.Select(group => group.Characters.Count)]);
        _grid.PopsInOnFirstView = true;
    }

    /// <summary>What wins a classic skin. None gets on while the player looks at it.</summary>
    SkinUnlockRequirement? GetChallenge(SkinModel skin)
    {
        if (!_challenges.TryGetValue(skin, out var challenge))
            _challenges[skin] = challenge = _achievements.Get().GetUnlockRequirement(skin);
        return challenge;
    }

    void Fill(CharacterSelectionCardView card, CharacterModel character) =>
        card.Show(
            character,
            isChosen: _characters.Get().GetSelectedCharacter().Skin == character.Skin,
            character is { IsLegacy: true, Skin.IsLocked: true }
                ? GetChallenge(character.Skin)
                : null
        );

    static bool IsUnseen(CharacterModel character) =>
        character is { IsUnlocked: true, IsNew: true };

    void ScrollTo(SkinModel skin)
    {
        var place = _shown.FindIndex(character => character.Skin == skin);
        if (place >= 0)
            _grid.ScrollTo(place);
    }

    void OnSortingSelected(int tab)
    {
        SortingType = (CharacterSelectionSortingTypes)tab;
        FillContent();
        _grid.List.Offset = Vector2.Zero;
        TrackingHelper.TrackCharacterScreenSortingChanged(SortingType);
    }

    void OnCharacterSelected(CharacterSelectionCardView card)
    {
        if (card.Character is { IsLegacy: false, IsUnlocked: false })
            ExplainLock(card);
        else if (card.Character.Skin.IsLocked && card.Character.IsLegacy)
            card.Refuse();
        else
            OpenInfoScreen(card.Character, autoPlayEvolution: false);
    }

    void OpenInfoScreen(CharacterModel character, bool autoPlayEvolution)
    {
        if (UIController.GetScreenSync<CharacterInfosScreenView>() is not { } page)
            return;
        page.FocussedCharacterChanged -= OnInfoScreenFocussedCharacterChanged;
        page.FocussedCharacterChanged += OnInfoScreenFocussedCharacterChanged;
        page.InitializeWithCharacter(character, autoPlayEvolution);
        UIController.OpenScreenSync<CharacterInfosScreenView>();
    }

    /// <summary>Whoever was chosen, here or elsewhere, is found at once, unless somebody new is there.</summary>
    void OnSelected(CharacterModel character) => (_wanted, _lookedAt) = (character.Skin, null);

    void OnGameStarted(GameMode mode) => OnSelected(_characters.Get().GetSelectedCharacter());

    void OnInfoScreenFocussedCharacterChanged(CharacterModel? character, SkinModel? legacySkin) =>
        _lookedAt = character?.Skin ?? legacySkin;

    void OnUpgradeClicked(CharacterSelectionCardView card)
    {
        var character = card.Character;
        if (character.NextUpgrade is not { } next)
            return;
        if (!CurrenciesController.CanSpendCurrency(next.Price))
        {
            var placement = next.IsEvolution
                ? Placement.character_evolve
                : Placement.character_upgrade;
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(next.Price, placement, _grid.RefreshCards);
            return;
        }
        _characters.Get().UpgradeCharacter(character);
        if (next.IsEvolution)
            OpenInfoScreen(character, autoPlayEvolution: true);
        else
            card.PlayUpgrade(next.Level);
        _grid.RefreshCards();
    }

    void OnLeftCardsPaid(CharacterModel character, CurrencyAmount paid)
    {
        if (_grid.CardAt(_shown.IndexOf(character)) is { } card)
            LeftCards.Show(paid, card);
    }

    void ExplainLock(CharacterSelectionCardView card)
    {
        _lockInfo.Object.Position = card.Object.Position;
        _lockInfo.PopIn(BubbleSeconds);
        // At the sides of a tall window, long words would be cut.
        UserInterface.UpdateLayout();
        var (place, room) = (
            _lockInfo.AnchoredPosition,
            (FullWidthElement.WindowWidth - _lockInfo.Width) / 2
        );
        _lockInfo.AnchoredPosition = place with { X = Math.Clamp(place.X, -room, room) };
        (_isLockExplained, _explained) = (true, MenuFocus.FocusedElement);
    }

    /// <summary>Lets a light run over all cards, from the upper left corner on.</summary>
    void ShineCards()
    {
        for (var i = 0; i < _shown.Count; i++)
        {
            if (_grid.CardAt(i) is not CharacterSelectionCardView card)
                continue;
            var place = card.CanvasCentre / Camera.CanvasSize.X;
            var delay = Vector2.Dot(place with { Y = -place.Y }, ShineDelayFactor);
            DelayedCall.After(Math.Max(0, delay + 1), card.Shine, owner: card);
        }
    }
}
