using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Scene "LandStyles": the buildings and trees of each part of the world, on land of several colours.</summary>
static class LandStyleGallery
{
    const float RowHeight = 8;
    const float Scale = 2.6f;
    const float Spacing = 4.3f;

    static readonly Colour[] Lands =
    [
        Palette.PlayerBlue,
        "#FF9F1F",
        "#F0453C",
        "#3DBB45",
        "#FFC91A",
        "#7B61FF",
        "#FF6A97",
        "#12BD9C",
    ];

    public static void Register() => Scenes.Register("LandStyles", BuildScene);

    static void BuildScene()
    {
        var height = LandStyle.All.Length * RowHeight;
        new SceneObject("Camera") { LocalPosition = new(0, -height / 2, -20) }.Add(
            new Camera { Size = height / 2 }
        );
        foreach (var (row, style) in LandStyle.All.Index())
            new SceneObject($"Row {row}").Add(
                new StyleRow
                {
                    Style = style,
                    Y = -row * RowHeight,
                    Land = Lands[row % Lands.Length],
                    OtherLand = Lands[(row + 3) % Lands.Length],
                }
            );
    }

    sealed class StyleRow : Visual
    {
        public required LandStyle Style { get; init; }

        public required float Y { get; init; }

        public required Colour Land { get; init; }

        public required Colour OtherLand { get; init; }

        public override Bounds Bounds => new(new(-999, -999), new(999, 999));

        protected internal override void Draw(DrawList list)
        {
            var buildings = Style.Buildings;
            PlantPicture[] pictures =
            [
                buildings.House,
                buildings.Cottage,
                buildings.Tower,
                buildings.Church,
                buildings.Castle,
                buildings.Mill,
                Style.Trees,
                Style.OtherTrees,
                Style.Fields,
            ];
            DrawHalf(list, pictures, Land, -pictures.Length * Spacing);
            DrawHalf(list, pictures, OtherLand, 0);
        }

        void DrawHalf(DrawList list, PlantPicture[] pictures, Colour land, float x)
        {
            var area = new Vector2(pictures.Length * Spacing, RowHeight);
            list.AddPicture(
                Picture.GetOrMake("Land", 8, 8, drawing =>
                    drawing.Fill(Shape.Box(0, 0, 8, 8), Colour.White)
                ),
                area,
                Matrix4x4.CreateTranslation(x + area.X / 2, Y - RowHeight / 2, 0),
                land
            );
            var size = PlantPicture.Size * Scale / ArenaScale.CanvasUnitsPerWorldUnit;
            foreach (var (column, picture) in pictures.Index())
            {
                var pose = Matrix4x4.CreateTranslation(
                    x + (column + 0.5f) * Spacing,
                    Y - RowHeight / 2,
                    0
                );
                picture.AddTo(list, size, pose, picture.GetColoursOn(land));
            }
        }
    }
}
