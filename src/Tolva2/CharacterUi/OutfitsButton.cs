using Tolva2.Outfits;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Button that opens the outfits of a hero. It has a badge while one of them is on offer at a lower price.</summary>
public sealed class OutfitsButton : RaisedButton
{
    const float ButtonSize = 124;

    readonly CachedService<CharacterOutfitsController> _outfits = new();

    readonly Element _offerBadge;

    public OutfitsButton(UiKit kit, Action onClick)
        : base("Outfits", new(ButtonSize), "#A65BFF", onClick)
    {
        With(kit.Icon(ShirtIcon, ButtonSize * 0.72f));
        _offerBadge = kit.Badge(this, "!");
        LockedClick += static () =>
            ServiceController.Get<ToastController>().ShowLocalizedToast("ComingSoon", "");
    }

    /// <summary>Shows the button, or hides it if there is no hero. It is locked if the hero has only one outfit.</summary>
    public void Show(SkinModel? characterSkin)
    {
        Object.IsActive = CharacterOutfitsController.IsEnabled && characterSkin is not null;
        IsLocked = characterSkin?.SkinOutfits.Count < 2;
        _offerBadge.Object.IsActive =
            characterSkin is not null
            && _outfits.Get().GetOutfitToOffer()?.SkinModel == characterSkin;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _outfits.Get().OfferEnded += HideOfferBadge;
    }

    protected override void OnDisabled()
    {
        _outfits.TryGet()?.OfferEnded -= HideOfferBadge;
        base.OnDisabled();
    }

    void HideOfferBadge() => _offerBadge.Object.IsActive = false;

    public static Picture ShirtIcon => Picture.GetOrMake("Icon Shirt", 100, 100, drawing =>
        {
            var shirt = Shape.Parse(
                "M 34 16 Q 50 30 66 16 L 94 32 L 83 52 L 74 47 V 86 H 26 V 47 L 17 52 L 6 32 Z"
            );
            drawing.Stroke(shirt, Palette.Ink.WithAlpha(0.35f), 6);
            drawing.Fill(shirt, Colour.White);
            drawing.Fill(Shape.Star(50, 60, 12, 5.5f, 5), Palette.Gold);
        });
}
