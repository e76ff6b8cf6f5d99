using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A gift in a bubble. When it opens, icons of all possible prizes scroll past until one of them stays.</summary>
[UnusedInGame(Reason = "the game has no such gifts")]
public sealed class MilestonePrizeBubbleView : Element
{
    const float Diameter = 260;
    const float CellHeight = 170;
    const float IconSize = 150;
    const float ScrollDuration = 2;
    const float SecondsOfImpact = 0.6f;
    const float CheckMarkDelay = 1.25f;
    const float ClaimedAlpha = 0.5f;

    /// <summary>Vertical scale of the icons while they scroll, from the start of the animation (0) to its end (1).</summary>
    static readonly Curve StretchOverTime = new((0, 1), (0.2f, 1.8f), (0.6f, 1.4f), (1, 1));

    static readonly TextStyle AmountStyle = TextStyles.Headline with { Size = 84 };

    readonly List<Image> _cells = [];
    readonly MilestonesGiftModel _gift;
    readonly int _slot;
    readonly Element _strip;
    readonly Label _amount;
    readonly Image _checkmark;

    /// <summary>Creates a closed gift.</summary>
    /// <param name="slot">Which of the gift's two prizes the bubble shows: 0 or 1.</param>
    public MilestonePrizeBubbleView(UiKit kit, MilestonesGiftModel gift, int slot)
        : base("PrizeBubble")
    {
        (_gift, _slot) = (gift, slot);
        SetSize(new(Diameter, Diameter));
        Add(kit.Icon(BubblePicture, Diameter));
        var reel = new Element("Reel");
        reel.SetSize(new(IconSize, CellHeight));
        reel.ClipsChildren = true;
        reel.Add(_strip = new Element("Strip"));
        Add(reel);
        // The icon of the gift, then those of all prizes twice. The animation scrolls past the first set and stops in the second.
        var prizes = gift.Prizes.Select(prize => UiKit.GetCurrencyIcon(prize.Prize)).ToArray();
        foreach (var picture in (Picture[])[Icons.Gift, .. prizes, .. prizes])
        {
            var cell = kit.Icon(picture, IconSize)
                .On(ElementLayout.Middle, y: -_cells.Count * CellHeight);
            _cells.Add(cell);
            _strip.Add(cell);
        }
        Add(_amount = kit.PlainText("", AmountStyle, Diameter).On(ElementLayout.Bottom, y: 10));
        Add(_checkmark = kit.Icon(Icons.CheckMark, 110).On(ElementLayout.TopRight, x: -30, y: -30));
        ResetToDefault();
    }

    public bool IsClaimed { get; private set; }

    public bool IsAnimating { get; private set; }

    public void ResetToDefault()
    {
        Show(cell: 0, isClaimed: false);
        _amount.Object.IsActive = _checkmark.Object.IsActive = false;
    }

    /// <summary>Shows the prize that the player has received before, without an animation.</summary>
    public void SetClaimed()
    {
        var index = _gift.GetCachedPrizeIndex(_slot);
        Show(GetCellIndex(index), isClaimed: true);
        ShowAmount(_gift.GetAmount(index));
        _checkmark.Object.IsActive = true;
    }

    /// <summary>Picks a random prize, gives it to the player, and starts the animation that reveals it.</summary>
    public CurrencyAmount PlayClaim(Action<CurrencyAmount> award)
    {
        var index = _gift.GetWeightedPrizeAndCache(_slot);
        var amount = _gift.GetAmount(index);
        award(amount);
        IsClaimed = true;
        PlayRevealAnimation(GetCellIndex(index), amount).Forget();
        return amount;
    }

    async Task PlayRevealAnimation(int cellIndex, CurrencyAmount amount)
    {
        IsAnimating = true;
        var music = Feedback.Play("CountryMilestone");
        Feedback.Vibrate(ScrollDuration - SecondsOfImpact);
        _ = this.PunchScale(0.1f, 0.2f).On(TimeSource.Unscaled);
        _ = _strip.GlideTo(new(0, cellIndex * CellHeight), ScrollDuration).Ease(Ease.InOutCubic);
        _ = Tweens
            .FromTo(0, 1, ScrollDuration, StretchIcons)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
        var isThere = await Pause(ScrollDuration - SecondsOfImpact);
        music?.Stop();
        if (!isThere || !IsAnimating)
            return;
        ShowAmount(amount);
        _ = _amount.PopIn(0.1f);
        this.ThrowConfetti();
        Feedback.Play(HapticGroups.Impact);
        if (!await Pause(CheckMarkDelay) || !IsAnimating)
            return;
        _ = _strip.FadeTo(ClaimedAlpha, 0.2f);
        _ = _checkmark.PopIn(0.2f);
        Feedback.Play(HapticGroups.UiSmallImpact);
        IsAnimating = false;

        Wait Pause(float seconds) =>
            Wait.Seconds(seconds, TimeSource.Unscaled).CancelIfDestroyed(this);
    }

    /// <summary>Returns where the animation stops for a prize: at its second icon.</summary>
    int GetCellIndex(int prizeIndex) => 1 + _gift.Prizes.Count + prizeIndex;

    void Show(int cell, bool isClaimed)
    {
        Tweens.Kill(_strip);
        (IsClaimed, IsAnimating) = (isClaimed, false);
        _strip.AnchoredPosition = new(0, cell * CellHeight);
        _strip.Alpha = isClaimed ? ClaimedAlpha : 1;
    }

    void ShowAmount(CurrencyAmount amount)
    {
        _amount.Object.IsActive = true;
        _amount.Text = $"{amount.Quantity}";
        _amount.Style = AmountStyle with
        {
            Colour = CurrencySpriteHelper.GetTextColorForCurrency(amount.Currency),
        };
    }

    void StretchIcons(float timeFraction)
    {
        foreach (var cell in _cells)
            cell.Object.LocalScale = new(1, StretchOverTime.Evaluate(timeFraction), 1);
    }

    static Picture BubblePicture => Picture.GetOrMake("Prize bubble", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 52, 48), Palette.Ink.Lighter(0.6f));
            drawing.Fill(Shape.Circle(50, 48, 48), Colour.White);
        });
}
