using Tolva2.Scenery;
using Tolva2.SeasonPass;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Scene "Seasons": the pictures of all twelve seasons, with what players collect in each.</summary>
static class SeasonGallery
{
    const int Columns = 2;

    static readonly Vector2 CellSize = new(520, 300);

    public static void Register() => Scenes.Register("Seasons", Show);

    static void Show()
    {
        var (kit, canvas) = (new UiKit(), UserInterface.AddCanvas("Canvas"));
        canvas.Add(new SeaBackground());
        for (var month = 0; month < Season.Count; month++)
        {
            var look = SeasonViewConfig.ViewConfigForSeason(new(Year: 2027, month + 1));
            var scene = kit.Icon(look.Background, CellSize.X - 30);
            scene.SetSize(
                new(
                    CellSize.X - 30,
                    (CellSize.X - 30) / SeasonViewConfig.SceneSize.X * SeasonViewConfig.SceneSize.Y
                )
            );
            scene.Add(kit.Icon(look.CurrencyIcon, 60).On(ElementLayout.BottomRight, -45, 40));
            scene.Add(kit.Icon(look.SnailPicture, 60).On(ElementLayout.BottomRight, -115, 40));
            canvas.Add(scene);
            scene.AnchoredPosition = new(
                (month % Columns - 0.5f) * CellSize.X,
                780 - month / Columns * CellSize.Y
            );
        }
    }
}
