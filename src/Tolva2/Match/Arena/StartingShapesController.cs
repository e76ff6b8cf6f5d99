using Tolva2.Geometry;
using Tolva2.Sdk;

namespace Tolva2.Match;

/// <summary>
/// Provides the land with which characters start. It is a circle, but new players get a special shape until they have won enough
/// land in one life.
/// </summary>
public sealed class StartingShapesController : IService
{
    const string ActiveKey = "StartingShapesActive";

    float _goalPaint;

    public bool IsActive
    {
        get => Feature.IsEnabled && TolvaStorage.GetInt(ActiveKey) == 1;
        private set => TolvaStorage.SetInt(ActiveKey, value ? 1 : 0);
    }

    static Feature<StartingShapesConfig> Feature => FeatureManager.Configuration.StartingShapes;

    public void OnServiceInitialize()
    {
        if (Feature.IsEnabled && AnalyticsHelper.GetGameCount() == 0)
            IsActive = true;
    }

    public Vector2[] GetStartCircle(Vector2 center, float radius) =>
        Circles.MakeOutline(center, radius);

    public Vector2[] GetPlayerStartingZone(Vector2 center, float radius, float startZoneMultiplier)
    {
        if (!IsActive)
            return GetStartCircle(center, radius);
        var shape = GetStartingShape();
        for (var i = 0; i < shape.Length; i++)
            shape[i] = center + new Vector2(shape[i].X, -shape[i].Y) * startZoneMultiplier;
        return shape;
    }

    /// <summary>
    /// Adds an area that a new player has won, in square units. If the sum is large enough, later matches start with a circle.
    /// </summary>
    public void RegisterPaint(float deltaPaint)
    {
        if (!IsActive)
            return;
        _goalPaint += Math.Max(0, deltaPaint);
        if (_goalPaint < Feature.Config.Goal)
            return;
        IsActive = false;
        ResetPaint();
    }

    /// <summary>Called when the player dies, because only land won in one life counts.</summary>
    public void ResetPaint() => _goalPaint = 0;

    static Vector2[] GetStartingShape()
    {
        var config = Feature.Config;
        var custom = config.UseCustomPath
            ? StartingShapesData.GetPoints(config.CustomPath, config.CustomPathScale)
            : [];
        return custom.Length > 2 ? custom : StartingShapesData.GetPointsById(config.ShapeType);
    }
}
