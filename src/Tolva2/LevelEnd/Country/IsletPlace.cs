namespace Tolva2.LevelEnd;

/// <summary>Finds where an islet for the character lies beside a narrow country, so that the character hides no land.</summary>
static class IsletPlace
{
    /// <summary>How many places are compared along the width and along the height of the box around the country.</summary>
    const int GridSteps = 30;

    /// <summary>Returns the free place nearest to the middle of the country, or null if there is none.</summary>
    /// <remarks>
    /// The islet is beside the land or above it, because the percentage and the name of the country are below. All positions are
    /// measured from the country's lower left corner.
    /// </remarks>
    /// <param name="islet">Area of the islet and the character, measured from the middle of the character.</param>
    public static Vector2? Find(CountryOutline country, Rect islet)
    {
        var (best, shortestDistance) = ((Vector2?)null, float.PositiveInfinity);
        var corner = (country.Size - country.BoxSize) / 2 - new Vector2(islet.X, islet.Y);
        for (var column = GridSteps; column >= 0; column--)
        for (var row = 0; row <= GridSteps; row++)
        {
            var fraction = new Vector2(column, row) / GridSteps;
            var place = corner + fraction * (country.BoxSize - islet.Size);
            var distance = Vector2.Distance(place + islet.Centre, country.Size / 2);
            if (distance < shortestDistance && IsFree(place))
                (best, shortestDistance) = (place, distance);
        }
        return best;

        bool IsFree(Vector2 place) =>
            !Array.Exists(country.Points, point =>
                point.X > place.X + islet.X
                && point.X < place.X + islet.Right
                && point.Y > place.Y + islet.Y
            );
    }
}
