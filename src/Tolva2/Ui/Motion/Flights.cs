namespace Tolva2.Ui;

/// <summary>What is earned flies to the counter that it raises.</summary>
public static class Flights
{
    const float Seconds = 0.55f;
    const float Interval = 0.05f;

    /// <summary>How far the ways bend to the sides, in the units of the world.</summary>
    const float Bend = 1.6f;

    /// <summary>Sends so many copies of a picture from one element to another, over everything on the layer.</summary>
    /// <param name="arrived">Called for each of them.</param>
    public static async Task Fly(
        this Element layer,
        Picture picture,
        float size,
        Element from,
        Element to,
        int count,
        Action? arrived = null
    )
    {
        List<Tween> flights = [];
        for (var i = 0; i < count; i++)
            flights.Add(Start(layer, picture, size, from, to, i * Interval, arrived));
        foreach (var flight in flights)
            await flight;
    }

    static Tween Start(
        Element layer,
        Picture picture,
        float size,
        Element from,
        Element to,
        float delay,
        Action? arrived
    )
    {
        var flyer = Element.New<Image>("Flying");
        layer.Add(flyer);
        flyer.Picture = picture;
        flyer.SetSize(new(size));
        var start = from.Object.Position;
        flyer.Object.Position = start;
        var side = new Vector3(
            Dice.Effects.Between(-Bend, Bend),
            Dice.Effects.Between(-Bend, Bend / 2),
            0
        );
        return Tweens
            .Number(0, 1, Seconds, way =>
            {
                var end = to.Object.Position;
                var bend = (start + end) / 2 + side;
                flyer.Object.Position = Vector3.Lerp(
                    Vector3.Lerp(start, bend, way),
                    Vector3.Lerp(bend, end, way),
                    way
                );
            })
            .Ease(Ease.InQuad)
            .Delay(delay)
            .On(Pace.Unscaled)
            .WithTarget(flyer)
            .OnComplete(() =>
            {
                flyer.Object.Destroy();
                arrived?.Invoke();
            });
    }
}
