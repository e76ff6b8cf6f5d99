using System.Runtime.CompilerServices;

namespace Tolva2.ArenaItems;

public static class VFXUtilities
{
    static readonly ConditionalWeakTable<SceneObject, object> BackupScales = [];

    static Tween? _overlay;

    /// <summary>Makes an object larger for a moment, and then restores its original size, even if calls overlap.</summary>
    public static void PlayPunchScale(
        SceneObject? thing,
        float duration,
        float force,
        Action? completed = null
    )
    {
        if (!thing.IsAlive())
            return;
        AddBackupScale(thing);
        thing
            .PunchScale(force, duration)
            .OnComplete(() =>
            {
                thing.LocalScale = GetBackupScale(thing);
                completed?.Invoke();
            });
    }

    /// <summary>
    /// Stores an object's normal scale, which <see cref="PlayPunchScale"/> restores. Only the first call counts. If the object is
    /// still growing, 1 is stored.
    /// </summary>
    public static void AddBackupScale(SceneObject thing) =>
        BackupScales.TryAdd(thing, thing.LocalScale.X < 1 ? Vector3.One : thing.LocalScale);

    public static Vector3 GetBackupScale(SceneObject thing) =>
        BackupScales.TryGetValue(thing, out var scale) ? (Vector3)scale : Vector3.One;

    /// <summary>Fades a full-screen image in and out repeatedly. duration is one cycle in seconds; 0 hides the image.</summary>
    public static void FadeScreenOverlay(
        Image? image,
        float duration,
        float targetOpacity,
        Colour? colour = null
    )
    {
        if (!image.IsAlive())
            return;
        _overlay?.Kill();
        image.Tint = colour ?? image.Tint;
        image.Alpha = 0;
        image.Object.IsActive = duration > 0;
        if (duration > 0)
            _overlay = Tweens
                .FromTo(0, targetOpacity, duration / 2, alpha => image.Alpha = alpha)
                .Loops(Tween.Endless, LoopKind.BackAndForth)
                .WithTarget(image);
    }

    public static bool IsCloseToMainPlayer(Vector3 position, float distance) =>
        IGameModeController.Current?.MainPlayer is { } player
        && Vector3.Distance(position, player.Position) < distance;
}
