using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>The cards that a character has, beside those that its next level asks for; it turns green when they are enough.</summary>
public sealed class CharacterCardsGauge : Element
{
    const int MaxUnabbreviatedCount = 9999;

    static readonly Colour Filling = "#FFD000";
    static readonly Colour Full = "#7AF437";

    ProgressBar _bar = null!;

    public string Text => _bar.Label.Text;

    public static CharacterCardsGauge Make(UiKit kit, float width, float height = 64)
    {
        var gauge = New<CharacterCardsGauge>("CardsGauge");
        gauge.SetSize(new(width, height));
        gauge.Add(
            gauge._bar = kit.ProgressBar("Cards", Filling, width, height).On(ElementLayout.Middle)
        );
        gauge.Add(kit.Icon(Icons.Cards, height * 1.5f).On(new(0, 0.5f), height * 0.1f));
        return gauge;
    }

    /// <summary>Shows it at once.</summary>
    /// <param name="requiredCards">For the next level.</param>
    public void Setup(CharacterModel character, int requiredCards)
    {
        Tweens.Kill(this);
        Tweens.Kill(_bar);
        Tweens.Kill(_bar.Label);
        Object.LocalScale = Vector3.One;
        (Alpha, _bar.Label.Alpha) = (1, 1);
        ShowCardCount(character, requiredCards);
        _bar.SetFillFraction((float)character.CardCount / requiredCards);
    }

    /// <summary>Runs to another state, and writes the numbers when it is there.</summary>
    public void UpdateFill(CharacterModel character, int requiredCards, float seconds)
    {
        Tweens.Kill(_bar.Label);
        _bar.FillTo((float)character.CardCount / requiredCards, seconds);
        _bar.Label.FadeTo(0, seconds / 2)
            .Ease(Ease.InCubic)
            .OnComplete(() =>
            {
                ShowCardCount(character, requiredCards);
                _bar.Label.FadeTo(1, seconds / 2).Ease(Ease.OutCubic);
            });
    }

    /// <summary>Who has the cards for all levels needs no number.</summary>
    void ShowCardCount(CharacterModel character, int requiredCards)
    {
        var cards = character.CardCount;
        _bar.SetFillColour(cards < requiredCards ? Filling : Full);
        if (character.CardsUntilMaxLevel == 0)
            _bar.Label.Text = LocalizationManager.GetTranslation(
                "CharacterPowers/cp_ui_power_maxed"
            );
        else if (Math.Max(cards, requiredCards) <= MaxUnabbreviatedCount)
            _bar.Label.SetText($"{cards} / {requiredCards}");
        else
            _bar.Label.SetText($"{FormatCardCount(cards)} / {FormatCardCount(requiredCards)}");
    }

    static string FormatCardCount(int cards) =>
        cards <= MaxUnabbreviatedCount ? $"{cards}" : cards.FormatCurrency();
}
