using Tolva2.Characters;
using Tolva2.Outfits;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// Card of a hero in the collection, with its level and what the next level costs. Can also show a classic skin, which has no
/// levels.
/// </summary>
public sealed class CharacterSelectionCardView : Element
{
    public const float PictureSize = 214;

    const float FrameHeight = 366;
    const float MinimalHeight = FrameHeight + 6;
    const float ShortcutHeight = 132;

    /// <summary>Height of the part of the card's gauge that is below the frame.</summary>
    const float GaugeHeight = 70;

    /// <summary>Space below the upgrade button for the hat or ears of the hero in the next row.</summary>
    const float ShortcutMargin = 28;

    /// <summary>
    /// How much higher a card is in a wide window. Heroes have a foot there with the price, classic skins have larger texts.
    /// </summary>
    const float ExtraHeightInWideWindow = 62;
    const float FootHeight = 74;
    const float FootMargin = 12;

    /// <summary>How far the middle of the foot is below the upper edge of the card.</summary>
    const float FootY = FrameHeight + ExtraHeightInWideWindow - FootHeight / 2 - 20;

    const float NameHeight = 82;
    const float NameHeightAboveFoot = 68;

    public static readonly Vector2 CardSize = new(
        324,
        MinimalHeight + ShortcutHeight + ShortcutMargin + 10
    );

    /// <summary>How far the picture is above the middle of its window, because the level covers the lower edge.</summary>
    const float PictureY = 10;

    const float ShineStrength = 0.45f;

    /// <summary>
    /// How far the middle of badges in the lower corners of the picture is below the upper edge of the card. They cover no horns or
    /// ears there.
    /// </summary>
    const float BadgeY = 254;

    /// <summary>The same for the progress bar above a text that says how to unlock a skin.</summary>
    const float RequirementY = 240;
    const float LockX = -36;

    /// <summary>Offset of the "New" label from the upper right corner. It is between the level and the hero's ears.</summary>
    static readonly Vector2 NewTagOffset = new(16, -182);

    static readonly Colour LegacyColour = "#9AA8CF";

    readonly CachedService<CharacterOutfitsController> _outfits = new();

    readonly ItemCard _frame;
    readonly Image _classBadge;
    readonly Image _lock;
    readonly Image _arrow;
    readonly PillLabel _levelLabel;
    readonly ProgressBar _requirementBar;
    readonly PillLabel _newTag;
    readonly Image _equippedMedal;
    readonly DiscountBadge _outfitOffer;
    readonly CharacterUpgradeShortcut _upgradeShortcut;
    readonly CharacterUpgradeShortcut _foot;
    readonly Image _lockedFoot;
    readonly CharacterCardLevelUpAnimation _levelUpAnimation;

    public CharacterSelectionCardView(
        UiKit kit,
        Action<CharacterSelectionCardView> onClick,
        Action<CharacterSelectionCardView> onUpgradeClick
    )
        : base("Card")
    {
        SetSize(CardSize);
        Vector2 size = new(CardSize.X, FrameHeight);
        Add(
            _frame = kit.ItemCard("", Icons.Lock, Palette.PlayerBlue, "", () => onClick(this), size)
                .At(Top)
        );
        _frame.Item.SetSize(new(PictureSize));
        _frame.Item.AnchoredPosition = new(0, PictureY);
        _frame.Label.Style = _frame.Label.Style with { Wraps = true };
        _frame.Add(
            _classBadge = kit.Icon(CharacterClassType.Paint.Badge, 60).On(TopLeft, 38, -BadgeY)
        );
        _frame.Add(_arrow = kit.Icon(Icons.UpgradeArrow, 60).On(TopRight, -30, -FrameHeight / 2));
        _frame.Add(_levelLabel = MakeLevelLabel(kit).On(Top, y: -BadgeY));
        _frame.Add(
            _requirementBar = kit.ProgressBar("Challenge", Palette.Gold, CardSize.X - 50, 48)
                .On(Top, y: -RequirementY)
        );
        _lockedFoot = new Image("Foot")
        {
            Picture = ControlPictures.RoundedBox(Palette.Ink.WithAlpha(0.12f), FootHeight / 3),
        };
        _lockedFoot.SetSize(new(CardSize.X - 2 * FootMargin, FootHeight));
        _frame.Add(_lockedFoot.On(Top, y: -FootY));
        _frame.Add(_lock = kit.Icon(Icons.LockBadge, 70).On(TopRight, LockX, -BadgeY));
        _frame.Add(
            _outfitOffer = new DiscountBadge(kit, 100).On(TopRight, -34, 20 - FrameHeight / 2)
        );
        _newTag = kit.AddNewLabel(_frame);
        _newTag.AnchorToParent(TopRight, NewTagOffset);
        _frame.Add(
            _equippedMedal = kit.Icon(CharacterShowcase.EquippedMedal, 76)
                .On(TopRight, -42, -BadgeY)
        );

        Add(
            _upgradeShortcut = new CharacterUpgradeShortcut(kit, CardSize.X, ShortcutHeight, () =>
                onUpgradeClick(this)
            ).At(Bottom, y: ShortcutMargin)
        );
        Add(
            _foot = new CharacterUpgradeShortcut(kit, CardSize.X - 2 * FootMargin, FootHeight, () =>
                onUpgradeClick(this)
            ).On(Top, y: -FootY)
        );
        _levelUpAnimation = new(_frame.Item, ShowLevel);
    }

    static bool IsWindowWide => SplitView.FitsSideBySide(FullWidthElement.WindowWidth);

    public CharacterModel Character { get; private set; } = null!;

    public string LevelText => _levelLabel.Label.Text;

    /// <summary>The part of the card with picture and name.</summary>
    public Rect FrameArea => _frame.CanvasArea;

    /// <summary>Returns the height of a hero's card, which depends on what is below the picture.</summary>
    public static float GetCardHeight(CharacterModel character) =>
        IsWindowWide ? MinimalHeight + ExtraHeightInWideWindow
        : !character.IsUnlocked ? MinimalHeight
        : character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true) ? CardSize.Y
        : MinimalHeight + GaugeHeight + ShortcutMargin;

    /// <summary>Shows a hero or classic skin on this card. Cards are reused, so this updates all elements.</summary>
    /// <param name="requirement">How to unlock the classic skin, or null if it is unlocked or if the card shows a hero.</param>
    public void Show(CharacterModel character, bool isSelected, SkinUnlockRequirement? requirement)
    {
        if (character != Character)
            _levelUpAnimation.Stop();
        Character = character;
        var (isLegacy, isOwned) = (
            character.IsLegacy,
            character.IsLegacy ? !character.Skin.IsLocked : character.IsUnlocked
        );
        var hasFoot = IsWindowWide && !character.IsLegacy;
        _frame.Object.Name = character.Skin.Id;
        _frame.Label.Text = requirement?.Description ?? character.Name;
        _frame.Colour = isLegacy ? LegacyColour : character.Rarity.Colour;
        _frame.IsCalm = !isOwned;
        _frame.Item.Picture = character.Skin.Icon;
        SetShown(_classBadge, !isLegacy);
        if (!isLegacy)
            _classBadge.Picture = character.Config.Class.Badge;
        var isCounted = requirement is { HasGoal: true };
        SetShown(_lock, !isOwned && !isCounted);
        _lock.AnchoredPosition = hasFoot ? new(-CardSize.X / 2, -FootY) : new(LockX, -BadgeY);
        SetShown(_requirementBar, isCounted);
        requirement?.ShowProgress(_requirementBar);
        SetShown(_equippedMedal, isSelected);
        var isNew = !isSelected && character is { IsUnlocked: true, IsNew: true };
        SetShown(_newTag, isNew);
        SetShown(_levelLabel, character.IsUnlocked);
        var canUpgrade =
            character.IsUnlocked && character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true);
        SetShown(_arrow, canUpgrade && !isNew);
        // A card has only one sign that asks for attention.
        var offer = isNew || canUpgrade ? null : _outfits.Get().GetOutfitToOffer();
        _outfitOffer.Show(offer?.SkinModel == character.Skin ? offer : null);
        if (!_levelUpAnimation.IsPlaying)
            ShowLevel(character.Level);
        ShowUpgrade(hasFoot);
    }

    /// <summary>Shakes the picture after a click, because the classic skin is locked.</summary>
    public void ShakePicture()
    {
        Tweens.Kill(_frame.Item, complete: true);
        _frame.Item.PunchPosition(new(10, 0, 0), 0.5f).On(TimeSource.Unscaled);
    }

    /// <summary>Animates a new level of the hero. If there are several, they are shown one after another.</summary>
    public void PlayUpgrade(int newLevel) => _levelUpAnimation.Play(newLevel);

    /// <summary>Lets a light run over the card, unless the hero is locked.</summary>
    public void Shine()
    {
        if (Character.IsUnlocked && Object.IsActiveInHierarchy)
            _frame.Shine(ShineStrength);
    }

    /// <summary>Shows what the next level costs on the foot of the card, or below the card if it has no foot.</summary>
    void ShowUpgrade(bool hasFoot)
    {
        var extraHeight = IsWindowWide ? ExtraHeightInWideWindow : 0;
        var nameHeight = hasFoot ? NameHeightAboveFoot : NameHeight + extraHeight;
        _frame.Height = FrameHeight + extraHeight;
        _frame.Label.Height = nameHeight;
        _frame.ContentPanel.Padding = _frame.ContentPanel.Padding with
        {
            Bottom = extraHeight + NameHeight - nameHeight,
        };
        _foot.Show(Character);
        _upgradeShortcut.Show(Character);
        SetShown(hasFoot ? _upgradeShortcut : _foot, false);
        SetShown(_lockedFoot, hasFoot && !Character.IsUnlocked);
    }

    void ShowLevel(int level)
    {
        var word = LocalizationManager.GetTranslation("CharacterPowers/cp_ui_level");
        if (Character.Rarity == CharacterRarityType.Legendary)
            word = LegendaryTextFormatter.FormatLegendaryLevel(word);
        _levelLabel.Label.SetText($"{word} {level}");
    }

    static PillLabel MakeLevelLabel(UiKit kit)
    {
        var level = kit.PillLabel("", Palette.Ink.WithAlpha(0.85f), 46);
        level.Padding = new(20, 0, 20, 0);
        level.Label.Style = level.Label.Style with { Size = 30 };
        level.Label.ParsesMarkup = true;
        return level;
    }

    static void SetShown(Element element, bool isShown) => element.Object.IsActive = isShown;
}
