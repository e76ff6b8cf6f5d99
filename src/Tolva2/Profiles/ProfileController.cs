namespace Tolva2.Profiles;

/// <summary>Says who somebody is: the player's own name and face, and made-up ones for opponents.</summary>
[UnusedInGame(
    nameof(UserProfilePictureUpdate),
    Reason = "pictures are shown anew when their screen opens"
)]
public sealed class ProfileController : IService
{
    public const int UserProfilePictureId = -100;
    public const int PlaceholderProfilePictureId = -1;

    const int ProfilePictureMaxSize = 64;
    const float PlaceholderProfileChance = 0.2f;
    const string FallbackName = "Player";
    const string UserPictureName = "Profile of the player";

    readonly List<Picture> _profilePicturesInUse = [];
    Picture? _profilePicture;
    bool _isLoaded;

    /// <summary>The player has a new picture.</summary>
    public event Action<Picture>? UserProfilePictureUpdate;

    public PseudoPool OpponentNicknames { get; init; } =
        new(DataFiles.Load<string[]>("nicknames.json"));

    /// <summary>Saved games know a picture by its place in this list.</summary>
    public IReadOnlyList<Picture> AllProfilePictures { get; init; } = ProfilePictures.All;

    static PlayerDataModel LocalPlayer => PlayerDataModel.Instance;

    public static string GetPlayerName() => LocalPlayer.LocalPlayerName;

    public static void SetPlayerName(string name) => LocalPlayer.LocalPlayerName = name;

    public static bool HasUserProfilePicture() => LocalPlayer.LocalPlayerPicturePath != "";

    public string GetRandomName() => OpponentNicknames.GetRandomString(minCharacterCount: 1);

    /// <summary>Exactly so many names; when the others run out, some are called "Player".</summary>
    public List<string> GetRandomUniqueNames(
        int count,
        IEnumerable<string>? excludedNames = null
    ) =>
        PickUnique(
            OpponentNicknames.Names.Where(name => excludedNames?.Contains(name) != true),
            count,
            FallbackName
        );

    /// <summary>Exactly so many ids; when the pictures run out, the rest is the placeholder's.</summary>
    public List<int> GetRandomUniqueProfilePictureIds(
        int count,
        bool includeChanceForPlaceholderProfile,
        IEnumerable<int>? excludedIds = null
    ) =>
        PickUnique(
            ProfilePictureIds
                .Where(id => excludedIds?.Contains(id) != true)
                .Select(id =>
                    includeChanceForPlaceholderProfile && RollPlaceholderChance()
                        ? PlaceholderProfilePictureId
                        : id
                ),
            count,
            PlaceholderProfilePictureId
        );

    public int GetRandomProfilePictureId() => Dice.Effects.Next(AllProfilePictures.Count);

    /// <summary>The id of a picture that nobody has yet, or the placeholder's.</summary>
    public int GetRandomUniqueProfilePictureId(IReadOnlyCollection<int> inUse) =>
        ProfilePictureIds.Except(inUse).ToList() is { Count: > 0 } free
            ? Dice.Effects.Pick(free)
            : PlaceholderProfilePictureId;

    public Picture GetProfilePictureById(int id) =>
        id == UserProfilePictureId ? GetUserProfilePicture()
        : id >= 0 && id < AllProfilePictures.Count ? AllProfilePictures[id]
        : GetPlaceholderPicture();

    /// <summary>A picture for an opponent, who gives it back with <see cref="ReleaseProfilePictureInUse"/>.</summary>
    /// <param name="isUnique">Only one that nobody else has now.</param>
    public Picture GetRandomOpponentProfilePicture(
        bool includeChanceForPlaceholderProfile,
        bool isUnique = false
    )
    {
        if (includeChanceForPlaceholderProfile && RollPlaceholderChance())
            return GetPlaceholderPicture();
        var free = isUnique
            ? [.. AllProfilePictures.Except(_profilePicturesInUse)]
            : AllProfilePictures;
        if (free.Count == 0)
            return GetPlaceholderPicture();
        var picture = Dice.Effects.Pick(free);
        _profilePicturesInUse.Add(picture);
        return picture;
    }

    /// <summary>A picture that is none of these, if there is another. It need not be given back.</summary>
    public Picture GetRandomOpponentProfilePicture(
        bool includeChanceForPlaceholderProfile,
        IEnumerable<Picture> excludeProfilePictures
    )
    {
        List<Picture> others = [.. AllProfilePictures.Except(excludeProfilePictures)];
        IReadOnlyList<Picture> candidates = others.Count > 0 ? others : AllProfilePictures;
        if (candidates.Count == 0)
            return GetPlaceholderPicture();
        var picture = Dice.Effects.Pick(candidates);
        return includeChanceForPlaceholderProfile && RollPlaceholderChance()
            ? GetPlaceholderPicture()
            : picture;
    }

    public void ReleaseProfilePictureInUse(Picture profilePicture) =>
        _profilePicturesInUse.Remove(profilePicture);

    public List<Picture> GetRandomOpponentProfilePictures()
    {
        List<Picture> pictures = [.. AllProfilePictures];
        Dice.Effects.Shuffle(pictures);
        return pictures;
    }

    public Picture GetPlaceholderPicture() => ProfilePictures.Placeholder;

    /// <summary>The player's own picture, or the placeholder.</summary>
    public Picture GetUserProfilePicture()
    {
        if (!_isLoaded)
        {
            _isLoaded = true;
            _profilePicture = DecodeUserPicture(LocalPlayer.LocalPlayerPicturePath);
        }
        return _profilePicture ?? GetPlaceholderPicture();
    }

    /// <summary>Deletes the player's own picture.</summary>
    public void SetUserPlaceholderPicture()
    {
        LocalPlayer.LocalPlayerPicturePath = "";
        (_isLoaded, _profilePicture) = (true, null);
    }

    /// <summary>Makes the middle of an image file the player's picture, and then calls back with it.</summary>
    public void SetUserProfilePictureFromPath(string path, Action<Picture>? onComplete = null) =>
        ImportUserPicture(path, onComplete).Forget($"Taking the picture {path}");

    async Task ImportUserPicture(string path, Action<Picture>? onComplete)
    {
        var png = await Task.Run(() =>
            Photo.Decode(File.ReadAllBytes(path))?.CropToSquare(ProfilePictureMaxSize).ToPng()
        );
        if (png is null)
            throw new InvalidDataException("The file is no image");
        LocalPlayer.LocalPlayerPicturePath = Convert.ToBase64String(png);
        (_isLoaded, _profilePicture) = (true, MakeUserPicture(Photo.Decode(png)!));
        Safely.Raise(UserProfilePictureUpdate, _profilePicture);
        onComplete?.Invoke(_profilePicture);
    }

    IEnumerable<int> ProfilePictureIds => Enumerable.Range(0, AllProfilePictures.Count);

    static Picture? DecodeUserPicture(string base64)
    {
        var data = new byte[base64.Length];
        return
            Convert.TryFromBase64String(base64, data, out var length)
            && Photo.Decode(data[..length]) is { } photo
            ? MakeUserPicture(photo)
            : null;
    }

    static Picture MakeUserPicture(Photo photo)
    {
        Picture.Forget(UserPictureName);
        return Picture.GetOrMake(
            UserPictureName,
            ProfilePictures.Size,
            ProfilePictures.Size,
            drawing =>
                drawing.DrawInside(
                    Shape.Box(0, 0, drawing.Width, drawing.Height, ProfilePictures.CornerRadius),
                    () => drawing.Show(photo, 0, 0, drawing.Width, drawing.Height)
                )
        );
    }

    static bool RollPlaceholderChance() => Dice.Effects.Next() <= PlaceholderProfileChance;

    static List<T> PickUnique<T>(IEnumerable<T> candidates, int count, T fallback)
    {
        var picks = candidates.ToList();
        while (picks.Count < count)
            picks.Add(fallback);
        Dice.Effects.Shuffle(picks);
        return picks[..count];
    }
}
