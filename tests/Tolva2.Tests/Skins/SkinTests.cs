using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.Skins;

public sealed class SkinTests : GameTest
{
    readonly SkinController _skins = new();

    public SkinTests() => StartServices(_skins);

    [Fact]
    public void The_land_of_every_skin_that_the_player_wears_stands_out_from_the_ground_of_every_country()
    {
        var similar =
            from skin in _skins.AllSkinsIncludingNonPurchasable
            from country in Grounds.All
            let ground = country.MakeContrastWith(skin.Colour)
            where skin.Colour.IsSimilarTo(ground.Top)
            select $"{skin.Id} on {ground.Id}";

        Assert.Empty(similar);
    }

    [Fact]
    public void The_land_of_no_skin_that_the_player_can_wear_looks_like_the_sea()
    {
        var skinsLikeWater =
            from skin in _skins.AllSkinsIncludingNonPurchasable
            where skin.IsUsableInSkinShop || skin.IsCharacterPowerSkin
            let distance = Enumerable
                .Range(0, 11)
                .Min(step =>
                    Vector3.Distance(
                        skin.Colour.ToOklab(),
                        Palette.WaterTop.Mix(Palette.WaterBottom, step / 10f).ToOklab()
                    )
                )
            where distance < 0.1f
            select skin.Id;

        Assert.Empty(skinsLikeWater);
    }

    [Fact]
    public void Every_skin_has_a_picture_and_a_name_of_its_own()
    {
        var skins = _skins.AllSkinsIncludingNonPurchasable;

        Assert.Equal("CUBE", skins[0].Id);
        Assert.All(skins, skin => Assert.NotEmpty(skin.Title));
        // Throws an exception if a part of a skin cannot be drawn.
        Assert.Equal(skins.Count, skins.Select(skin => skin.Pictures.FullBody).Distinct().Count());
        var classic = skins.Where(skin => !skin.IsCube).ToArray();
        Assert.Equal(classic.Length, classic.Select(skin => skin.Title).Distinct().Count());
    }

    [Fact]
    public void No_hat_or_tail_or_wing_is_cut_off_at_the_edge_of_its_picture()
    {
        var outfits = DataFiles.Load<Dictionary<string, SkinOutfitData[]>>("outfits.json");
        var pictures = _skins
            .AllSkinsIncludingNonPurchasable.Select(skin => skin.Pictures)
            .Concat(
                outfits.Values.SelectMany(looks => looks).Select(look => new SkinPictures(look))
            )
            .SelectMany(skin => (Picture?[])[skin.FullBody, skin.Outline])
            .OfType<Picture>();

        Assert.Empty(pictures.Where(ReachesEdge).Select(picture => picture.Name));

        static bool ReachesEdge(Picture picture)
        {
            using var surface = picture.Render(1);
            using var pixels = surface.PeekPixels();
            var (right, top) = (pixels.Width - 1, pixels.Height - 1);
            return Enumerable.Range(0, pixels.Width).Any(x => IsPainted(x, 0) || IsPainted(x, top))
                || Enumerable
                    .Range(0, pixels.Height)
                    .Any(y => IsPainted(0, y) || IsPainted(right, y));

            bool IsPainted(int x, int y) => pixels.GetPixelColor(x, y).Alpha > 0;
        }
    }

    [Fact]
    public void No_hat_or_tail_or_wing_covers_the_text_beside_a_skin_on_a_card()
    {
        const int tolerance = 2;
        var cards = _skins.AllSkinsIncludingNonPurchasable.Select(skin =>
            skin.Pictures.GetPictureForCard(maxOverhang: 0)
        );

        Assert.Empty(cards.Where(ReachesBeyondSize).Select(picture => picture.Name));

        static bool ReachesBeyondSize(Picture picture)
        {
            using var surface = picture.Render(1);
            using var pixels = surface.PeekPixels();
            var (left, top) = ((int)picture.Overhang.Left, (int)picture.Overhang.Top);
            for (var x = 0; x < pixels.Width; x++)
            for (var y = 0; y < pixels.Height; y++)
                if (
                    (IsOutside(x - left) || IsOutside(y - top))
                    && pixels.GetPixelColor(x, y).Alpha > 128
                )
                    return true;
            return false;
        }

        static bool IsOutside(int position) =>
            position < -tolerance || position > SkinPictures.Size + tolerance;
    }

    [Fact]
    public void Outfits_and_achievements_and_challenges_refer_only_to_existing_skins()
    {
        string[] named =
        [
            .. DataFiles.Load<Dictionary<string, SkinOutfitData[]>>("outfits.json").Keys,
            .. DataFiles
                .Load<SkinAchievement[]>("achievements.json")
                .Select(achievement => achievement.SkinId),
            .. DataFiles
                .Load<MissionConfigModel>("missions.json")
                .Challenges.Select(challenge => challenge.SkinPrizeId),
        ];

        Assert.Empty(named.Except(_skins.AllSkinsIncludingNonPurchasable.Select(skin => skin.Id)));
    }

    [Fact]
    public void Unlocked_skins_and_the_worn_skin_are_kept_after_a_restart()
    {
        Assert.Equal("CUBE", _skins.GetCurrentSkin().Id);

        _skins.UnlockSkinById("FOX", "test", setAsCurrent: true);

        var later = new SkinController();
        Assert.Equal("FOX", later.GetCurrentSkin().Id);
        Assert.True(later.IsSkinUnlocked("FOX"));
        Assert.False(later.IsSkinUnlocked("BEE"));
    }

    [Fact]
    public void Unlocking_a_skin_that_the_player_already_has_raises_no_event()
    {
        var unlocked = 0;
        _skins.OnSkinUnlocked += _ => unlocked++;

        _skins.UnlockSkinById("FOX", "test");
        _skins.UnlockSkinById("FOX", "test");
        _skins.UnlockSkinById("CUBE", "test");

        Assert.Equal(1, unlocked);
    }

    [Fact]
    public void Epic_skin_tokens_give_each_of_the_7_epic_skins_once_and_then_no_further_skin()
    {
        var given = new List<SkinModel>();
        while (_skins.GetRandomSkinByToken(Currency.SKIN_EPIC_TOKEN) is { } skin)
            given.Add(_skins.UnlockSkinById(skin.Id, "test"));

        Assert.Equal(
            _skins.GetShopSkinsByCategory(SkinShopCategories.Epic).ToHashSet(),
            [.. given]
        );
        Assert.Equal(7, given.Count);
        Assert.Null(_skins.GetRandomSkinByToken(Currency.CO));
    }

    [Theory]
    [InlineData("CUBE")]
    [InlineData("BEE")]
    [InlineData("NINJA")]
    [InlineData("SNOWMAN")]
    public void All_characters_in_a_match_have_clearly_different_colours(string playerSkinId)
    {
        _skins.SetCurrentSkin(_skins.GetSkinById(playerSkinId));
        for (var match = 0; match < 200; match++)
        {
            List<SkinModel> worn = [_skins.GetCurrentSkin()];
            for (var bot = 0; bot < 6; bot++)
            {
                var skin = _skins.GetRandomSkin(worn)!;
                Assert.All(worn, other =>
                    Assert.InRange(skin.Colour.DistanceTo(other.Colour), 0.4f, 9)
                );
                Assert.InRange(skin.Colour.DistanceTo(worn[0].Colour), 0.65f, 9);
                worn.Add(skin);
            }
        }
    }
}
