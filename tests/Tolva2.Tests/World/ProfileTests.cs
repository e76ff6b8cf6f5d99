using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

public class ProfileTests : GameTest
{
    [Fact]
    public void The_game_has_300_nicknames_and_40_profile_pictures_and_a_flag_for_every_country()
    {
        var profiles = new ProfileController();

        Assert.Equal(
            300,
            profiles.OpponentNicknames.Names.Distinct(StringComparer.OrdinalIgnoreCase).Count()
        );
        Assert.All(profiles.OpponentNicknames.Names, name => Assert.InRange(name.Length, 2, 12));
        Assert.Equal(40, profiles.AllProfilePictures.Count);
        foreach (var picture in profiles.AllProfilePictures)
            picture.GetRegion();
        foreach (var country in WorldAssets.Countries)
            country.Flag!.GetRegion();
    }

    [Fact]
    public void Opponents_share_a_default_name_and_picture_when_unique_ones_run_out()
    {
        var profiles = new ProfileController
        {
            OpponentNicknames = new(["Mia", "Leo", "Yuki", "Omar"]),
        };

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
    public void Each_profile_picture_goes_to_only_one_opponent_until_it_is_released()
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
    public void A_profile_picture_id_out_of_range_shows_the_placeholder_picture(
        int id,
        string pictureName
    ) => Assert.Equal(pictureName, new ProfileController().GetProfilePictureById(id).Name);

    [Fact]
    public void A_custom_profile_picture_survives_a_restart_and_can_be_removed()
    {
        var file = Path.Combine(TestFolder, "holiday.png");
        Picture
            .GetOrMake("Test holiday", 300, 200, drawing =>
                drawing.Fill(Shape.Box(0, 0, 300, 200), "#00FF00")
            )
            .SavePng(file);
        Picture? shown = null;
        var profiles = new ProfileController();

        profiles.SetUserProfilePictureFromPath(file, picture => shown = picture);
        for (var i = 0; i < 2000 && shown is null; i++)
        {
            RunFrames();
            Thread.Sleep(5);
        }

        Assert.Same(shown, profiles.GetUserProfilePicture());
        var stored = Photo.Decode(
            Convert.FromBase64String(PlayerDataModel.Instance.LocalPlayerPicturePath)
        );
        Assert.Equal((64, 64), (stored!.Width, stored.Height));
        RestartProgram();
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
    [InlineData( // its header claims a size of 20,000 x 20,000 pixels
        "iVBORw0KGgoAAAANSUhEUgAATiAAAE4gAQAAAADLC3uUAAAACUlEQVR4nGMAAAABAAFe/335"
    )]
    public void A_damaged_or_oversized_custom_profile_picture_is_replaced_by_the_placeholder(
        string stored
    )
    {
        PlayerDataModel.Instance.LocalPlayerPicturePath = stored;
        Assert.Equal("Profile", new ProfileController().GetUserProfilePicture().Name);
    }
}
