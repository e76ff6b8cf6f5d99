namespace Tolva2.Ui;

[UnusedInGame(Reason = "animations are made with Tweens instead")]
public sealed class TweenLocalScale : Vector3Tween<SceneObject>
{
    public bool KeepsScaleX { get; init; }

    public bool KeepsScaleY { get; init; }

    public bool KeepsScaleZ { get; init; }

    protected override Vector3 Property
    {
        set
        {
            var scale = Target.LocalScale;
            Target.LocalScale = new(
                KeepsScaleX ? scale.X : value.X,
                KeepsScaleY ? scale.Y : value.Y,
                KeepsScaleZ ? scale.Z : value.Z
            );
        }
    }
}
