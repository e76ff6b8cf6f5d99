namespace Tolva2.Ui;

/// <summary>Leads back from a screen: in the upper right corner of a wide window, and at the foot of most tall ones.</summary>
public sealed class WayOut : FullWidthElement
{
    const float ButtonSize = 120;

    static readonly Vector2 Corner = new(-40, -50);

    Vector2? _atFoot;

    /// <summary>What the player presses.</summary>
    public PressButton Button { get; private set; } = null!;

    internal static WayOut Make(Kit kit, Action leave, Vector2? atFoot)
    {
        var way = New<WayOut>("Way out");
        way._atFoot = atFoot;
        way.Add(way.Button = kit.IconButton("Home", Icons.Back, Palette.You, leave, ButtonSize));
        way.OnResized();
        return way;
    }

    protected override void OnResized()
    {
        if (Button is null)
            return;
        if (_atFoot is { } place && !Sides.FitInto(Width))
            Button.At(Placing.Bottom, place.X, place.Y);
        else
            Button.At(Placing.TopRight, Corner.X, Corner.Y);
    }
}
