using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>The last card is a new character: it comes forward, turns and turns, and shows who it is.</summary>
public sealed partial class PowersChestPopupView
{
    const float ComeForwardSeconds = 0.9f;
    const float SpinSeconds = 1.4f;
    const float SeenSeconds = 0.7f;
    const float RevealedScale = 2.1f;
    const int Turns = 3;

    async Task Reveal()
    {
        Feedback.Play("CharChestCardReveal");
        _hint.Object.IsActive = false;
        var card = _cards.Cards[^1];
        foreach (var other in _cards.Cards.SkipLast(1))
            _ = other.PopOut();
        _ = card.GrowTo(RevealedScale, ComeForwardSeconds, Ease.InOutCubic);
        await Show.See(card.GlideTo(Vector2.Zero, ComeForwardSeconds).Ease(Ease.InOutCubic));
        await Show.See(card.Turn(-Turns * 360, SpinSeconds, Ease.InOutQuad));
        Burst();
        Feedback.Play(HapticGroups.Impact);
        await Show.Pause(SeenSeconds);
    }
}
