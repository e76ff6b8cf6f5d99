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
    /// <summary>Includes free space above the frame, because ears and horns reach beyond it.</summary>
    public static readonly Vector2 CardSize = new(324, FrameHeight + 36);

    const float FrameHeight = 440;
    public const float PictureSize = 206;
    const float NameHeight = 68;
    const float Margin = 26;

    /// <summary>How much of the frame's height is the picture, including the margin above it.</summary>
    const float PictureHeight = 266;
    const float LockedPaleness = 0.5f;

    static readonly Colour LegacyColour = "#9AA8CF";

    readonly CachedService<CharacterOutfitsController> _outfits = new();

    readonly ItemCard _frame;
    readonly Image _classBadge;
    readonly Image _lock;
    readonly PillLabel _levelLabel;
    readonly ProgressBar _requirementBar;
    readonly Image _equippedMedal;
    readonly PillLabel _newLabel;

    // Signs in the upper right corner. A card has only one of them.
    readonly Image _upgradeSign;
    readonly DiscountBadge _outfitOffer;
    readonly CharacterUpgradeShortcut _upgradeShortcut;
    readonly CharacterCardLevelUpAnimation _levelUpAnimation;

    public CharacterSelectionCardView(
        UiKit kit,
        Action<CharacterSelectionCardView> onClick,
        Action<CharacterSelectionCardView> onUpgradeClick
    )
        : base("Card")
    {
        SetSize(CardSize);
        var size = new Vector2(CardSize.X, FrameHeight - CharacterUpgradeShortcut.ShortcutSize.Y);
        _frame = kit.ItemCard("", Icons.Lock, Palette.PlayerBlue, "", () => onClick(this), size);
        _frame.Height = FrameHeight;
        Add(_frame.At(Bottom));
        _frame.Item.SetSize(new(PictureSize));
        _frame.Label.Style = _frame.Label.Style with { Wraps = true };
        _frame.Add(
            _classBadge = kit.Icon(CharacterClassType.Paint.Badge, 60)
                .On(TopLeft, 46, 34 - PictureHeight)
        );
        _frame.Add(_lock = kit.Icon(Icons.LockBadge, 70).On(TopRight, -46, 34 - PictureHeight));
        _frame.Add(
            _equippedMedal = kit.Icon(CharacterShowcase.EquippedMedal, 76)
                .On(TopRight, -46, 34 - PictureHeight)
        );
        _frame.Add(
            _requirementBar = kit.ProgressBar("Challenge", Palette.Gold, CardSize.X - 50, 48)
                .On(Top, y: 30 - PictureHeight)
        );
        _frame.Add(_levelLabel = MakeLevelLabel(kit).At(TopLeft, 18, -18));
        _newLabel = kit.AddNewLabel(_frame).At(TopRight, -18, 56 - PictureHeight);
        _frame.Add(_upgradeSign = kit.Icon(Icons.UpgradeArrow, 60).On(TopRight, -44, -44));
        _frame.Add(_outfitOffer = new DiscountBadge(kit, 100).On(TopRight, -50, -50));
        Add(
            _upgradeShortcut = new CharacterUpgradeShortcut(kit, () => onUpgradeClick(this)).At(
                Bottom,
                y: Margin
            )
        );
        _levelUpAnimation = new(_frame.Item, ShowLevel);
    }

    public CharacterModel Character { get; private set; } = null!;

    public string LevelText => _levelLabel.Label.Text;

    /// <summary>The card without the space above it.</summary>
    public Rect FrameArea => _frame.CanvasArea;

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
        _frame.Object.Name = character.Skin.Id;
        _frame.Label.Text = requirement?.Description ?? character.Name;
        var colour = isLegacy ? LegacyColour : character.Rarity.Colour;
        _frame.Colour = isOwned ? colour : colour.Lighter(LockedPaleness);
        _frame.Item.Picture = character.Skin.Icon;
        SetShown(_classBadge, !isLegacy);
        if (!isLegacy)
            _classBadge.Picture = character.Config.Class.Badge;
        var isCounted = requirement is { HasGoal: true };
        SetShown(_lock, !isOwned && !isCounted);
        SetShown(_requirementBar, isCounted);
        requirement?.ShowProgress(_requirementBar);
        SetShown(_equippedMedal, isSelected);
        var isNew = !isSelected && character is { IsUnlocked: true, IsNew: true };
        var canUpgrade =
            character.IsUnlocked && character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true);
        SetShown(_newLabel, isNew);
        SetShown(_levelLabel, character.IsUnlocked);
        SetShown(_upgradeSign, canUpgrade && !isNew);
        var offer = isNew || canUpgrade ? null : _outfits.Get().GetOutfitToOffer();
        _outfitOffer.Show(offer?.SkinModel == character.Skin ? offer : null);
        if (!_levelUpAnimation.IsPlaying)
            ShowLevel(character.Level);
        _upgradeShortcut.Show(character);
        // Without the shortcut, there is room for a longer text, such as how to unlock a skin.
        var shortcutHeight = _upgradeShortcut.Object.IsActive ? _upgradeShortcut.Height : 0;
        _frame.Label.Height = NameHeight + _upgradeShortcut.Height - shortcutHeight;
        _frame.ContentPanel.Padding = _frame.ContentPanel.Padding with { Bottom = shortcutHeight };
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
            _frame.Shine();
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
