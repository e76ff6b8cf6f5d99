namespace Tolva2.Ui;

/// <summary>Dark panel on which light rays turn slowly, behind something precious such as a prize.</summary>
public sealed class LightRaysPanel : Element
{
    /// <summary>Gold and all colours of chests are easy to see on this colour.</summary>
    public static readonly Colour GroundColour = "#5A2DB5";

    static readonly Colour RayColour = "#D79BFF";

    const float SecondsPerTurn = 30;

    /// <summary>Size of the rays as a fraction of the panel's longer side, so that they reach its corners.</summary>
    const float RaysScale = 1.4f;

    readonly Image _rays;

    /// <param name="colours">Colours of the panel and its rays, or null for purple.</param>
    public LightRaysPanel(float cornerRadius, (Colour Ground, Colour Rays)? colours = null)
        : base("Rays")
    {
        var (groundColour, rayColour) = colours ?? (GroundColour, RayColour);
        var ground = ControlPictures.RoundedBox(groundColour, cornerRadius);
        this.AddBackground(ground);
        Add(Ground = new Image("Mask") { Picture = ground, MasksChildren = true });
        Ground.FillParent();
        Ground.Add(_rays = new Image("Light"));
        (_rays.Picture, _rays.Tint) = (ControlPictures.LightRays, rayColour);
        _rays.Object.Add(new RotateView { FullRotationTime = SecondsPerTurn });
        OnResized();
    }

    /// <summary>Parent of the rays, which cuts off what is outside the panel.</summary>
    public Element Ground { get; }

    protected override void OnResized() => _rays?.SetSize(new(Math.Max(Width, Height) * RaysScale));
}
