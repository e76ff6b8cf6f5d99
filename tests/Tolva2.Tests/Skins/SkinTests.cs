using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.Skins;

public sealed class SkinTests : GameTest
{
    readonly SkinController _skins = new();

    [Fact]
    public void Every_row_can_be_drawn_and_has_a_name_of_its_own()
    {
        var skins = _skins.AllSkinsIncludingNonPurchasable;

        Assert.Equal("CUBE", skins[0].Id);
        Assert.All(skins, skin => Assert.NotEmpty(skin.Title));
        // A part that nobody draws makes this fail.
        Assert.Equal(skins.Count, skins.Select(skin => skin.Pictures.FullBody).Distinct().Count());
        var classic = skins.Where(skin => !skin.IsCube).ToArray();
        Assert.Equal(classic.Length, classic.Select(skin => skin.Title).Distinct().Count());
    }

    [Fact]
    public void No_other_table_names_a_skin_that_there_is_not()
    {
        string[] named =
        [
            .. DataFiles.Load<Dictionary<string, SkinOutfitData[]>>("outfits.json").Keys,
            .. DataFiles.Load<SkinAchievement[]>("achievements.json").Select(deed => deed.SkinId),
            .. DataFiles
                .Load<MissionConfigModel>("missions.json")
                .Challenges.Select(challenge => challenge.SkinPrizeId),
        ];

        Assert.Empty(named.Except(_skins.AllSkinsIncludingNonPurchasable.Select(skin => skin.Id)));
    }

    [Fact]
    public void What_was_unlocked_and_put_on_is_there_after_a_restart()
    {
        Assert.Equal("CUBE", _skins.GetCurrentSkin().Id);

        _skins.UnlockSkinById("FOX", "test", setAsCurrent: true);

        var later = new SkinController();
        Assert.Equal("FOX", later.GetCurrentSkin().Id);
        Assert.True(later.IsSkinUnlocked("FOX"));
        Assert.False(later.IsSkinUnlocked("BEE"));
    }

    [Fact]
    public void A_skin_is_unlocked_once()
    {
        var unlocked = 0;
        _skins.OnSkinUnlocked += _ => unlocked++;

        _skins.UnlockSkinById("FOX", "test");
        _skins.UnlockSkinById("FOX", "test");
        _skins.UnlockSkinById("CUBE", "test");

        Assert.Equal(1, unlocked);
    }

    [Fact]
    public void A_token_gives_skins_of_its_kind_until_there_are_no_more()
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
    public void Nobody_in_a_match_is_taken_for_another(string own)
    {
        _skins.SetCurrentSkin(_skins.GetSkinById(own));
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

    [Fact]
    public void In_the_pictures_of_tips_nobody_is_taken_for_the_player()
    {
        StartServices(_skins);
        Assert.All(_skins.AllSkinsIncludingNonPurchasable, own =>
        {
            _skins.SetCurrentSkin(own);
            foreach (var tip in Tips.All)
            {
                var dressed = tip.DemoCharacters.Select(ArenaDemo.AssignSkinOrColour).ToArray();
                Assert.All(dressed, runner =>
                    Assert.Equal(runner.IsPlayer ? own : null, runner.Skin)
                );
                var rivals = dressed.Where(runner => !runner.IsPlayer).ToArray();
                Assert.DoesNotContain(rivals, rival => own.ColourLooksSimilarTo(rival.Colour));
                Assert.Distinct(rivals.Select(rival => rival.Colour));
            }
        });
    }
}
