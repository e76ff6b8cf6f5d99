using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>The last card is a new character: it comes forward, turns and turns, and shows who it is.</summary>
public sealed partial class PowersChestPopupView
{
    const float ComeForwardSeconds = 0.9f;
    const float SpinSeconds = 1.4f;
    const float RevealedCardSeconds = 0.7f;
    const float RevealedScale = 2.1f;
    const int SpinCount = 3;

    /// <summary>There is no chest, only the card of somebody whom the player has just got elsewhere.</summary>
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
        foreach (var part in (Element[])[_title, _counter, _chest, _progress])
            part.Object.IsActive = false;
        Show.Play(async () =>
        {
            _ = _cards.Cards[0].PopIn();
            await RevealNewCharacter();
            ClaimChestAndContinue();
        });
    }

    /// <summary>Whose card was seen alone belongs to the player already.</summary>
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
        var card = _cards.CardInFront = _cards.Cards[^1];
        foreach (var other in _cards.Cards.SkipLast(1))
            _ = other.ShrinkAndHide();
        _ = card.GrowTo(RevealedScale, ComeForwardSeconds, Ease.InOutCubic);
        await Show.WaitFor(card.GlideTo(Vector2.Zero, ComeForwardSeconds).Ease(Ease.InOutCubic));
        await Show.WaitFor(card.FlipTo(-SpinCount * 360, SpinSeconds, Ease.InOutQuad));
        PlaySparkBurst();
        Feedback.Play(HapticGroups.Impact);
        await Show.Pause(RevealedCardSeconds);
    }
}
