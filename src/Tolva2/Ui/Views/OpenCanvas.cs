namespace Tolva2.Ui;

/// <summary>As large as the canvas, but light and whatever else sticks out of it goes on beside it.</summary>
public class OpenCanvas : WindowFrame
{
    /// <summary>Of what stands in the middle of a match, where one still wants to see the arena.</summary>
    public const float MostGrowthOverMatch = 1.25f;

    Vector2 _origin;
    float _mostGrowth = 1;

    /// <summary>In a wide window all on it is up to so much larger, and only this point of it stays where it was.</summary>
    public void GrowFrom(Vector2 origin, float most)
    {
        (_origin, _mostGrowth) = (origin, most);
        Grow();
    }

    protected override void Reach(float beyond)
    {
        SetSize(Camera.Canvas);
        if (_mostGrowth > 1)
            Grow();
    }

    void Grow()
    {
        var growth = GrowthUpTo(_mostGrowth);
        Place(growth > 1 ? _origin : Placing.Middle);
        Object.LocalScale = new(growth);
    }
}
