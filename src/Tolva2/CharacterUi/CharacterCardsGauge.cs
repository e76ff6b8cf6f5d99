using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Progress bar that compares the player's cards for a hero with those that the next level costs. If there are enough, it is green
/// and has a check mark, because numbers such as "85 / 50" do not say that clearly.
/// </summary>
public sealed class CharacterCardsGauge : Element
{
    const int MaxUnabbreviatedCount = 9999;

    /// <summary>Size of the icon at the start of the bar, as a fraction of the bar's height.</summary>
    const float IconScale = 1.5f;

    /// <summary>Distance between the start of the bar and the middle of the icon, as a fraction of the bar's height.</summary>
    const float IconOffset = 0.1f;

    /// <summary>Size of the check mark at the end of the bar, as a fraction of the bar's height.</summary>
    const float CheckMarkScale = 1.1f;

    static readonly Colour Filling = "#FFD000";
    static readonly Colour Full = "#7AF437";

    readonly ProgressBar _bar;
    readonly Image _checkMark;

    public CharacterCardsGauge(UiKit kit, float width, float height = 64)
        : base("CardsGauge")
    {
        SetSize(new(width, height));
        Add(_bar = kit.ProgressBar("Cards", Filling, width, height).On(ElementLayout.Middle));
        Add(kit.Icon(Icons.Cards, height * IconScale).On(new(0, 0.5f), height * IconOffset));
        Add(
            _checkMark = kit.Icon(Icons.CheckBadge, height * CheckMarkScale)
                .On(new(1, 0.5f), -height / 2)
        );
    }

    public string Text => _bar.Label.Text;

    /// <summary>Shows the number of cards without an animation.</summary>
    /// <param name="requiredCards">How many cards the next level costs.</param>
    public void Setup(CharacterModel character, int requiredCards)
    {
        StopAnimations();
        ShowCardCount(character, requiredCards);
        _bar.SetFillFraction((float)character.CardCount / requiredCards);
    }

    /// <summary>Shows a full bar for a hero that needs no more cards.</summary>
    public void ShowMaxLevel()
    {
        StopAnimations();
        _bar.SetFillColour(Full);
        _bar.SetFillFraction(1);
        _checkMark.Object.IsActive = false;
        ShowMaxText();
    }

    /// <summary>Animates the bar and its text to a new number of cards.</summary>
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

    /// <summary>Updates text and colour. There are no numbers if the cards are enough for all remaining levels.</summary>
    void ShowCardCount(CharacterModel character, int requiredCards)
    {
        var cards = character.CardCount;
        _bar.SetFillColour(cards < requiredCards ? Filling : Full);
        _checkMark.Object.IsActive = cards >= requiredCards;
        if (character.CardsUntilMaxLevel == 0)
            ShowMaxText();
        else if (Math.Max(cards, requiredCards) <= MaxUnabbreviatedCount)
            _bar.Label.SetText($"{cards} / {requiredCards}");
        else
            _bar.Label.SetText($"{FormatCardCount(cards)} / {FormatCardCount(requiredCards)}");
    }

    void ShowMaxText() =>
        _bar.Label.Text = LocalizationManager.GetTranslation("CharacterPowers/cp_ui_power_maxed");

    void StopAnimations()
    {
        Tweens.Kill(this);
        Tweens.Kill(_bar);
        Tweens.Kill(_bar.Label);
        Object.LocalScale = Vector3.One;
        Alpha = 1;
        _bar.Label.Alpha = 1;
    }

    static string FormatCardCount(int cards) =>
        cards <= MaxUnabbreviatedCount ? $"{cards}" : cards.FormatCurrency();
}
