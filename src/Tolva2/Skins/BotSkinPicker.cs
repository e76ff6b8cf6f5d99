using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>Picks skins for bots, so that the land of each is easy to tell from the ground and from all land near it.</summary>
static class BotSkinPicker
{
    /// <summary>How much lightness counts when the colours of two lands are compared, from 0 to 1. Hue counts fully.</summary>
    const float LightnessWeight = 0.5f;

    /// <summary>Lands whose colours differ by less than this are easy to confuse, like pink and peach.</summary>
    const float ConfusingDistance = 0.108f;

    /// <summary>Lands with the same pattern are easy to confuse if their colours differ by less than this, like red and orange.</summary>
    const float ConfusingDistanceWithSamePattern = 0.16f;

    /// <summary>Lands whose colours differ by less than this look alike, even far apart on the minimap.</summary>
    const float LookalikeDistance = 0.09f;

    /// <summary>
    /// Lands whose colours differ by less than this are shades of one family, like red and salmon. The nearer their colours are, the
    /// worse it is, so that bots take a second shade only if every family is in the match.
    /// </summary>
    const float SameFamilyDistance = 0.15f;

    /// <summary>How bad it would be if two lands had exactly the same colour, even far apart on the minimap.</summary>
    const float SameFamilyPenalty = 6;

    /// <summary>How much worse a lookalike is if it belongs to the nearest character and not to one far away.</summary>
    const float NearLookalikePenalty = 1.5f;

    /// <summary>Lands whose colours differ by less than this look the same.</summary>
    const float SameColourDistance = 0.045f;

    /// <summary>How much a confusing colour counts, compared with the same colour on the land of the next nearer character.</summary>
    const float FartherLandWeight = 0.9f;

    /// <summary>How bad the same pattern as on a neighbour's land is. 1 is as bad as a confusing colour.</summary>
    const float SamePatternPenalty = 0.01f;

    /// <summary>How bad land with the colour of the ground is. The more the colours differ, the less it matters.</summary>
    const float GroundPenalty = 0.25f;

    /// <summary>Land whose colour differs from the ground by this much in OKLab stands out clearly.</summary>
    const float ClearOnGroundDistance = 0.25f;

    /// <summary>How bad land is whose colour has the same name as that of the water.</summary>
    const float WaterPenalty = 0.5f;

    /// <summary>Land whose colour differs by this much in OKLab does not look like water.</summary>
    const float VisibleInWaterDistance = 0.12f;

    /// <summary>How bad brown or olive land is, so that bots get it only if all clear colours are taken.</summary>
    const float EarthyPenalty = 0.295f;

    /// <summary>How bad a second land in brown or olive is.</summary>
    const float SecondEarthyPenalty = 5;

    /// <summary>
    /// How many characters in a match can have violet or pink land, and how many green land. There are more only if all other colours
    /// are taken.
    /// </summary>
    const int MaxLandsOfOneKind = 2;

    /// <summary>How bad violet or pink land is for each such land above <see cref="MaxLandsOfOneKind"/>.</summary>
    const float ExtraVioletOrPinkPenalty = 2.5f;

    /// <summary>How bad green land is for each such land above <see cref="MaxLandsOfOneKind"/>.</summary>
    const float ExtraGreenPenalty = 0.7f;

    /// <summary>How bad violet or pink land is if another such land is about as light.</summary>
    const float EquallyLightPenalty = 0.25f;

    /// <summary>Violet and pink lands are easy to tell apart if their lightness in OKLab differs by this much.</summary>
    const float ClearLightnessDifference = 0.12f;

    /// <summary>How bad very dark land is. Dark green and dark purple look muddy beside clear colours.</summary>
    const float DarkPenalty = 0.15f;

    /// <summary>Land with less lightness than this in OKLab looks muddy.</summary>
    const float DarkLightness = 0.46f;

    /// <summary>
    /// How bad amber, coral and other warm colours between those of plain cubes are. A bot with amber land would leave no room for the
    /// yellow and the orange land of later bots.
    /// </summary>
    const float BetweenColoursPenalty = 0.1f;

    /// <summary>Land whose colour differs by less than this from that of a plain cube leaves room for all other cubes.</summary>
    const float SameAsCubeDistance = 0.032f;

    /// <summary>How bad it is if the bot is not of the preferred kind, such as a plain cube.</summary>
    const float OtherKindPenalty = 0.08f;

    /// <summary>Bots get a random skin among those whose penalty is at most this much above the smallest one.</summary>
    const float GoodEnoughMargin = 0.03f;

    /// <summary>
    /// Returns a random skin among those that fit best, or null if none can be used. If heroes are enabled, bots prefer plain cubes and
    /// rare skins. Otherwise, most bots are plain cubes.
    /// </summary>
    /// <param name="own">The player's skin. No bot gets it, or another one whose land has a similar colour.</param>
    /// <param name="wornByOthers">Skins of the other characters in the match, the nearest first.</param>
    /// <param name="ground">Colour of the ground, or null if skins do not colour land.</param>
    public static SkinModel? Pick(
        SkinModel[] skins,
        SkinModel own,
        IEnumerable<SkinModel> wornByOthers,
        Colour? ground
    )
    {
        var shop = FeatureManager.Configuration.SkinShop;
        SkinModel[] worn = [own, .. wornByOthers];
        var hasCharacters = FeatureManager.Configuration.CharacterPowers.Config.IsEnabled;
        var wantsCube = Dice.Game.Between(0, 99) > shop.Config.BotCustomSkinChance;
        var available = Array.FindAll(skins, IsAvailableForBot);
        var rated = Array
            .FindAll(available, HasColourOfItsOwn)
            .Select(skin => (Skin: skin, Penalty: GetPenalty(skin)))
            .ToArray();
        // In a crowd, every colour is taken. Bots share colours then, but never that of the player.
        if (rated.Length == 0)
            return available.Length > 0 ? Dice.Game.Pick(available) : null;
        var enough = rated.Min(rating => rating.Penalty) + GoodEnoughMargin;
        return Dice.Game.Pick(Array.FindAll(rated, rating => rating.Penalty <= enough)).Skin;

        bool IsAvailableForBot(SkinModel skin) =>
            skin.IsUsableByOpponents
            && !skin.ColourLooksSimilarTo(own)
            && (ground is null || skin.TrailMatchesLandColour)
            && GetDistance(skin.Colour, Palette.WaterBottom) > VisibleInWaterDistance
            && !skin.IsShadeOfGround(ground ?? Palette.Ground)
            && !(shop.IsEnabled && skin.Category == SkinShopCategories.Epic);

        bool HasColourOfItsOwn(SkinModel skin) =>
            !Array.Exists(worn, other =>
                GetDistance(skin.Colour, other.Colour, LightnessWeight) < SameColourDistance
            );

        float GetPenalty(SkinModel skin) =>
            GetNeighbourPenalty(skin, worn)
            + GetSceneryPenalty(skin.Colour, ground ?? Palette.Ground)
            + GetEarthyPenalty(skin, worn)
            + GetKindPenalty(skin, worn)
            + (skin.Colour.ToOklab().X < DarkLightness ? DarkPenalty : 0)
            + (IsBetweenCubeColours(skin) ? BetweenColoursPenalty : 0)
            + (IsPreferredForBot(skin) ? 0 : OtherKindPenalty);

        bool IsBetweenCubeColours(SkinModel skin) =>
            skin.Colour.IsWarm()
            && !Array.Exists(skins, cube =>
                cube.IsCube
                && GetDistance(skin.Colour, cube.Colour, LightnessWeight) < SameAsCubeDistance
            );

        bool IsPreferredForBot(SkinModel skin) =>
            hasCharacters
                ? skin.IsCube || skin.Category == SkinShopCategories.Rare
                : skin.IsCube == wantsCube;
    }

    /// <summary>Returns whether players could take the land of one skin for that of the other, if both are near each other.</summary>
    public static bool IsEasyToConfuse(SkinModel skin, SkinModel other) =>
        skin.Colour.HasSameNameAs(other.Colour)
        || GetDistance(skin.Colour, other.Colour, LightnessWeight)
            < (
                skin.Pattern == other.Pattern ? ConfusingDistanceWithSamePattern : ConfusingDistance
            );

    /// <summary>Returns whether the skin's land is violet or pink, although enough of the others have such land already.</summary>
    public static bool IsExtraVioletOrPink(SkinModel skin, IEnumerable<SkinModel> others) =>
        CountExtraLands(skin, others, Palette.IsVioletOrPink) > 0;

    /// <summary>Returns how many lands of one kind there would be above the limit, or 0 if the skin's land is of another kind.</summary>
    static int CountExtraLands(
        SkinModel skin,
        IEnumerable<SkinModel> others,
        Func<Colour, bool> isOfKind
    ) =>
        isOfKind(skin.Colour)
            ? Math.Max(
                0,
                others.Distinct().Count(other => isOfKind(other.Colour)) + 1 - MaxLandsOfOneKind
            )
            : 0;

    /// <summary>Returns how much the skin's land looks like that of others, of whom the first count most. 0 is best.</summary>
    static float GetNeighbourPenalty(SkinModel skin, SkinModel[] others)
    {
        var (penalty, weight) = (0f, 1f);
        foreach (var other in others)
        {
            var distance = GetDistance(skin.Colour, other.Colour, LightnessWeight);
            var likeness = MathF.Max(0, 1 - distance / SameFamilyDistance);
            penalty += SameFamilyPenalty * likeness * likeness;
            if (distance < LookalikeDistance)
                penalty += 1 + weight * NearLookalikePenalty;
            if (IsEasyToConfuse(skin, other))
                penalty += weight;
            if (skin.Pattern == other.Pattern)
                penalty += weight * SamePatternPenalty;
            weight *= FartherLandWeight;
        }
        return penalty;
    }

    static float GetEarthyPenalty(SkinModel skin, SkinModel[] others) =>
        !skin.Colour.IsEarthy() ? 0
        : Array.Exists(others, other => other.Colour.IsEarthy()) ? SecondEarthyPenalty
        : EarthyPenalty;

    /// <summary>Returns how bad it is that others have violet, pink or green land too.</summary>
    static float GetKindPenalty(SkinModel skin, SkinModel[] others)
    {
        var penalty =
            CountExtraLands(skin, others, Palette.IsVioletOrPink) * ExtraVioletOrPinkPenalty
            + CountExtraLands(skin, others, Palette.IsGreen) * ExtraGreenPenalty;
        var lightness = skin.Colour.ToOklab().X;
        var isEquallyLight =
            skin.Colour.IsVioletOrPink()
            && Array.Exists(others, other =>
                other.Colour.IsVioletOrPink()
                && MathF.Abs(other.Colour.ToOklab().X - lightness) < ClearLightnessDifference
            );
        return penalty + (isEquallyLight ? EquallyLightPenalty : 0);
    }

    /// <summary>Returns how hard it is to see land of this colour on the ground, and to tell it from water. 0 is best.</summary>
    static float GetSceneryPenalty(Colour land, Colour ground) =>
        GroundPenalty * MathF.Max(0, 1 - GetDistance(land, ground) / ClearOnGroundDistance)
        + (land.HasSameNameAs(Palette.WaterBottom) ? WaterPenalty : 0);

    static float GetDistance(Colour colour, Colour other, float lightnessWeight = 1) =>
        ((colour.ToOklab() - other.ToOklab()) * new Vector3(lightnessWeight, 1, 1)).Length();
}
