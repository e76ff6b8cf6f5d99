namespace Tolva2.Engine;

/// <summary>How the two handles of an anchor depend on each other. Handles are the control points beside an anchor.</summary>
[UnusedInGame(Reason = "no object moves along such a curve")]
public enum BezierControlPointMode
{
    Free = 0,

    /// <summary>The handles point in opposite directions.</summary>
    Aligned = 1,

    /// <summary>The handles point in opposite directions and are equally long.</summary>
    Mirrored = 2,
}

/// <summary>
/// A path of connected Bézier curves, relative to its object. Things can move along it at constant speed. The points are an
/// anchor, two handles, the next anchor, and so on.
/// </summary>
[UnusedInGame(Reason = "no object moves along such a curve")]
public sealed class BezierSpline : Component
{
    const float LengthPrecision = 0.1f;
    const float ArcPrecision = 0.001f;
    const int MaxIterations = 100;

    /// <summary>How far a position may exceed 1 through rounding errors and still mean the end of the path.</summary>
    const float RoundingTolerance = 1e-6f;

    /// <summary>Nodes and weights of Gauss-Legendre quadrature, which computes the length of a curve.</summary>
    static readonly (float Node, float Weight)[] CubicQuadrature =
    [
        (-0.7745966f, 0.5555556f),
        (0, 0.8888889f),
        (0.7745966f, 0.5555556f),
    ];

    readonly List<Vector3> _points = [Vector3.Zero, new(4, 0, 0), new(6, 0, 0), new(10, 0, 0)];
    readonly List<BezierControlPointMode> _modes = [default, default];
    readonly List<float> _lengths = [];
    float _totalLength;
    bool _isLoop;

    public BezierSpline() => RecalculateCurveLengths();

    /// <summary>Creates a path through the given points.</summary>
    /// <param name="points">Anchors and handles in their order along the path: three for each curve, plus one.</param>
    public BezierSpline(params ReadOnlySpan<Vector3> points)
    {
        _points = [.. points];
        _modes = [.. new BezierControlPointMode[CurveCount + 1]];
        RecalculateCurveLengths();
    }

    public IReadOnlyList<Vector3> Points => _points;

    public int ControlPointCount => _points.Count;

    public int CurveCount => (_points.Count - 1) / 3;

    /// <summary>Whether the path is closed by another curve from the last anchor back to the first.</summary>
    public bool Loop
    {
        get => _isLoop;
        set
        {
            if (value == _isLoop)
                return;
            _isLoop = value;
            var (first, last) = (_points[0], _points[^1]);
            if (value)
                AddCurve(Vector3.Lerp(last, first, 0.4f), Vector3.Lerp(last, first, 0.6f), first);
            else
                RemoveCurve(CurveCount - 1);
        }
    }

    public Vector3 GetControlPoint(int index) => _points[index];

    /// <summary>Moves a point. If it is an anchor, its handles move along.</summary>
    public void SetControlPoint(int index, Vector3 point)
    {
        var by = point - _points[index];
        if (index % 3 != 0)
            _points[index] = point;
        else
            MoveAnchor(index, by);
        EnforceMode(index);
        RecalculateCurveLengths();
    }

    public BezierControlPointMode GetControlPointMode(int index) => _modes[GetAnchorIndex(index)];

    public void SetControlPointMode(int index, BezierControlPointMode mode)
    {
        var anchor = GetAnchorIndex(index);
        _modes[anchor] = mode;
        if (_isLoop && (anchor == 0 || anchor == _modes.Count - 1))
            _modes[0] = _modes[^1] = mode;
        EnforceMode(index);
        RecalculateCurveLengths();
    }

    /// <summary>Adds a curve that starts at the last anchor. Its handles are p0 and p1, and its end is p2.</summary>
    public void AddCurve(Vector3 p0, Vector3 p1, Vector3 p2)
    {
        _points.AddRange([p0, p1, p2]);
        _modes.Add(_modes[^1]);
        if (_isLoop)
            _points[0] = p2;
        Close();
    }

    /// <summary>Removes the handles of a curve and the anchor at its end. Keeps the last remaining curve.</summary>
    public void RemoveCurve(int curveIndex)
    {
        if (CurveCount < 2)
            return;
        _points.RemoveRange(curveIndex * 3 + 1, 3);
        _modes.RemoveAt(curveIndex + 1);
        // The curves before and after the removed one now meet at this anchor.
        if (curveIndex < CurveCount)
            EnforceMode(curveIndex * 3);
        Close();
    }

    /// <summary>Removes the anchor to which the point belongs, and its handles. Keeps the last remaining curve.</summary>
    public void RemoveCurvePoint(int pointIndex)
    {
        if (CurveCount < 2)
            return;
        var anchor = GetAnchorIndex(pointIndex);
        _points.RemoveRange(Math.Clamp(anchor * 3 - 1, 0, _points.Count - 3), 3);
        _modes.RemoveAt(anchor);
        Close();
    }

    /// <summary>Returns the position in the world at a fraction of the path's length. Above 1, the path starts again.</summary>
    public Vector3 GetWorldPoint(float t)
    {
        var (curve, fraction) = FindCurve(t);
        var (p0, p1, p2, p3) = GetCurvePoints(curve);
        return Vector3.Transform(Bezier.GetPoint(p0, p1, p2, p3, fraction), Object.ToWorldMatrix);
    }

    /// <summary>Returns the direction of the path in the world, with length 1, at a fraction of the path's length.</summary>
    public Vector3 GetWorldDirection(float t)
    {
        var (curve, fraction) = FindCurve(t);
        var direction = Vector3.Transform(GetTangent(curve, fraction), Object.Rotation);
        return direction.Length() > 1e-5f ? Vector3.Normalize(direction) : Vector3.Zero;
    }

    static int GetAnchorIndex(int pointIndex) => (pointIndex + 1) / 3;

    (Vector3, Vector3, Vector3, Vector3) GetCurvePoints(int curveIndex) =>
        (
            _points[curveIndex * 3],
            _points[curveIndex * 3 + 1],
            _points[curveIndex * 3 + 2],
            _points[curveIndex * 3 + 3]
        );

    Vector3 GetTangent(int curve, float t)
    {
        var (p0, p1, p2, p3) = GetCurvePoints(curve);
        return Bezier.GetFirstDerivative(p0, p1, p2, p3, t);
    }

    void MoveAnchor(int pointIndex, Vector3 offset)
    {
        var isEnd = pointIndex == 0 || pointIndex == _points.Count - 1;
        if (_isLoop && isEnd)
        {
            Move(0);
            Move(1);
            Move(_points.Count - 2);
            Move(_points.Count - 1);
            return;
        }
        for (
            var i = Math.Max(0, pointIndex - 1);
            i <= Math.Min(_points.Count - 1, pointIndex + 1);
            i++
        )
            Move(i);

        void Move(int i) => _points[i] += offset;
    }

    /// <summary>Adjusts the opposite handle of the same anchor after a point was changed.</summary>
    void EnforceMode(int index)
    {
        var anchor = GetAnchorIndex(index);
        var mode = _modes[anchor];
        var isEnd = anchor == 0 || anchor == _modes.Count - 1;
        if (mode == BezierControlPointMode.Free || (isEnd && !_isLoop))
            return;
        var middle = anchor * 3;
        var before = middle == 0 ? _points.Count - 2 : middle - 1;
        var after = middle == _points.Count - 1 ? 1 : middle + 1;
        var (still, moved) = index <= middle ? (before, after) : (after, before);
        var direction = _points[middle] - _points[still];
        if (mode == BezierControlPointMode.Aligned)
            direction *=
                direction.Length() > 1e-5f
                    ? Vector3.Distance(_points[middle], _points[moved]) / direction.Length()
                    : 0;
        _points[moved] = _points[middle] + direction;
    }

    /// <summary>Makes the last anchor of a loop equal to the first one, and measures the curves again.</summary>
    void Close()
    {
        if (_isLoop)
        {
            (_points[^1], _modes[^1]) = (_points[0], _modes[0]);
            EnforceMode(0);
        }
        RecalculateCurveLengths();
    }

    void RecalculateCurveLengths()
    {
        _lengths.Clear();
        _totalLength = 0;
        for (var i = 0; i < CurveCount; i++)
        {
            var (p0, p1, p2, p3) = GetCurvePoints(i);
            _lengths.Add(Bezier.GetBezierLength(p0, p1, p2, p3, LengthPrecision));
            _totalLength += _lengths[i];
        }
    }

    (int Curve, float Fraction) FindCurve(float t)
    {
        var length = (t > 1 + RoundingTolerance ? t % 1 : t) * _totalLength;
        var curve = 0;
        while (curve < CurveCount - 1 && length > _lengths[curve])
            length -= _lengths[curve++];
        return (curve, GetFractionAtLength(length, curve));
    }

    /// <summary>
    /// Returns which fraction of a curve has this length. Uses Newton's method, and bisection where that would leave the range.
    /// </summary>
    float GetFractionAtLength(float length, int curve)
    {
        var whole = ArcLength(1, curve);
        if (whole <= 0)
            return 0;
        var (fraction, least, most) = (length / whole, 0f, 1f);
        for (var i = 0; i < MaxIterations; i++)
        {
            var error = ArcLength(fraction, curve) - length;
            if (MathF.Abs(error) < ArcPrecision)
                break;
            var next = fraction - error / GetTangent(curve, fraction).Length();
            if (error > 0)
                most = fraction;
            else
                least = fraction;
            fraction = next > least && next < most ? next : (least + most) / 2;
        }
        return fraction;
    }

    float ArcLength(float t, int curve)
    {
        var sum = 0f;
        foreach (var (node, weight) in CubicQuadrature)
            sum += weight * GetTangent(curve, t * (node + 1) / 2).Length();
        return sum * t / 2;
    }
}
