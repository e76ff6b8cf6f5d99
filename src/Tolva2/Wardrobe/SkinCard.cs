using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>Button for a skin in the wardrobe. If the skin is locked, the card can say how to unlock it.</summary>
public sealed class SkinCard : RaisedButton
{
    public static readonly Vector2 CardSize = new(324, 360);

    const float Corner = 34;
    const float Margin = 12;
    const float PictureSize = 212;
    const float WindowHeight = 226;
    const float LabelHeight = 84;

    /// <summary>How far a skin can reach beyond its picture: to the sides of the card, and over its top, but not into the text.</summary>
    static readonly Insets MaxSkinOverhang = new(20, 14, 20, 0);

    /// <summary>How much paler than the worn skin's card those of other skins are, from 0 to 1.</summary>
    const float UnwornPaleness = 0.4f;

    readonly Image _picture;
    readonly Image _lock;
    readonly Image _wornCheckMark;
    readonly Label _label;
    readonly ProgressBar _requirementBar;

    public SkinCard(UiKit kit, Action<SkinCard> onClick)
        : base("Skin", CardSize, Palette.PlayerBlue, click: null)
    {
        Click += () => onClick(this);
        ContentPanel.IsHorizontal = false;
        ContentPanel.Spacing = 4;
        var window = new Image("Window");
        window.SetSize(new(CardSize.X - 2 * Margin, WindowHeight));
        window.Picture = ControlPictures.RoundedBox(Colour.White.WithAlpha(0.55f), 24);
        window.Add(_picture = kit.Icon(Icons.Lock, PictureSize).On(ElementLayout.Middle, y: -6));
        window.Add(
            _wornCheckMark = kit.Icon(Icons.CheckBadge, 74).On(ElementLayout.TopRight, -30, -30)
        );
        window.Add(
            _requirementBar = kit.ProgressBar("Done", Palette.Gold, CardSize.X - 4 * Margin, 48)
                .On(ElementLayout.Bottom, y: 30)
        );
        window.Add(_lock = kit.Icon(Icons.LockBadge, 70).On(ElementLayout.BottomRight, -30, 32));
        With(window);
        With(
            _label = kit.Text(
                "",
                TextStyles.On(Palette.PlayerBlue, 42) with
                {
                    Wraps = true,
                },
                CardSize.X - 2 * Margin,
                LabelHeight
            )
        );
    }

    public SkinModel Skin { get; private set; } = null!;

    protected override Picture BackgroundPicture =>
        ControlPictures.ThickPanel(IsPressed ? Colour.Darker(0.14f) : CurrentColour, Corner);

    /// <summary>Shows a skin on this card, or updates the card if it shows that skin already.</summary>
    /// <param name="requirement">How to unlock the skin, or null if the skin is unlocked or for sale.</param>
    public void Show(SkinModel skin, bool isWorn, SkinUnlockRequirement? requirement)
    {
        Skin = skin;
        Object.Name = skin.Id;
        var colour = WardrobeCategoryColours.GetColour(skin.WardrobeCategory);
        Colour = isWorn ? colour : colour.Lighter(UnwornPaleness);
        _picture.Picture = skin.PicturesInMenus.GetPictureForCard(MaxSkinOverhang);
        _wornCheckMark.Object.IsActive = isWorn;
        var isCounted = requirement is { HasGoal: true };
        // The card may still be shaking the picture of another skin.
        Tweens.Kill(_picture, complete: true);
        _picture.AnchoredPosition = new(0, isCounted ? 18 : -6);
        _lock.Object.IsActive = skin.IsLocked && !isCounted;
        _requirementBar.Object.IsActive = isCounted;
        requirement?.ShowProgress(_requirementBar);
        _label.Text = requirement?.Description ?? skin.Title;
    }

    /// <summary>Shakes the picture after a click, because the skin is locked.</summary>
    public void ShakePicture()
    {
        Tweens.Kill(_picture, complete: true);
        _picture.PunchPosition(new(10, 0, 0), 0.5f).On(TimeSource.Unscaled);
    }

    /// <summary>
    /// Does nothing. The contents fit, but the base class would shrink them, as its margin grows with the height.
    /// </summary>
    protected override void OnLayout() { }
}
