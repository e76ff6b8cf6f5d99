namespace Tolva2.LevelEnd;

/// <summary>Finds where a flag stands on a country, so that its cloth waves over the sea and hides as little land as possible.</summary>
static class FlagPlace
{
    /// <summary>How many places are compared along the width and along the height of the country.</summary>
    const int GridSteps = 30;

    /// <summary>How many points of the cloth are checked for land below them.</summary>
    const int ClothColumns = 5;
    const int ClothRows = 3;

    /// <summary>Space between the pole and the coast, in canvas units. Only narrow land has less.</summary>
    const float RoomForPole = 16;

    /// <summary>Costs of a place. A cloth that hides nothing but land costs 1.</summary>
    const float CostOfMissingRoom = 0.25f;
    const float CostOfHiddenSight = 2;
    const float CostOfBlockedPlace = 4;

    /// <summary>Cost of a pole that stands among houses or trees.</summary>
    const float CostOfPoleInPlace = 0.5f;

    /// <summary>Highest cost at which a flag fits. Its cloth hides about half its size of land then.</summary>
    const float MaxCostIfFree = 0.7f;
    const float CostOfLeftEnd = 0.15f;
    const float CostOfLowerEnd = 0.1f;

    /// <summary>Returns the best place for the foot of the pole, and whether the flag fits there.</summary>
    /// <remarks>All positions are measured from the country's lower left corner.</remarks>
    /// <param name="cloth">Area of the cloth, measured from the foot of the pole.</param>
    /// <param name="character">Area of the character, which the flag must not cover.</param>
    /// <param name="sights">Areas of houses and monuments, which the flag must not cover.</param>
    /// <param name="places">Areas of all houses and woods, in which the pole should not stand.</param>
    /// <param name="freeArea">Area that the cloth must not leave.</param>
    public static (Vector2 Foot, bool IsFree) Find(
        CountryOutline country,
        Rect cloth,
        Rect character,
        Rect[] sights,
        Rect[] places,
        Rect freeArea
    )
    {
        var (best, lowestCost) = (country.PointFarthestFromCoast, float.PositiveInfinity);
        // The cheapest places are at the upper right. They come first, so that most others need no look at the coast.
        for (var column = GridSteps - 1; column > 0; column--)
        for (var row = GridSteps - 1; row > 0; row--)
        {
            var foot = new Vector2(column, row) / GridSteps * country.Size;
            var flying = cloth with { X = foot.X + cloth.X, Y = foot.Y + cloth.Y };
            var cost = GetCostWithoutCoast(foot, flying);
            if (cost >= lowestCost || !country.Contains(foot))
                continue;
            cost += GetHiddenShare(country, flying);
            if (!country.HasLandAround(foot, RoomForPole))
                cost += CostOfMissingRoom;
            if (cost < lowestCost)
                (best, lowestCost) = (foot, cost);
        }
        return (best, lowestCost < MaxCostIfFree);

        float GetCostWithoutCoast(Vector2 foot, Rect flying)
        {
            var isBlocked =
                !freeArea.Contains(flying)
                || character.Contains(foot)
                || character.Overlaps(flying);
            var hidesSight = Array.Exists(sights, sight =>
                sight.Contains(foot) || sight.Overlaps(flying)
            );
            var share = foot / country.Size;
            return (isBlocked ? CostOfBlockedPlace : 0)
                + (hidesSight ? CostOfHiddenSight : 0)
                + (Array.Exists(places, place => place.Contains(foot)) ? CostOfPoleInPlace : 0)
                + CostOfLeftEnd * (1 - share.X)
                + CostOfLowerEnd * (1 - share.Y);
        }
    }

    /// <summary>Returns which part of the cloth has land below it, from 0 to 1.</summary>
    static float GetHiddenShare(CountryOutline country, Rect cloth)
    {
        var count = 0;
        for (var column = 0; column < ClothColumns; column++)
        for (var row = 0; row < ClothRows; row++)
        {
            var fraction = new Vector2(column, row) / new Vector2(ClothColumns - 1, ClothRows - 1);
            if (country.Contains(new Vector2(cloth.X, cloth.Y) + fraction * cloth.Size))
                count++;
        }
        return count / (float)(ClothColumns * ClothRows);
    }
}
