namespace Tolva2.Profiles;

/// <summary>Provides names and profile pictures: the player's own, and random ones for bots and opponents.</summary>
[UnusedInGame(nameof(UserProfilePictureUpdate), Reason = "screens read the picture when they open")]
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

    /// <summary>Raised when the player has chosen a new picture.</summary>
    public event Action<Picture>? UserProfilePictureUpdate;

    public PseudoPool OpponentNicknames { get; init; } =
        new(DataFiles.Load<string[]>("nicknames.json"));

    /// <summary>Pictures for bots and opponents. The id of a picture is its index, and saved games contain these ids.</summary>
    public IReadOnlyList<Picture> AllProfilePictures { get; init; } = ProfilePictures.All;

    static PlayerDataModel LocalPlayer => PlayerDataModel.Instance;

    public static string GetPlayerName() => LocalPlayer.LocalPlayerName;

    public static void SetPlayerName(string name) => LocalPlayer.LocalPlayerName = name;

    public static bool HasUserProfilePicture() => LocalPlayer.LocalPlayerPicturePath != "";

    public string GetRandomName() => OpponentNicknames.GetRandomString(minCharacterCount: 1);

    /// <summary>Returns a random name for a bot. Neither the player nor anybody else in the match has it.</summary>
    /// <param name="usedNames">Names of the characters that are already in the match.</param>
    public string GetRandomUnusedName(IEnumerable<string> usedNames) =>
        GetRandomUniqueNames(1, usedNames.Append(GetPlayerName()))[0];

    /// <summary>Returns this many names, all different. If there are too few, the rest are "Player".</summary>
    public List<string> GetRandomUniqueNames(
        int count,
        IEnumerable<string>? excludedNames = null
    ) =>
        PickUnique(
            OpponentNicknames.Names.Where(name => excludedNames?.Contains(name) != true),
            count,
            FallbackName
        );

    /// <summary>
    /// Returns this many picture ids. All are different, except that the placeholder picture can occur several times.
    /// </summary>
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

    /// <summary>Returns the id of a random picture that is not in use, or the placeholder's id if all are in use.</summary>
    public int GetRandomUniqueProfilePictureId(IReadOnlyCollection<int> inUse) =>
        ProfilePictureIds.Except(inUse).ToList() is { Count: > 0 } free
            ? Dice.Effects.Pick(free)
            : PlaceholderProfilePictureId;

    public Picture GetProfilePictureById(int id) =>
        id == UserProfilePictureId ? GetUserProfilePicture()
        : id >= 0 && id < AllProfilePictures.Count ? AllProfilePictures[id]
        : GetPlaceholderPicture();

    /// <summary>Returns a random picture and marks it as used until <see cref="ReleaseProfilePictureInUse"/> is called.</summary>
    /// <param name="isUnique">Whether to return only pictures that nobody else uses now.</param>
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

    /// <summary>Returns a random picture that is not excluded, or any picture if all are. Does not mark it as used.</summary>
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

    /// <summary>Returns the player's own picture, or the placeholder if they have none.</summary>
    public Picture GetUserProfilePicture()
    {
        if (!_isLoaded)
        {
            _isLoaded = true;
            _profilePicture = DecodeUserPicture(LocalPlayer.LocalPlayerPicturePath);
        }
        return _profilePicture ?? GetPlaceholderPicture();
    }

    /// <summary>Deletes the player's own picture. The placeholder is shown instead.</summary>
    public void SetUserPlaceholderPicture()
    {
        LocalPlayer.LocalPlayerPicturePath = "";
        (_isLoaded, _profilePicture) = (true, null);
    }

    /// <summary>Makes the middle of an image file the player's picture, then calls onComplete with it.</summary>
    public void SetUserProfilePictureFromPath(string path, Action<Picture>? onComplete = null) =>
        ImportUserPicture(path, onComplete).Forget($"Importing the profile picture {path}");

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
        Picture.RemoveFromCache(UserPictureName);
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
