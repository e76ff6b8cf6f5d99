namespace Tolva2.Match;

/// <summary>Camera that sees the whole arena from above.</summary>
public sealed class MinimapCameraController : Component, IService
{
    const float StartSize = 50;
    const float Margin = 1.1f;
    const float Height = -300;

    /// <summary>Draws into a small texture. Disabled until somebody needs that picture.</summary>
    public Camera Camera { get; } =
        new()
        {
            Size = StartSize,
            Target = new RenderTarget(256, 256),
            Enabled = false,
        };

    public void Enable() => Object.IsActive = true;

    public void Disable() => Object.IsActive = false;

    public void AdjustCameraToLevel(float padding)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        if (arena.Points.Length == 0)
            return;
        var size = arena.Bounds.Size;
        var half = size.Y / 2 + padding;
        Camera.Size = Margin * MathF.Max(1, size.X / size.Y) * half;
        Position = arena.Bounds.Centre.WithZ(Height);
    }

    protected override void OnCreated() => Object.Add(Camera);
}
