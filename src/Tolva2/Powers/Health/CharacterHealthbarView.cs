using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>The bar above a character that is being hurt.</summary>
public sealed class CharacterHealthbarView : Visual
{
    public const string PoolKey = "HealthBarView";

    /// <summary>In units of the canvas, as all sizes here.</summary>
    const float Length = 92;
    const float Thickness = 14;
    const float Rim = 5;
    const float BelowName = 32;

    /// <summary>With less than this it is in danger.</summary>
    const float LowHealthFraction = 0.35f;

    public static readonly Template Template = new(() =>
    {
        var bar = new SceneObject("Health Bar");
        bar.Add(
            new CharacterHealthbarView { RenderQueue = ArenaRenderQueues.Name, Enabled = false }
        );
        return bar;
    });

    /// <summary>From 0 to 1.</summary>
    public float HealthFraction { get; set; } = 1;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 3);

    public void Activate(bool isShown) => (Enabled, HealthFraction) = (isShown, 1);

    protected override void Draw(DrawList list)
    {
        var unit = Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit;
        var start = Position.XY() - new Vector2(Length / 2, BelowName) * unit;
        AddBar(list, start, Length * unit, (Thickness + 2 * Rim) * unit, Palette.Ink);
        if (HealthFraction > 0)
            AddBar(
                list,
                start,
                Length * HealthFraction * unit,
                Thickness * unit,
                HealthFraction < LowHealthFraction ? Palette.Danger : Palette.Amber
            );
    }

    static void AddBar(DrawList list, Vector2 start, float length, float width, Colour colour) =>
        list.AddLine([start, start + new Vector2(length, 0)], width, colour);
}
