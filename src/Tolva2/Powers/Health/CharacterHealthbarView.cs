using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Health bar above a character that is losing health.</summary>
public sealed class CharacterHealthbarView : Visual
{
    public const string PoolKey = "HealthBarView";

    /// <summary>Length of the bar in canvas units (UI pixels), like all sizes here.</summary>
    const float Length = 92;
    const float Thickness = 14;
    const float RimWidth = 5;
    const float BelowName = 32;

    /// <summary>Below this fraction of full health, the bar is red.</summary>
    const float LowHealthFraction = 0.35f;

    public static readonly Template Template = new(() =>
    {
        var bar = new SceneObject("Health Bar");
        bar.Add(new CharacterHealthbarView { Enabled = false });
        return bar;
    });

    public float HealthFraction { get; set; } = 1;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 3);

    /// <summary>Shows full health, in front of the character that loses it.</summary>
    public void Show(PlayerBase owner)
    {
        (Enabled, HealthFraction) = (true, 1);
        RenderQueue = ArenaRenderQueues.ForCharacter(ArenaRenderQueues.Name, owner.IsLocalPlayer);
    }

    protected override void Draw(DrawList list)
    {
        var unit = Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit;
        var start = Position.XY() - new Vector2(Length / 2, BelowName) * unit;
        AddBar(list, start, Length * unit, (Thickness + 2 * RimWidth) * unit, Palette.Ink);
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
