using Tolva2.Boot;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>
/// Draws the screenshots of all views into one picture. Those of the same view are side by side below its name.
/// </summary>
static class ScreenshotSheetLayout
{
    /// <summary>Height of a screenshot if there is only one language. With more languages, screenshots are smaller.</summary>
    const float MaxPictureHeight = 800;
    const float Gap = 12;
    const float NameHeight = 44;
    const float Margin = 40;

    static readonly TextStyle NameStyle = TextStyles.Strong with
    {
        Colour = Colour.White,
        Size = 32,
        MinFontSize = 12,
        Align = TextAlign.Left,
        Wraps = false,
    };

    /// <param name="screenshotFolders">One folder for each language, with the screenshots of all views that were reached.</param>
    /// <returns>False if there are no screenshots.</returns>
    public static bool TrySavePng(IReadOnlyList<string> screenshotFolders, string file)
    {
        var groups = UIConfiguration
            .Views.Select(view =>
                (view.Type.Name, Photos: ReadScreenshots(screenshotFolders, view.Type.Name))
            )
            .ToArray();
        foreach (var (name, _) in groups.Where(group => group.Photos is []))
            Console.WriteLine($"There is no screenshot of {name}");
        groups = [.. groups.Where(group => group.Photos is not [])];
        if (groups is [])
            return false;
        var height = MaxPictureHeight / MathF.Sqrt(screenshotFolders.Count);
        var cell = new Vector2(
            groups.Max(group => GetScaledWidth(group.Photos, height)) + Margin,
            height + NameHeight + Margin
        );
        var columns = Math.Max(1, (int)MathF.Round(MathF.Sqrt(groups.Length * cell.Y / cell.X)));
        var rows = (groups.Length + columns - 1) / columns;
        Picture
            .GetOrMake("Sheet", columns * cell.X + Margin, rows * cell.Y + Margin, drawing =>
            {
                drawing.Fill(Shape.Box(0, 0, drawing.Width, drawing.Height, 0), Palette.Ink);
                for (var i = 0; i < groups.Length; i++)
                {
                    var corner = new Vector2(i % columns, i / columns) * cell + new Vector2(Margin);
                    DrawViewScreenshots(drawing, groups[i].Name, groups[i].Photos, corner, height);
                }
            })
            .SavePng(file);
        return true;
    }

    static Photo[] ReadScreenshots(IReadOnlyList<string> screenshotFolders, string viewName) =>
        [
            .. screenshotFolders
                .SelectMany(folder =>
                    ViewTour.WindowSizes.Select(window =>
                        ViewTour.GetScreenshotPath(folder, viewName, window)
                    )
                )
                .Where(File.Exists)
                .Select(file => Photo.Decode(File.ReadAllBytes(file)))
                .OfType<Photo>(),
        ];

    static void DrawViewScreenshots(
        DrawingContext drawing,
        string viewName,
        Photo[] photos,
        Vector2 corner,
        float height
    )
    {
        drawing.Text(
            viewName,
            NameStyle,
            corner.X,
            corner.Y,
            GetScaledWidth(photos, height),
            NameHeight
        );
        foreach (var photo in photos)
        {
            var width = GetScaledWidth(photo, height);
            drawing.Show(photo, corner.X, corner.Y + NameHeight, width, height);
            corner.X += width + Gap;
        }
    }

    static float GetScaledWidth(Photo[] photos, float height) =>
        photos.Sum(photo => GetScaledWidth(photo, height) + Gap) - Gap;

    static float GetScaledWidth(Photo photo, float height) => height * photo.Width / photo.Height;
}
