using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>The animation that reveals a new hero: the hero's card moves to the middle and spins until it is face up.</summary>
public sealed partial class PowersChestPopupView
{
    const float ComeForwardSeconds = 0.9f;
    const float SpinSeconds = 1.4f;
    const float RevealedCardSeconds = 0.7f;
    const float RevealedScale = 2.1f;

    /// <summary>How much larger the card gets at least while it moves to the middle.</summary>
    const float ScaleInFront = 1.1f;
    const int SpinCount = 3;

    /// <summary>Reveals a new hero without a chest, because the player has bought the hero.</summary>
    public void RevealNewCharacter(CharacterModel character)
    {
        _data = new()
        {
            IsCardReveal = true,
            HasNewCharacter = true,
            Rarity = character.Rarity,
            Characters = [new() { CharacterId = character.Id, IsNew = true }],
        };
        ResetPopup();
        SetRarity(character.Rarity);
        foreach (var element in (Element[])[_title, _counter, _island, _chest, _progress])
            element.Object.IsActive = false;
        Show.Play(async () =>
        {
            _ = _cards.Cards[0].PopIn();
            await RevealNewCharacter();
            ClaimChestAndContinue();
        });
    }

    /// <summary>Without a chest, there is nothing to give to the player, so only the popup about the new hero opens.</summary>
    protected override void ClaimChestAndContinue()
    {
        if (!_data.IsCardReveal)
            base.ClaimChestAndContinue();
        else if (Chests.ShowDiscoveredCharacter is { } discover)
            discover(_data.Characters[0].Character, static () => { });
        else
            Close();
    }

    async Task RevealNewCharacter()
    {
        Feedback.Play("CharChestCardReveal");
        _hint.Object.IsActive = false;
        _ = _title.ShrinkAndHide();
        _ = _rays.FadeTo(0, ComeForwardSeconds / 2);
        var card = _cards.CardInFront = _cards.BestCard!;
        foreach (var other in _cards.Cards.Where(other => other != card))
            _ = other.ShrinkAndHide();
        _ = card.GrowTo(
            Math.Max(RevealedScale, _cards.GetLayoutItem(card).Scale * ScaleInFront),
            ComeForwardSeconds,
            Ease.InOutCubic
        );
        await Show.WaitFor(card.GlideTo(Vector2.Zero, ComeForwardSeconds).Ease(Ease.InOutCubic));
        LightUp(card);
        await Show.WaitFor(card.FlipTo(-SpinCount * 360, SpinSeconds, Ease.InOutQuad));
        card.Shine();
        PlayBurst(card, RarityFlashStrength);
        Feedback.Play(HapticGroups.Impact);
        await Show.Pause(RevealedCardSeconds);
    }
}
