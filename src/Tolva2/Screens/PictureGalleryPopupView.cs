using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>The newest images of the player's picture folder, as tiles. Choosing one, or none, leads back to the settings.</summary>
public sealed class PictureGalleryPopupView : UIPopupView
{
    const int Columns = 4;
    const int Most = 60;
    const int DeepestFolder = 2;

    /// <summary>Before a path, also among words that are written from the right.</summary>
    const char ReadsFromLeft = '\u200E';
    const int PixelsOfTile = 160;
    const float TileSize = 184;
    const float ListHeight = 900;

    static readonly string[] Kinds = [".png", ".jpg", ".jpeg", ".webp", ".bmp", ".gif"];

    readonly CachedService<ProfileController> _profile = new();
    readonly List<string> _shown = [];

    Grid _tiles = null!;
    Element _list = null!;
    Label _nothing = null!;
    Kit _kit = null!;

    public static string Folder { get; set; } =
        Environment.GetFolderPath(
            Environment.SpecialFolder.MyPictures,
            Environment.SpecialFolderOption.DoNotVerify
        );

    protected override bool ClosesOnOutsideClick => true;

    protected override bool PausesGame => true;

    protected internal override Element Build(Kit kit)
    {
        _kit = kit;
        _tiles = kit.Grid(Columns, new(TileSize));
        _nothing = kit.Text("", TextStyles.BodyText with { Wraps = true }, 760, 160);
        return kit.Popup(
            "YourPicture",
            GoBack,
            _nothing,
            _list = kit.ScrollView(Columns * (TileSize + _tiles.Spacing.X), ListHeight, _tiles)
        );
    }

    public override void PreOpen()
    {
        LocalizationParametersController.SetParameter("FOLDER", ReadsFromLeft + Folder);
        (_nothing.Object.IsActive, _list.Object.IsActive) = (false, true);
        ShowPictures().Forget("The player's pictures");
    }

    public override void GoBack() =>
        SettingsPopupViewV2.ComeBack(UIController, static settings => settings.Picture);

    protected override void OnDestroyed()
    {
        foreach (var path in _shown)
            Picture.Forget(NameOf(path));
        base.OnDestroyed();
    }

    /// <summary>One after the other, as they are read beside the game. What is no image is left out.</summary>
    async Task ShowPictures()
    {
        foreach (var path in await Task.Run(FindNewest))
        {
            var photo = await Task.Run(() => Read(path));
            if (!this.IsAlive())
                return;
            if (photo is not null)
                _tiles.Add(MakeTile(path, photo));
        }
        if (_shown.Count > 0 || !this.IsAlive())
            return;
        _nothing.TranslationKey = "NoPictures";
        (_nothing.Object.IsActive, _list.Object.IsActive) = (true, false);
    }

    static string[] FindNewest()
    {
        if (!Directory.Exists(Folder))
            return [];
        var options = new EnumerationOptions
        {
            RecurseSubdirectories = true,
            MaxRecursionDepth = DeepestFolder,
        };
        return
        [
            .. new DirectoryInfo(Folder)
                .EnumerateFiles("*", options)
                .Where(file => Kinds.Contains(file.Extension.ToLowerInvariant()))
                .OrderByDescending(file => file.LastWriteTimeUtc)
                .Take(Most)
                .Select(file => file.FullName),
        ];
    }

    static Photo? Read(string path)
    {
        try
        {
            return Photo.Decode(File.ReadAllBytes(path))?.CropToSquare(PixelsOfTile);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The picture {path} cannot be read: {e.Message}");
            return null;
        }
    }

    Button MakeTile(string path, Photo photo)
    {
        _shown.Add(path);
        var tile = New<Button>(Path.GetFileName(path));
        tile.SetSize(new(TileSize));
        tile.Add(_kit.Icon(PictureOf(path, photo), TileSize).On(ElementLayout.Middle));
        tile.Click += () => _profile.Get().SetUserProfilePictureFromPath(path, _ => OnChosen());
        tile.Object.Add(new UIButtonView());
        return tile;
    }

    /// <summary>A large one takes a while, and the player may have left by then.</summary>
    void OnChosen()
    {
        if (IsOpeningOrOpen)
            GoBack();
    }

    static string NameOf(string path) => $"Tile of {path}";

    static Picture PictureOf(string path, Photo photo) =>
        Picture.GetOrMake(NameOf(path), TileSize, TileSize, drawing =>
            drawing.DrawInside(Shape.Box(0, 0, TileSize, TileSize, 34), () =>
                drawing.Show(photo, 0, 0, TileSize, TileSize)
            )
        );
}
