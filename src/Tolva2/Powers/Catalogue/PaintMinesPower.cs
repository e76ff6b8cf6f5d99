using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>
/// Power that throws mines around its owner. They paint land when the owner steps on them, and kill everybody else.
/// </summary>
public sealed class PaintMinesPower(CharacterController character, PaintPowerSettings settings)
    : PaintPower<PaintPowerSettings>(character, settings)
{
    const int MineCount = 3;
    const float PaintSeconds = 0.5f;
    const float MinThrowDistance = 6;
    const float RingWidth = 8;

    /// <summary>If two mines would fly in directions closer than this, one of them is turned. In degrees.</summary>
    const float MinAngleBetweenMines = 40;

    readonly List<SpawnablePaintMine> _mines = [];

    public override PowerType Type => PowerType.PaintMines;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    /// <summary>Shows no range, because the mines land at random places. Each mine marks its place while it flies.</summary>
    protected internal override void OnChargeComplete() { }

    protected override void OnPowerActivated(bool isActive)
    {
        Clear();
        if (isActive)
            foreach (var angle in PickThrowAngles())
                ThrowMine(angle);
    }

    protected override void OnPowerUpdated(float deltaTime)
    {
        foreach (var mine in _mines)
            if (mine.IsAlive())
                mine.TimeLeft = Character.PowerController.ActiveTimeLeftFraction;
        if (_mines.Count > 0 && _mines.TrueForAll(static mine => !mine.IsIntact))
            Activate(false);
    }

    protected internal override void OnPowerDestroyed() => Clear();

    void Clear()
    {
        foreach (var mine in _mines)
            if (mine.IsAlive())
                mine.OnDespawn();
        _mines.Clear();
    }

    static float[] PickThrowAngles()
    {
        var angles = new float[MineCount];
        for (var i = 0; i < MineCount; i++)
        {
            angles[i] = Dice.Game.Next() * 360;
            for (var j = 0; j < i; j++)
                if (MathF.Abs(angles[i] - angles[j]) <= MinAngleBetweenMines)
                    angles[i] = (angles[j] + 2 * MinAngleBetweenMines) % 360;
        }
        return angles;
    }

    void ThrowMine(float angle)
    {
        var (y, x) = MathF.SinCos(angle / Maths.DegreesPerRadian);
        var place =
            OwnerPosition + new Vector2(x, y) * (MinThrowDistance + Dice.Game.Next() * RingWidth);
        if (!ServiceController.Get<PlaygroundView>().IsPositionInside(place))
            return;
        var icon = ServiceController.Get<PowersConfiguration>().GetIcon(Type)!;
        var mine = SpawnablePaintMine.Throw(Owner, place, icon, GroundEffectsContainer);
        mine.Collected += _ => PaintAroundMine(place);
        _mines.Add(mine);
    }

    void PaintAroundMine(Vector2 centre) =>
        PaintGrowingArea(PaintSeconds, centre, (radius, wave) =>
                Paint(
                    CutShieldedAreasFromShape(
                        VectorExtends.GetCirclePoints(centre, radius),
                        centre,
                        radius
                    ),
                    wave,
                    ignoreTrail: true
                )
            )
            .Forget("Painting land around a mine");
}
