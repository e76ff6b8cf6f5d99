using Tolva2.Boot;
using Tolva2.CountryUi;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Scenes with all countries as the screen after a match shows them: without paint, and conquered.</summary>
static class CountryGallery
{
    const int Columns = 5;
    const int Rows = 10;
    const int Pages = 3;
    const float Scale = 0.17f;

    static readonly Vector2 CountrySize = new(960, 760);
    static readonly Vector2 Spacing = new(214, 191);

    public static void Register()
    {
        for (var i = 0; i < Pages; i++)
        {
            var page = i;
            Scenes.Register($"Countries{page + 1}", () => BuildScene(page, isConquered: true));
            Scenes.Register($"WildCountries{page + 1}", () => BuildScene(page, isConquered: false));
        }
    }

    static void BuildScene(int page, bool isConquered)
    {
        StartupPreloader.StartPreloading().Wait();
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20 }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera });
        var canvas = UserInterface.AddCanvas("Canvas");
        var skins = new SkinController().AllSkinsIncludingNonPurchasable;
        var countries = WorldAssets.Countries.Chunk(Columns * Rows).ElementAt(page);
        foreach (var (i, country) in countries.Index())
        {
            var view = new CountryView(new UiKit(), CountrySize);
            canvas.Add(view);
            view.AnchoredPosition =
                new Vector2(i % Columns - (Columns - 1) / 2f, (Rows - 1) / 2f - i / Columns)
                * Spacing;
            view.Object.LocalScale = new(Scale);
            view.SetCountry(country, showFlag: true);
            view.SetSkin(skins[i]);
            view.SetProgress(isConquered ? 1 : 0, instantly: true);
            view.IndicatorView.IsEnabled = false;
        }
    }
}
