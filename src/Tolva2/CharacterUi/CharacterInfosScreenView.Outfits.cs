using Tolva2.Outfits;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>What the character can wear. As long as the outfits are open, nothing else can be changed.</summary>
public sealed partial class CharacterInfosScreenView
{
    const float OutfitsButtonSize = 124;
    const float ChangeSeconds = 0.5f;

    static readonly (float Height, float Scale) AboveOutfits = (180, 0.96f);

    readonly CachedService<CharacterOutfitsController> _outfitOffers = new();

    PressButton _outfitsButton = null!;
    Element _outfitsNotification = null!;
    OutfitsPopoverView _outfits = null!;

    PressButton BuildOutfitsButton(Kit kit)
    {
        _outfitsButton = kit.IconButton(
            "Outfits",
            Shirt,
            "#A65BFF",
            OpenOutfits,
            OutfitsButtonSize
        );
        _outfitsButton.LockedClick += () => _toasts.TryGet()?.ShowLocalizedToast("ComingSoon", "");
        _outfitsNotification = kit.Badge(_outfitsButton, "!");
        return _outfitsButton;
    }

    OutfitsPopoverView BuildOutfits(Kit kit)
    {
        _outfits = OutfitsPopoverView.Make(kit);
        _outfits.Selected += ChangeClothes;
        _outfits.Closed += ShowFocus;
        return _outfits;
    }

    /// <summary>Some characters have nothing else to wear yet.</summary>
    void ShowOutfitsButton()
    {
        _foot.Object.IsActive = !_outfits.IsOpen;
        _outfitsButton.Object.IsActive =
            CharacterOutfitsController.IsEnabled && _focusedCharacter is not null;
        _outfitsButton.IsLocked = _focusedCharacter?.Skin.SkinOutfits.Count < 2;
        _outfitsNotification.Object.IsActive =
            _focusedCharacter is { } character
            && _outfitOffers.TryGet()?.GetOutfitToOffer()?.SkinModel == character.Skin;
    }

    void OpenOutfits()
    {
        if (_carousel.IsMoving || _focusedCharacter is not { } character)
            return;
        _outfits.Open(character.Skin);
        SetNavigation(false);
        _outfitsButton.Object.IsActive = _foot.Object.IsActive = false;
        MovePicture(AboveOutfits);
    }

    void ChangeClothes()
    {
        Figure.Skin = _focusedCharacter!.Skin;
        _ = Figure.Flash(ChangeSeconds, 1);
        Pedestal.Open();
        Pedestal.EmitClouds();
        Feedback.Play("OutfitChange");
    }

    static Picture Shirt => Picture.Of("Icon Shirt", 100, 100, drawing =>
        {
            var shirt = Shape.Parse(
                "M 34 16 Q 50 30 66 16 L 94 32 L 83 52 L 74 47 V 86 H 26 V 47 L 17 52 L 6 32 Z"
            );
            drawing.Line(shirt, Palette.Ink.WithAlpha(0.35f), 6);
            drawing.Fill(shirt, Colour.White);
            drawing.Fill(Shape.Star(50, 60, 12, 5.5f, 5), Palette.Gold);
        });
}
