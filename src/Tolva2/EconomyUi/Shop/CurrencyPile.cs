using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>Shows an amount as a pile of icons, such as coins. Larger amounts have larger piles.</summary>
public sealed class CurrencyPile : Element
{
    /// <summary>Largest amount of coins for each pile size, from size 0. Larger amounts have the largest pile.</summary>
    static readonly int[] CoinThresholds = [4, 250, 625, 1000, 1500, 2000, 4000];
    static readonly int[] GemThresholds = [1, 3, 5, 7, 10, 15, 40];
    static readonly int[] TicketThresholds = [1, 2, 4, 6, 10, 20, 40];

    /// <summary>Number of icons for each pile size.</summary>
    static readonly int[] IconsPerPileSize = [1, 2, 3, 4, 5, 6, 8, 10];

    /// <summary>Distance between two icons in a row, and between two rows, as a fraction of an icon's size.</summary>
    static readonly Vector2 IconSpacing = new(0.62f, 0.42f);

    /// <summary>Width of the pile as a fraction of the element's width, for 1 to 4 icons in the lowest row.</summary>
    static readonly float[] WidthFractions = [0.55f, 0.75f, 0.9f, 1];

    CurrencyAmount _amount;
    Picture _icon = Icons.Coin;
    List<int> _rows = [];

    public CurrencyPile(float size)
        : base("Pile") => SetSize(new(size));

    public CurrencyAmount Amount
    {
        get => _amount;
        set => Show(value, GetPileThresholds(value.Currency).Count(step => step < value.Quantity));
    }

    /// <summary>Shows an amount as a pile of a given size, whatever the quantity is.</summary>
    /// <param name="pileSize">Size of the pile, where 0 is a single icon.</param>
    public void Show(CurrencyAmount amount, int pileSize)
    {
        _rows = SplitIntoRows(IconsPerPileSize[Math.Min(pileSize, IconsPerPileSize.Length - 1)]);
        // Tickets need an outline, because they would look like a single shape where they overlap.
        _icon =
            amount.Currency == Currency.SK ? Icons.OutlinedTicket : UiKit.GetCurrencyIcon(amount);
        SetAndRedraw(ref _amount, amount);
    }

    protected override bool UsesDrawCache => true;

    protected override void Draw(Painter painter)
    {
        if (_amount.Currency == Currency.None)
            return;
        var rows = _rows;
        var share =
            GetPileThresholds(_amount.Currency).Length > 0 ? WidthFractions[rows[0] - 1] : 1;
        var size = Width * share / (1 + IconSpacing.X * (rows[0] - 1));
        var height = size * (1 + IconSpacing.Y * (rows.Count - 1));
        // Draw the highest row first, because the lower rows are in front of it.
        for (var row = rows.Count - 1; row >= 0; row--)
        {
            var width = size * (1 + IconSpacing.X * (rows[row] - 1));
            for (var i = 0; i < rows[row]; i++)
                painter.Add(
                    _icon,
                    new(
                        LocalArea.Centre.X - width / 2 + i * size * IconSpacing.X,
                        LocalArea.Centre.Y - height / 2 + row * size * IconSpacing.Y,
                        size,
                        size
                    ),
                    Colour.White
                );
        }
    }

    /// <summary>Returns the largest amount for each pile size, or an empty array if one icon is enough, as for chests.</summary>
    static int[] GetPileThresholds(Currency currency) =>
        currency switch
        {
            Currency.CO or Currency.CO_Multiplier => CoinThresholds,
            Currency.GE => GemThresholds,
            Currency.SK => TicketThresholds,
            _ => [],
        };

    /// <summary>Returns the number of icons in each row, the lowest row first. Each row is shorter than the one below.</summary>
    static List<int> SplitIntoRows(int iconCount)
    {
        var longest = 1;
        while (longest * (longest + 1) / 2 < iconCount)
            longest++;
        var rows = new List<int>();
        for (; iconCount > 0; longest--)
        {
            rows.Add(Math.Min(longest, iconCount));
            iconCount -= longest;
        }
        return rows;
    }
}
