using Tolva2.Economy;

namespace Tolva2.Ui;

/// <summary>The part of the kit that shows currencies, prizes, progress and badges.</summary>
public sealed partial class UiKit
{
    /// <summary>Size of a prize with its stage.</summary>
    public static readonly Vector2 PrizeSize = new(280, 320);

    static readonly Colour GemButtonColour = "#A65BFF";

    public static Picture GetCurrencyIcon(Currency currency) =>
        currency switch
        {
            Currency.GE => Icons.Gem,
            Currency.SK => Icons.Ticket,
            Currency.XP => Icons.Experience,
            Currency.CHEST => Icons.Chest("#C97A2B"),
            Currency.SKIN_SPECIAL_TOKEN => Icons.Cube("#A65BFF"),
            _ => Icons.Coin,
        };

    /// <summary>Returns the icon of the currency. Each type of chest looks different.</summary>
    public static Picture GetCurrencyIcon(CurrencyAmount amount) =>
        amount.IsChest() ? Icons.Chest(amount.ChestType) : GetCurrencyIcon(amount.Currency);

    /// <summary>Returns the colour of the ground behind an amount of this currency.</summary>
    public static Colour GetCurrencyColour(Currency currency) =>
        currency switch
        {
            Currency.GE => "#5CC4F5",
            Currency.SK => "#C9A3FF",
            Currency.CHEST => "#8FC1F7",
            _ => "#FFC23D",
        };

    /// <summary>Returns the colour of buttons with a price in this currency. A coin would be hard to see on amber.</summary>
    public static Colour GetPriceColour(Currency currency) =>
        currency switch
        {
            Currency.GE => GemButtonColour,
            Currency.FREE => Palette.Amber,
            _ => Palette.Green,
        };

    /// <summary>Makes a label with the icon of a currency and a number, for example for a price.</summary>
    public CurrencyLabel CurrencyLabel(float size = 40, CurrencyAmount amount = default) =>
        new(this, size, amount);

    /// <summary>Makes a prize that floats above a small round stage, with its quantity in front. A chest needs no text.</summary>
    public Element Prize(CurrencyAmount amount)
    {
        var icon = Icon(GetCurrencyIcon(amount), 200);
        icon.Object.Add(new UIFloatingAnimation { Offset = new(0, 12), Duration = 1.6f });
        var plus = amount.IsSkin() ? "" : "+";
        return Prize(icon, amount.IsChest() ? "" : plus + GetPrizeText(amount), amount.Currency);
    }

    /// <summary>Light around a prize. It is added to the background, so that it is clear by day and at night.</summary>
    static readonly Colour PrizeGlow = "#5F9BFF";

    /// <summary>Makes a small round stage with an element on it, and a text in front.</summary>
    /// <param name="currency">Currency whose colour the text has.</param>
    public Element Prize(Element shown, string text, Currency currency = Currency.None)
    {
        var glow = Icon(ControlPictures.Glow, 470);
        glow.Tint = PrizeGlow;
        glow.IsAdditive = true;
        var pedestal = new Image("Stage") { Picture = PodiumPictures.PrizePedestal };
        pedestal.SetSize(pedestal.Picture.Size);
        var prize = this.Layers(
            glow.On(ElementLayout.Middle, y: 16),
            pedestal.On(ElementLayout.Middle, y: -92),
            shown.On(ElementLayout.Middle, y: 16),
            PlainText(text, TextStyles.Amount(currency, 72), PrizeSize.X)
                .On(ElementLayout.Middle, y: -112)
        );
        prize.SetSize(PrizeSize);
        return prize;
    }

    /// <summary>Returns the quantity of a prize, or its name if it is a skin or a chest.</summary>
    public static string GetPrizeText(CurrencyAmount amount) =>
        amount.IsSkin() || amount.IsChest()
            ? CurrencySpriteHelper.GetTranslation(amount.Currency)
            : Ui.CurrencyLabel.FormatQuantity(amount);

    /// <summary>Makes a dark pill with an icon on the left and a number on the right.</summary>
    public Counter Counter(string name, Picture icon, float width = 250) =>
        new(this, name, icon, width);

    public ProgressBar ProgressBar(string name, Colour colour, float width, float height = 58) =>
        new(this, name, colour, new(width, height));

    /// <summary>Makes a ring that shows a fraction, such as the time that is left, around the given children.</summary>
    public ProgressRing ProgressRing(
        float size,
        Colour colour,
        params ReadOnlySpan<Element> children
    )
    {
        var width = size * 0.1f;
        var fill = Icon(ControlPictures.Circle(Colour.White, size, width), size);
        fill.Fill = Image.FillDirection.Clockwise;
        var ring = new ProgressRing(fill, "Ring") { Colour = colour };
        ring.SetSize(new(size));
        ring.AddBackground(ControlPictures.Circle(LineColour, size, width));
        ring.Add(fill);
        return Fill(ring, children);
    }

    /// <summary>Makes a text on a coloured pill. For the time that is left, use <see cref="TimePill"/>.</summary>
    public PillLabel PillLabel(string translationKey, Colour colour, float height = 90) =>
        new(this, translationKey, colour, height);

    /// <summary>Makes a dark pill with a stopwatch, for the time left. <see cref="PillLabel.StartCountdown"/> shows it.</summary>
    public PillLabel TimePill()
    {
        const float height = 76;
        var pill = PillLabel("", Palette.Ink.WithAlpha(0.8f), height);
        pill.Spacing = height * 0.14f;
        pill.Label.Style = pill.Label.Style with { Size = height * 0.5f };
        var clock = pill.Add(Icon(Icons.Stopwatch, height * 0.7f));
        clock.Object.SiblingIndex = pill.Label.Object.SiblingIndex;
        return pill;
    }

    /// <summary>Position of a badge relative to the upper right corner of a card or button.</summary>
    internal static readonly Vector2 BadgeOffset = new(-12, -8);

    /// <summary>Adds the label "New" to the middle of the upper edge of a card.</summary>
    public PillLabel AddNewLabel(Element card) => AddTopEdgeLabel(card, "New", Palette.Green);

    /// <summary>Adds a small label, such as "Best prize", to the middle of the upper edge of the parent.</summary>
    public PillLabel AddTopEdgeLabel(Element parent, string translationKey, Colour colour)
    {
        const float fontSize = 28;
        var label = PillLabel(translationKey, colour, 42);
        label.Label.Style = label.Label.Style with { Size = fontSize };
        label.IgnoresLayout = true;
        label.CoversFocusFrame = true;
        parent.Add(label.On(ElementLayout.Top, y: -4).ScaleUntilLegible(fontSize));
        return label;
    }

    /// <summary>
    /// Adds a red badge to the upper right corner of the parent. It shows how much the player can collect there, or "!" if
    /// something else needs attention.
    /// </summary>
    public Image Badge(Element parent, string text)
    {
        var badge = Icon(ControlPictures.Badge, 62);
        badge.Add(PlainText(text, TextStyles.Numbers with { Size = 34 }, 60));
        badge.IgnoresLayout = true;
        badge.CoversFocusFrame = true;
        parent.Add(badge.On(ElementLayout.TopRight, BadgeOffset.X, BadgeOffset.Y));
        return badge;
    }

    /// <summary>Makes a card for a character or an outfit, in the colour of its rarity.</summary>
    public ItemCard ItemCard(
        string name,
        Picture item,
        Colour colour,
        string caption,
        Action? click = null,
        Vector2? cardSize = null
    ) => new(this, name, item, colour, caption, click, cardSize ?? new(234, 320));
}
