using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

public class ProfileTests : GameTest
{
    [Fact]
    public void There_are_names_and_faces_for_everybody()
    {
        var profiles = new ProfileController();

        Assert.Equal(
            300,
            profiles.Nicknames.Strings.Distinct(StringComparer.OrdinalIgnoreCase).Count()
        );
        Assert.All(profiles.Nicknames.Strings, name => Assert.InRange(name.Length, 2, 12));
        Assert.Equal(40, profiles.AllProfilePictures.Count);
        foreach (var picture in profiles.AllProfilePictures)
            picture.Region();
        foreach (var country in WorldAssets.Countries)
            country.Flag!.Region();
    }

    [Fact]
    public void When_names_and_pictures_run_out_the_rest_shares_one()
    {
        var profiles = new ProfileController { Nicknames = new(["Mia", "Leo", "Yuki", "Omar"]) };

        Assert.Equal(
            ["Leo", "Omar", "Player", "Player", "Yuki"],
            profiles.GetRandomUniqueNames(5, ["Mia"]).Order()
        );
        Assert.Equal(
            [-1, -1, 39],
            profiles.GetRandomUniqueProfilePictureIds(3, false, Enumerable.Range(0, 39)).Order()
        );
        Assert.Equal(-1, profiles.GetRandomUniqueProfilePictureId([.. Enumerable.Range(0, 40)]));
    }

    [Fact]
    public void No_two_opponents_have_the_same_face_until_one_is_given_back()
    {
        var profiles = new ProfileController();
        var faces = Enumerable
            .Range(0, 40)
            .Select(_ => profiles.GetRandomOpponentProfilePicture(false, isUnique: true))
            .ToList();

        Assert.Equal(40, faces.Distinct().Count());
        Assert.Same(
            profiles.GetPlaceholderPicture(),
            profiles.GetRandomOpponentProfilePicture(false, isUnique: true)
        );
        profiles.ReleaseProfilePictureInUse(faces[7]);
        Assert.Same(faces[7], profiles.GetRandomOpponentProfilePicture(false, isUnique: true));
    }

    [Theory]
    [InlineData(0, "Profile 0")]
    [InlineData(39, "Profile 39")]
    [InlineData(40, "Profile")]
    [InlineData(-1, "Profile")]
    [InlineData(-100, "Profile")]
    public void A_saved_id_shows_a_face(int id, string face) =>
        Assert.Equal(face, new ProfileController().GetProfilePictureById(id).Name);

    [Fact]
    public void The_player_brings_a_picture_and_keeps_it()
    {
        var file = Path.Combine(Folder, "holiday.png");
        Picture
            .Of("Test holiday", 300, 200, drawing =>
                drawing.Fill(Shape.Box(0, 0, 300, 200), "#00FF00")
            )
            .SavePng(file);
        Picture? shown = null;
        var profiles = new ProfileController();

        profiles.SetUserProfilePictureFromPath(file, picture => shown = picture);
        for (var i = 0; i < 2000 && shown is null; i++)
        {
            Run();
            Thread.Sleep(5);
        }

        Assert.Same(shown, profiles.GetUserProfilePicture());
        var stored = Photo.Read(
            Convert.FromBase64String(PlayerDataModel.Instance.LocalPlayerPicturePath)
        );
        Assert.Equal((64, 64), (stored!.Width, stored.Height));
        Relaunch();
        Assert.NotSame(
            profiles.GetPlaceholderPicture(),
            new ProfileController().GetUserProfilePicture()
        );
        profiles.SetUserPlaceholderPicture();
        Assert.False(ProfileController.HasUserProfilePicture());
        Assert.Same(profiles.GetPlaceholderPicture(), profiles.GetUserProfilePicture());
    }

    [Theory]
    [InlineData("no base64!")]
    [InlineData("bm8gcGljdHVyZQ==")]
    [InlineData( // says that it is 20,000 pixels wide and high
        "iVBORw0KGgoAAAANSUhEUgAATiAAAE4gAQAAAADLC3uUAAAACUlEQVR4nGMAAAABAAFe/335"
    )]
    public void A_damaged_picture_leaves_the_placeholder(string stored)
    {
        PlayerDataModel.Instance.LocalPlayerPicturePath = stored;
        Assert.Equal("Profile", new ProfileController().GetUserProfilePicture().Name);
    }
}
