using Tolva2.Ui;

namespace Tolva2.Bench;

/// <summary>Scrolls through a long grid of cards, down and up again.</summary>
sealed class ScrollingCards : Component
{
    public const int Count = 150;

    const float UnitsPerFrame = 40;

    static readonly Picture[] Cubes =
    [
        Icons.Cube(Palette.PlayerBlue),
        Icons.Cube(Palette.Danger),
        Icons.Cube(Palette.Green),
    ];

    CardGrid _grid = null!;
    float _scrollStep = UnitsPerFrame;

    public static void BuildScene()
    {
        var kit = new UiKit();
        var grid = kit.CardGrid(
            new Insets(30, 100, 30, 100),
            new(234, 320),
            makeCard: () => kit.ItemCard("Card", Icons.Lock, Palette.PlayerBlue, "", () => { }),
            fillCard: (card, i) =>
            {
                card.Item.Picture = Cubes[i % Cubes.Length];
                Span<char> number = stackalloc char[8];
                i.TryFormat(number, out var length);
                card.Label.SetText(number[..length]);
            }
        );
        UserInterface.AddCanvas("Canvas").Add(grid);
        grid.Show(Count);
        grid.Object.Add(new ScrollingCards { _grid = grid });
    }

    protected override void OnUpdate()
    {
        var before = _grid.List.Offset;
        _grid.List.Offset += new Vector2(0, _scrollStep);
        if (_grid.List.Offset == before)
            _scrollStep = -_scrollStep;
    }
}
