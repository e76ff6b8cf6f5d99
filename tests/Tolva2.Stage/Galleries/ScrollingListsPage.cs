using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Page with three tabs: a card for each skin, a leaderboard, and masks.</summary>
static class ScrollingListsPage
{
    static readonly Insets Margin = new(30, 300, 30, 230);
    static readonly Vector2 CardSize = new(234, 320);

    public static Element Build(UiKit kit, Action close)
    {
        var cards = Cards(kit);
        var ranking = new SampleLeaderboard();
        ranking.SetSize(Camera.CanvasSize);
        Element[] pages = [cards, ranking, ImageMaskPage.Build(kit)];
        var tabs = kit.Tabs(["Cards", "Rows", "Masks"], Show);
        Show(0);
        var page = kit.Layers([
            new SeaBackground(),
            .. pages,
            tabs.At(ElementLayout.Top, 0, -110),
            kit.Button("CLOSE", Palette.PlayerBlue, close).At(ElementLayout.Bottom, 0, 40),
        ]);
        page.SetSize(Camera.CanvasSize);
        return page;

        void Show(int chosen)
        {
            for (var i = 0; i < pages.Length; i++)
                pages[i].Object.IsActive = i == chosen;
            if (chosen == 0)
                cards.PopInCards();
            if (pages[chosen] != ranking)
                return;
            ranking.Show();
            ranking.RefreshData();
        }
    }

    /// <summary>Makes a card for each skin, grouped by the way in which players get the skin.</summary>
    static CardGrid Cards(UiKit kit)
    {
        var groups = new SkinController()
            .AllSkinsIncludingNonPurchasable.GroupBy(skin => skin.Category)
            .ToArray();
        SkinModel[] skins = [.. groups.SelectMany(group => group)];
        var grid = kit.CardGrid(
                Margin,
                CardSize,
                makeCard: () => kit.ItemCard("", Icons.Lock, Palette.PlayerBlue, "", () => { }),
                fillCard: (card, i) =>
                {
                    card.Object.Name = skins[i].Id;
                    card.Item.Picture = skins[i].Pictures.FullBody;
                    card.Label.Text = skins[i].Title;
                    card.Colour = skins[i].Colour;
                }
            )
            .WithHeaders(
                90,
                makeHeader: () => kit.PlainText("", TextStyles.Headline with { Size = 56 }, 900),
                fillHeader: (title, i) => title.Text = $"{groups[i].Key}"
            );
        grid.PopsInCardsWhenFirstSeen = true;
        grid.Show([.. groups.Select(group => group.Count())]);
        return grid;
    }
}
