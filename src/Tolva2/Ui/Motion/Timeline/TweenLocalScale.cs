namespace Tolva2.Ui;

/// <summary>Lets something grow and shrink.</summary>
[UnusedInGame(Reason = "screens move by tweens of their own")]
public sealed class TweenLocalScale : Vector3Tween<SceneObject>
{
    public bool SkipX { get; init; }

    public bool SkipY { get; init; }

    public bool SkipZ { get; init; }

    protected override Vector3 Property
    {
        set
        {
            var scale = Target.LocalScale;
            Target.LocalScale = new(
                SkipX ? scale.X : value.X,
                SkipY ? scale.Y : value.Y,
                SkipZ ? scale.Z : value.Z
            );
        }
    }
}
