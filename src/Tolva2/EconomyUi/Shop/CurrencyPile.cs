using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>An amount as a heap of its icons; the more there is, the larger the heap.</summary>
public sealed class CurrencyPile : Element
{
    /// <summary>The largest amounts for heaps of 1, 2, 3 … icons; above the last, the heap has all.</summary>
    static readonly int[] CoinThresholds = [4, 250, 625, 1000, 1500, 2000, 4000];
    static readonly int[] GemThresholds = [1, 3, 5, 7, 10, 15, 40];
    static readonly int[] TicketThresholds = [1, 2, 4, 6, 10, 20, 40];

    static readonly int[] IconsPerPileSize = [1, 2, 3, 4, 5, 6, 8, 10];

    /// <summary>How far the icons of a row, and the rows, stand apart, in shares of an icon.</summary>
    static readonly Vector2 IconSpacing = new(0.62f, 0.42f);

    /// <summary>Width of a heap by the icons of its lowest row: a large heap looks larger, though its icons are smaller.</summary>
    static readonly float[] WidthFractions = [0.55f, 0.75f, 0.9f, 1];

    CurrencyAmount _amount;
    Picture _icon = Icons.Coin;
    List<int> _rows = [];

    public CurrencyAmount Amount
    {
        get => _amount;
        set => Show(value, GetPileThresholds(value.Currency).Count(step => step < value.Quantity));
    }

    /// <param name="pileSize">How large the heap is, from 0, where it stands among others of its kind.</param>
    public void Show(CurrencyAmount amount, int pileSize)
    {
        _rows = SplitIntoRows(IconsPerPileSize[Math.Min(pileSize, IconsPerPileSize.Length - 1)]);
        // Flat tickets would run into one another.
        _icon =
            amount.Currency == Currency.SK ? Icons.OutlinedTicket : UiKit.GetCurrencyIcon(amount);
        Change(ref _amount, amount);
    }

    public static CurrencyPile Make(float size)
    {
        var pile = New<CurrencyPile>("Pile");
        pile.SetSize(new(size));
        return pile;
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
        // The upper rows stand behind.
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

    /// <summary>Of a chest there is always one.</summary>
    static int[] GetPileThresholds(Currency currency) =>
        currency switch
        {
            Currency.CO or Currency.CO_Multiplier => CoinThresholds,
            Currency.GE => GemThresholds,
            Currency.SK => TicketThresholds,
            _ => [],
        };

    /// <summary>How many icons lie in each row, the lowest first, each shorter than the one below.</summary>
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
