using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.Skins;

public sealed class SkinTests : GameTest
{
    /// <summary>Distance from which on land stands out from ground of the same hue, as brown does from sand, but mustard does not.</summary>
    const float DarkOnLightGround = 0.2f;

    readonly SkinController _skins = new();

    public SkinTests() => StartServices(_skins);

    [Fact]
    public void The_land_of_every_skin_that_the_player_wears_stands_out_from_the_ground_of_every_country()
    {
        var similar =
            from skin in _skins.AllSkinsIncludingNonPurchasable
            from country in Climates.AllGrounds
            let ground = country.MakeContrastWith(skin.Colour)
            where skin.Colour.IsSimilarTo(ground.Top) || skin.Colour.IsSimilarTo(ground.SecondTop)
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
            .SelectMany(skin =>
                (Picture?[])[skin.FullBody, skin.GetOutlinePicture(characterScale: 1)]
            )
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
    public void All_characters_in_a_match_differ_clearly_in_colour_from_each_other_and_the_ground_and_water(
        string playerSkinId
    )
    {
        _skins.SetCurrentSkin(_skins.GetSkinById(playerSkinId));
        GroundColours[] grounds = [.. Climates.AllGrounds];
        for (var match = 0; match < 200; match++)
        {
            var ground = grounds[match % grounds.Length].Top;
            List<SkinModel> worn = [_skins.GetCurrentSkin()];
            for (var bot = 0; bot < 6; bot++)
            {
                var skin = _skins.GetRandomSkin(worn, ground)!;
                Assert.True(
                    !skin.Colour.HasSameHueAs(ground)
                        || Vector3.Distance(skin.Colour.ToOklab(), ground.ToOklab())
                            > DarkOnLightGround
                );
                Assert.False(skin.Colour.HasSameNameAs(Palette.WaterBottom));
                Assert.All(worn, other =>
                    Assert.InRange(GetDistance(skin.Colour, other.Colour), 0.09f, 1)
                );
                Assert.InRange(skin.Colour.DistanceTo(worn[0].Colour), 0.65f, 9);
                worn.Add(skin);
            }
            // A second green only comes if all other colours look like somebody's land.
            Assert.InRange(worn.Count(skin => skin.Colour.IsGreen()), 0, 2);
        }
    }

    [Theory]
    [InlineData("CUBE")]
    [InlineData("CUBBY")]
    public void None_of_49_bots_in_a_battle_royale_has_a_colour_similar_to_that_of_the_player(
        string playerSkinId
    )
    {
        var own = _skins.GetSkinById(playerSkinId);
        _skins.SetCurrentSkin(own);
        List<SkinModel> worn = [own];
        while (worn.Count < 50)
        {
            var skin = _skins.GetRandomSkin(worn, Climates.LavaFields.Top)!;
            Assert.False(skin.ColourLooksSimilarTo(own));
            worn.Add(skin);
        }
    }

    [Theory]
    [InlineData("SPIKE", "CUBE_PLUM", true)] // lilac and dark purple
    [InlineData("SANDY", "CUBE_CRIMSON", true)]
    [InlineData("CUBE_ORANGE", "CUBE_BROWN", false)] // too dark to be taken for orange
    [InlineData("CUBE", "CUBE_GREEN", false)]
    public void Two_colours_of_land_are_similar_if_one_is_a_slightly_darker_shade_of_the_other(
        string skinId,
        string otherId,
        bool isSimilar
    ) =>
        Assert.Equal(
            isSimilar,
            _skins.GetSkinById(skinId)!.ColourLooksSimilarTo(_skins.GetSkinById(otherId)!)
        );

    [Theory]
    [InlineData("CUBE_LIME", "CUBE_MINT", true)]
    [InlineData("CUBE_GREEN", "RANGER", true)] // dark green and olive
    [InlineData("CUBE_YELLOW", "LION", true)]
    [InlineData("CUPCAKE", "CUBE_PLUM", true)] // lilac and dark purple
    [InlineData("CUBE_RED", "CUBE_CRIMSON", true)]
    [InlineData("CUBE_ORANGE", "CUBE_BROWN", false)]
    [InlineData("CUBE_RED", "CUBE_ORANGE", false)]
    [InlineData("CUBE_MINT", "CUBE", false)]
    public void Light_and_dark_green_count_as_the_same_colour_but_orange_and_brown_do_not(
        string skinId,
        string otherId,
        bool hasSameName
    ) =>
        Assert.Equal(
            hasSameName,
            _skins.GetSkinById(skinId).Colour.HasSameNameAs(_skins.GetSkinById(otherId).Colour)
        );

    [Theory]
    [InlineData("CUBE")]
    [InlineData("BUNBUN")]
    [InlineData("TIGER")]
    public void No_two_lands_have_nearly_the_same_colour_even_if_12_bots_play_in_a_green_country(
        string playerSkinId
    )
    {
        _skins.SetCurrentSkin(_skins.GetSkinById(playerSkinId));
        for (var match = 0; match < 50; match++)
        {
            List<SkinModel> worn = [_skins.GetCurrentSkin()];
            for (var bot = 0; bot < 20; bot++)
            {
                if (worn.Count > 12)
                    worn.RemoveAt(1 + bot % 12);
                var skin = _skins.GetRandomSkin(worn, Climates.LakeLand.Top)!;
                Assert.All(worn, other =>
                    Assert.InRange(GetDistance(skin.Colour, other.Colour), 0.045f, 1)
                );
                worn.Add(skin);
            }
        }
    }

    [Fact]
    public void A_new_bot_in_a_crowd_of_12_differs_clearly_in_colour_from_its_4_nearest_neighbours()
    {
        for (var match = 0; match < 50; match++)
        {
            List<SkinModel> nearestFirst = [];
            for (var bot = 0; bot < 12; bot++)
            {
                var skin = _skins.GetRandomSkin(nearestFirst, Climates.LakeLand.Top)!;
                Assert.All(nearestFirst.Take(4), other =>
                    Assert.InRange(GetDistance(skin.Colour, other.Colour), 0.085f, 1)
                );
                nearestFirst.Insert(0, skin);
            }
        }
    }

    [Theory]
    [InlineData("CUBE")]
    [InlineData("CUBE_ORANGE")]
    [InlineData("BUNBUN")]
    public void At_most_one_of_12_bots_has_brown_land(string playerSkinId)
    {
        _skins.SetCurrentSkin(_skins.GetSkinById(playerSkinId));
        for (var match = 0; match < 50; match++)
        {
            List<SkinModel> nearestFirst = [_skins.GetCurrentSkin()];
            while (nearestFirst.Count <= 12)
                nearestFirst.Insert(0, _skins.GetRandomSkin(nearestFirst, Climates.LakeLand.Top)!);
            Assert.InRange(nearestFirst.Count(skin => skin.Colour.IsEarthy()), 0, 1);
        }
    }

    [Theory]
    [InlineData("CUBE", 8, 2)]
    [InlineData("CUBE_ORANGE", 7, 2)]
    [InlineData("CUBE", 12, 3)] // all other colours are taken
    public void At_most_2_of_8_bots_and_3_of_12_have_land_between_violet_and_pink(
        string playerSkinId,
        int botCount,
        int maxVioletOrPink
    )
    {
        CheckNewBots(playerSkinId, characterCount: botCount + 1, place: 0, (skin, others) =>
        {
            if (skin.Colour.IsVioletOrPink())
                Assert.True(others.Count(o => o.Colour.IsVioletOrPink()) < maxVioletOrPink);
        });
    }

    [Fact]
    public void Violet_and_pink_lands_of_8_bots_differ_clearly_in_lightness()
    {
        CheckNewBots("CUBE", characterCount: 9, place: 0, (skin, others) =>
        {
            if (skin.Colour.IsVioletOrPink())
                Assert.All(others.Where(other => other.Colour.IsVioletOrPink()), other =>
                    Assert.True(GetLightnessDifference(skin, other) > 0.1f)
                );
        });

        static float GetLightnessDifference(SkinModel skin, SkinModel other) =>
            MathF.Abs(skin.Colour.ToOklab().X - other.Colour.ToOklab().X);
    }

    [Theory]
    [InlineData("CUBE")]
    [InlineData("BEE")]
    [InlineData("CUBE_ORANGE")]
    public void A_new_bot_among_7_characters_is_not_purple_if_one_of_its_4_nearest_neighbours_is(
        string playerSkinId
    )
    {
        CheckNewBots(playerSkinId, characterCount: 7, place: 0, (skin, nearestFirst) =>
        {
            if (IsPurple(skin))
                Assert.DoesNotContain(nearestFirst.Take(4), IsPurple);
        });
    }

    [Theory]
    [InlineData("BEE")]
    [InlineData("CUBBY")]
    [InlineData("SHELLO")]
    public void No_two_of_5_bots_have_land_in_shades_of_one_colour_such_as_red_and_salmon(
        string playerSkinId
    )
    {
        CheckNewBots(playerSkinId, characterCount: 6, place: 0, (skin, others) =>
            Assert.All(others, other =>
                Assert.InRange(GetDistance(skin.Colour, other.Colour), 0.12f, 1)
            )
        );
    }

    [Theory]
    [InlineData("CUBE")]
    [InlineData("CUBE_ORANGE")]
    public void No_two_of_5_bots_have_land_that_players_would_call_by_the_same_colour(
        string playerSkinId
    )
    {
        CheckNewBots(playerSkinId, characterCount: 6, place: 1, (skin, nearestFirst) =>
            Assert.DoesNotContain(nearestFirst, other => skin.Colour.HasSameNameAs(other.Colour))
        );
    }

    [Theory]
    [InlineData("CUBE")]
    [InlineData("BUNBUN")]
    public void No_two_of_6_bots_have_the_same_pattern_on_land_of_similar_colours_such_as_pink_and_peach(
        string playerSkinId
    )
    {
        CheckNewBots(playerSkinId, characterCount: 7, place: 0, (skin, nearestFirst) =>
            Assert.DoesNotContain(nearestFirst, other =>
                skin.Pattern == other.Pattern && GetDistance(skin.Colour, other.Colour) < 0.12f
            )
        );
    }

    [Theory]
    [InlineData("BUILDER")] // between yellow and orange
    [InlineData("CHEF")] // between orange and red
    public void None_of_6_bots_has_a_colour_that_leaves_no_room_for_two_clear_colours(string skinId)
    {
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = true;
        var between = _skins.GetSkinById(skinId).Colour;
        CheckNewBots("CUBE", characterCount: 7, place: 0, (skin, _) =>
            Assert.InRange(GetDistance(skin.Colour, between), 0.02f, 1)
        );
    }

    [Fact]
    public void Bots_in_animated_gameplay_tips_never_have_a_colour_similar_to_that_of_the_player()
    {
        Assert.All(_skins.AllSkinsIncludingNonPurchasable, own =>
        {
            _skins.SetCurrentSkin(own);
            foreach (var tip in GameplayTips.All)
            {
                var dressed = tip.DemoCharacters.Select(ArenaDemo.AssignSkinOrColour).ToArray();
                Assert.All(dressed, runner =>
                    Assert.Equal(runner.IsPlayer ? own : null, runner.Skin)
                );
                var bots = dressed.Where(runner => !runner.IsPlayer).ToArray();
                Assert.DoesNotContain(bots, bot => own.ColourLooksSimilarTo(bot.Colour));
                Assert.Distinct(bots.Select(bot => bot.Colour));
            }
        });
    }

    /// <summary>Chooses the bots of 50 matches, and checks each new one against the characters that are there already.</summary>
    /// <param name="characterCount">Number of characters in each match, with the player.</param>
    /// <param name="place">Index of each new bot in the list, which begins with the nearest character.</param>
    void CheckNewBots(
        string playerSkinId,
        int characterCount,
        int place,
        Action<SkinModel, IReadOnlyList<SkinModel>> check
    )
    {
        _skins.SetCurrentSkin(_skins.GetSkinById(playerSkinId));
        for (var match = 0; match < 50; match++)
        {
            List<SkinModel> nearestFirst = [_skins.GetCurrentSkin()];
            while (nearestFirst.Count < characterCount)
            {
                var skin = _skins.GetRandomSkin(nearestFirst, Climates.LakeLand.Top)!;
                check(skin, nearestFirst);
                nearestFirst.Insert(place, skin);
            }
        }
    }

    static bool IsPurple(SkinModel skin) => skin.Colour.HueDistanceTo("#A65BFF") < 24;

    /// <summary>
    /// Returns how different the colours of two lands look. Lilac and violet are 0.08 apart, red and orange 0.12. Lightness counts
    /// half, because players call light and dark purple by the same name.
    /// </summary>
    static float GetDistance(Colour colour, Colour other)
    {
        var difference = colour.ToOklab() - other.ToOklab();
        return (difference * new Vector3(0.5f, 1, 1)).Length();
    }
}
