using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Every skin as a card, and a hundred rows with the player somewhere among them.</summary>
static class ListPages
{
    const int Rows = 100;
    const float RowHeight = 130;

    static readonly Edges Margin = new(30, 300, 30, 230);
    static readonly Vector2 Card = new(234, 320);

    public static Element Lists(Kit kit, Action close)
    {
        var cards = Cards(kit);
        var rows = Ranking(kit);
        rows.Object.IsActive = false;
        var tabs = kit.Tabs(["Cards", "Rows"], 0, chosen =>
        {
            cards.Object.IsActive = chosen == 0;
            rows.Object.IsActive = chosen == 1;
            if (chosen == 0)
                cards.PopIn();
        });
        var page = kit.Layers(
            SeaBackground.Make(),
            cards,
            rows,
            tabs.At(Placing.Top, 0, -110),
            kit.Button("CLOSE", Palette.You, close).At(Placing.Bottom, 0, 40)
        );
        page.SetSize(Camera.Canvas);
        cards.PopIn();
        return page;
    }

    /// <summary>Grouped by how one gets them.</summary>
    static CardGrid Cards(Kit kit)
    {
        var groups = new SkinController()
            .AllSkinsIncludingNonPurchasable.GroupBy(skin => skin.Category)
            .ToArray();
        SkinModel[] skins = [.. groups.SelectMany(group => group)];
        var grid = kit.CardGrid(
                Margin,
                Card,
                make: () => kit.ItemCard("", Icons.Lock, Palette.You, "", () => { }),
                fill: (card, i) =>
                {
                    card.Object.Name = skins[i].Id;
                    card.Item.Picture = skins[i].Pictures.Whole;
                    card.Label.Text = skins[i].Title;
                    card.Colour = skins[i].Colour;
                }
            )
            .WithHeaders(
                90,
                make: () => kit.Plain("", Lettering.Headline with { Size = 56 }, 900),
                fill: (title, i) => title.Text = $"{groups[i].Key}"
            );
        grid.PopsInLater = true;
        grid.Show([.. groups.Select(group => group.Count())]);
        return grid;
    }

    static Element Ranking(Kit kit)
    {
        var me = 70;
        var count = Rows;
        var list = Element.New<RecyclingList>("Ranking");
        list.SetSize(new(900, Camera.Canvas.Y - Margin.Top - Margin.Bottom - 150));
        (list.Spacing, list.Padding) = (16, new(16, 16, 40, 24));
        var kind = RowKind.Of(
            () => RankRow.Make(kit),
            (row, i) => row.Show(i + 1, isPlayer: i == me)
        );
        Show();
        kit.ScrollBar(list);
        var page = kit.Layers(
            list.At(Placing.Top, 0, -Margin.Top),
            kit.Row(
                    // As one looks for oneself: a little below the upper edge.
                    kit.Button("FIND", Palette.Gain, () => list.ScrollTo(me, 0.25f, 0, 0.3f)),
                    kit.Button("NEWS", Palette.Go, Add)
                )
                .At(Placing.Bottom, 0, 220)
        );
        page.SetSize(Camera.Canvas);
        return page;

        void Show() => list.SetRows(count, RowHeight, kind);

        void Add()
        {
            (me, count) = (me + 1, count + 1);
            Show();
            list.ScrollTo(0, 0, 0);
            list.SlideIn(0, 0.3f);
        }
    }

    sealed class RankRow : Element
    {
        Label _name = null!;
        Image _crown = null!;

        public static RankRow Make(Kit kit)
        {
            var row = New<RankRow>("Row");
            row._name = kit.Plain("", Lettering.Strong, 640);
            row.Add(kit.Panel(840, row._crown = kit.Icon(Icons.Crown, 80), row._name));
            return row;
        }

        public void Show(int rank, bool isPlayer)
        {
            Object.Name = $"Row {rank}";
            _name.Text = $"{rank}  {(isPlayer ? "You" : "Somebody")}";
            _crown.Tint = isPlayer ? Colour.White : Colour.Clear;
        }
    }
}
