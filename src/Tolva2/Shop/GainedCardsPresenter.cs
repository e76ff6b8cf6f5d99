using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>
/// Shows who has got the cards that the player claims or buys in the shop: a large card rises from the slot, turns over and counts
/// up. The slot itself may already offer cards for another hero.
/// </summary>
static class GainedCardsPresenter
{
    const float ScaleInSlot = 0.3f;
    const float CardScale = 1.7f;
    const float MaxScaleInWideWindow = 1.35f;
    const float RiseSeconds = 0.4f;

    /// <summary>Time from the start until the card disappears.</summary>
    const float PresentationSeconds = 2.6f;

    const float LeaveSeconds = 0.2f;
    const float DarkOverlayAlpha = 0.55f;

    /// <summary>Contains the latest card. It disappears at once if the player gets more cards or leaves the shop.</summary>
    static Element? _stage;

    public static void PresentCards(CharacterModel character, int count, Element shopSlot)
    {
        RemoveCard();
        var shop = shopSlot.Object.GetInParents<UIView>()!;
        shop.Closing -= RemoveCard;
        shop.Closing += RemoveCard;
        var darkOverlay = new DarkOverlay();
        var card = MakeCard(character, count);
        var stage = _stage = new UiKit().Layers(darkOverlay, card.On(ElementLayout.Middle));
        // The shop stays usable meanwhile.
        stage.IsInteractive = false;
        ServiceController
            .Get<UIController>()
            .GetLayerRoot(UIViewLayerType.Overlay)
            .Add(stage.On(ElementLayout.Middle));
        _ = darkOverlay.FadeTo(DarkOverlayAlpha, RiseSeconds);
        RaiseAndFlip(card, shopSlot);
        DelayedCall.After(
            PresentationSeconds,
            () =>
            {
                _ = card.ShrinkAndHide();
                _ = darkOverlay.FadeTo(0, LeaveSeconds).OnComplete(stage.Object.Destroy);
            },
            TimeSource.Unscaled,
            owner: stage
        );
    }

    static PowersChestCardView MakeCard(CharacterModel character, int count) =>
        new(
            new(),
            new()
            {
                CharacterId = character.Id,
                NewCards = count,
                Cards = character.CardCount - count,
                RequiredCards = character.NextUpgrade?.Cards ?? 0,
            }
        );

    static void RaiseAndFlip(PowersChestCardView card, Element shopSlot)
    {
        card.Object.Position = shopSlot.Object.Position;
        card.Object.LocalScale = new(ScaleInSlot);
        var scale = CardScale * FullWidthElement.GetWideWindowScale(MaxScaleInWideWindow);
        _ = card.GrowTo(scale, RiseSeconds, Ease.OutBack);
        card.GlideTo(Vector2.Zero, RiseSeconds)
            .Ease(Ease.OutQuad)
            .OnComplete(() => card.FlipFaceUp(isBest: true));
    }

    static void RemoveCard()
    {
        if (_stage.IsAlive())
            _stage.Object.Destroy();
    }
}
