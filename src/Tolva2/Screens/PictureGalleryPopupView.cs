using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>
/// Popup with the newest images from the player's picture folder, from which they choose a profile picture. Closing it leads back
/// to the settings.
/// </summary>
public sealed class PictureGalleryPopupView : UIPopupView
{
    const int Columns = 4;
    const int MaxPictures = 60;
    const int MaxFolderDepth = 2;

    /// <summary>Invisible character that keeps a file path readable within a right-to-left text.</summary>
    const char LeftToRightMark = '\u200E';
    const int TilePixels = 160;
    const float TileSize = 184;
    const float MaxListHeight = 900;
    static readonly TextStyle MessageStyle = TextStyles.Strong with { Size = 52, Wraps = true };

    static readonly string[] FileExtensions = [".png", ".jpg", ".jpeg", ".webp", ".bmp", ".gif"];

    readonly CachedService<ProfileController> _profile = new();
    readonly List<string> _shownPaths = [];

    readonly Grid _tiles;
    readonly Element _list;

    /// <summary>Text that replaces the list if the folder has no images.</summary>
    readonly Element _emptyMessage;
    readonly UiKit _kit;

    public PictureGalleryPopupView()
    {
        var kit = new UiKit();
        _kit = kit;
        _tiles = kit.Grid(Columns, new(TileSize));
        SetContent(
            kit.Popup(
                kit.PopupTitle("YourPicture"),
                GoBack,
                _emptyMessage = kit.Text("NoPictures", MessageStyle, 760, 240),
                _list = kit.ScrollView(
                    Columns * (TileSize + _tiles.Spacing.X),
                    MaxListHeight,
                    _tiles
                )
            )
        );
    }

    public static string PicturesFolder { get; set; } =
        Environment.GetFolderPath(
            Environment.SpecialFolder.MyPictures,
            Environment.SpecialFolderOption.DoNotVerify
        );

    protected override bool ClosesOnOutsideClick => true;

    protected override bool PausesGame => true;

    public override void PreOpen()
    {
        LocalizationParametersController.SetParameter("FOLDER", LeftToRightMark + PicturesFolder);
        ShowEmptyMessage(false);
        ShowPictures().Forget("The player's pictures");
    }

    public override void GoBack() =>
        SettingsPopupViewV2.ReopenWithFocus(UIController, static settings =>
            settings.ProfilePicture
        );

    protected override void OnDestroyed()
    {
        foreach (var path in _shownPaths)
            Picture.RemoveFromCache(GetTilePictureName(path));
        base.OnDestroyed();
    }

    /// <summary>Adds the pictures one by one, as they are read in the background. Skips files that are not images.</summary>
    async Task ShowPictures()
    {
        var paths = await Task.Run(FindNewestPictures);
        if (!this.IsAlive())
            return;
        FitListTo(paths.Length);
        foreach (var path in paths)
        {
            var photo = await Task.Run(() => ReadThumbnail(path));
            if (!this.IsAlive())
                return;
            if (photo is not null)
                _tiles.Add(MakeTile(path, photo));
        }
        if (_shownPaths.Count > 0 || !this.IsAlive())
            return;
        ShowEmptyMessage(true);
    }

    /// <summary>Makes the list only as high as its rows of pictures, so that the card is not half empty.</summary>
    void FitListTo(int pictureCount)
    {
        var rows = (pictureCount + Columns - 1) / Columns;
        _list.Height = Math.Min(MaxListHeight, rows * (TileSize + _tiles.Spacing.Y));
    }

    void ShowEmptyMessage(bool isShown) =>
        (_list.Object.IsActive, _emptyMessage.Object.IsActive) = (!isShown, isShown);

    static string[] FindNewestPictures()
    {
        if (!Directory.Exists(PicturesFolder))
            return [];
        var options = new EnumerationOptions
        {
            RecurseSubdirectories = true,
            MaxRecursionDepth = MaxFolderDepth,
        };
        return
        [
            .. new DirectoryInfo(PicturesFolder)
                .EnumerateFiles("*", options)
                .Where(file => FileExtensions.Contains(file.Extension.ToLowerInvariant()))
                .OrderByDescending(file => file.LastWriteTimeUtc)
                .Take(MaxPictures)
                .Select(file => file.FullName),
        ];
    }

    static Photo? ReadThumbnail(string path)
    {
        try
        {
            return Photo.Decode(File.ReadAllBytes(path))?.CropToSquare(TilePixels);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The picture {path} cannot be read: {e.Message}");
            return null;
        }
    }

    Button MakeTile(string path, Photo photo)
    {
        _shownPaths.Add(path);
        var tile = new Button(Path.GetFileName(path));
        tile.SetSize(new(TileSize));
        tile.Add(_kit.Icon(GetTilePicture(path, photo), TileSize).On(ElementLayout.Middle));
        tile.Click += () =>
            _profile.Get().SetUserProfilePictureFromPath(path, _ => CloseIfStillOpen());
        tile.Object.Add(new UIButtonView());
        return tile;
    }

    /// <summary>Called when the chosen picture is saved. A large one takes time, so the popup may be closed by then.</summary>
    void CloseIfStillOpen()
    {
        if (IsOpeningOrOpen)
            GoBack();
    }

    static string GetTilePictureName(string path) => $"Tile of {path}";

    static Picture GetTilePicture(string path, Photo photo) =>
        Picture.GetOrMake(GetTilePictureName(path), TileSize, TileSize, drawing =>
            drawing.DrawInside(Shape.Box(0, 0, TileSize, TileSize, 34), () =>
                drawing.Show(photo, 0, 0, TileSize, TileSize)
            )
        );
}
