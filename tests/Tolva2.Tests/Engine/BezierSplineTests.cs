namespace Tolva2.Tests.Engine;

public sealed class BezierSplineTests : EngineTest
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 5)]
    [InlineData(1, 10)]
    [InlineData(1.25f, 2.5f)]
    public void Equal_steps_along_a_spline_cover_equal_distances_wherever_its_handles_are(
        float fraction,
        float expectedX
    )
    {
        var spline = Add(
            new(),
            new(0.5f, 0, 0),
            new(1, 0, 0),
            new(4, 0, 0),
            new(5, 0, 0),
            new(9, 0, 0),
            new(10, 0, 0)
        );

        Assert.Equal(expectedX, spline.GetWorldPoint(fraction).X, tolerance: 0.15f);
        Assert.Equal(Vector3.UnitX, spline.GetWorldDirection(fraction), new ToleranceComparer());
    }

    [Fact]
    public void A_looped_spline_is_closed_by_an_extra_curve_that_disappears_when_looping_ends()
    {
        var spline = Add(new(), new(0, 1, 0), new(10, 1, 0), new(10, 0, 0));

        spline.Loop = true;
        Assert.Equal(
            [new(10, 0, 0), new(6, 0, 0), new(4, 0, 0), new(0, 0, 0)],
            spline.Points.Skip(3),
            new ToleranceComparer()
        );
        spline.SetControlPoint(0, new(0, -2, 0));
        Assert.Equal(new(0, -2, 0), spline.GetControlPoint(6));

        spline.Loop = false;
        Assert.Equal(1, spline.CurveCount);
        spline.RemoveCurve(0);
        spline.RemoveCurvePoint(0);
        Assert.Equal(1, spline.CurveCount);
    }

    [Theory]
    [InlineData(BezierControlPointMode.Free, 5, 0)]
    [InlineData(BezierControlPointMode.Mirrored, 3, -4)]
    [InlineData(BezierControlPointMode.Aligned, 3, -2)]
    public void Moving_a_spline_handle_moves_the_opposite_handle_unless_the_mode_is_Free(
        BezierControlPointMode mode,
        float expectedX,
        float expectedY
    )
    {
        var spline = Add(
            new(),
            new(1, 0, 0),
            new(2, 0, 0),
            new(3, 0, 0),
            new(5, 0, 0),
            new(6, 0, 0),
            new(7, 0, 0)
        );
        spline.SetControlPointMode(3, mode);
        spline.SetControlPoint(4, new(5, 0, 0));

        spline.SetControlPoint(2, new(3, 4, 0));

        Assert.Equal(
            new(expectedX, expectedY, 0),
            spline.GetControlPoint(4),
            new ToleranceComparer()
        );
    }

    static BezierSpline Add(params ReadOnlySpan<Vector3> points) =>
        new SceneObject("Way").Add(new BezierSpline(points));
}
