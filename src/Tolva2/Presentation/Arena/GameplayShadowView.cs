using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The shadow of a character. It stays on the ground, and shrinks while the character is in the air.</summary>
public sealed class GameplayShadowView : Visual
{
    /// <summary>Width of the shadow's picture in canvas units.</summary>
    const float Width = 116;
    const float Height = 62;
    const float ShowSeconds = 0.25f;

    /// <summary>Height of the character at which the shadow has half its size, in world units.</summary>
    const float HalfSizeHeight = 3;

    static readonly Vector2 Below = new(5, -34);

    /// <summary>Area of the shadow in canvas units from its centre.</summary>
    static readonly Rect Area = new(-Width / 2, -Height / 2, Width, Height);
    const float Opacity = 0.5f;

    float _presence;
    bool _isVisible;

    public required CharacterView Character { get; init; }

    public override Bounds Bounds => Engine.Bounds.Around(Position.XY(), 4);

    public void Show(bool isVisible, bool animate)
    {
        if (_isVisible == isVisible)
            return;
        _isVisible = isVisible;
        Tweens.Kill(this);
        var presence = isVisible ? 1 : 0;
        if (animate)
            Tweens
                .To(() => _presence, value => _presence = value, presence, ShowSeconds)
                .WithTarget(this);
        else
            _presence = presence;
    }

    protected override void OnStart() =>
        Enabled = FeatureManager.Configuration.GameplayShadows.Config.IsEnabled;

    protected override void Draw(DrawList list)
    {
        if (_presence <= 0)
            return;
        var size = _presence * HalfSizeHeight / (HalfSizeHeight + Character.HeightAboveGround);
        var place =
            Matrix3x2.CreateScale(size)
            * Matrix3x2.CreateTranslation(Below)
            * Matrix3x2.CreateScale(Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit)
            * Matrix3x2.CreateTranslation(Position.XY());
        list.Add([Shadow.MakeQuad(Area, Colour.White.WithAlpha(Opacity))], place, Colour.White);
    }

    static Picture Shadow =>
        Picture.GetOrMake("Character Shadow", Width, Height, drawing =>
            drawing.DrawShadow(
                Shape.Ellipse(Width / 2, Height / 2, Width * 0.3f, Height * 0.24f),
                Palette.Ink,
                blur: 6,
                offsetY: 0
            )
        );
}
