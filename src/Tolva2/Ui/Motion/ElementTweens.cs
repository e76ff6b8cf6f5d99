namespace Tolva2.Ui;

/// <summary>Animations for elements of the interface. They continue while the game is paused.</summary>
public static class ElementTweens
{
    const float ShineSeconds = 0.7f;
    const float PressableStartScale = 0.5f;
    const int SwingCount = 3;

    /// <summary>Scale at which an element begins to fall onto the screen.</summary>
    const float SlamStartScale = 1.4f;

    public static ValueTween<float> FadeTo(this Element element, float alpha, float seconds) =>
        Tweens
            .To(() => element.Alpha, value => element.Alpha = value, alpha, seconds)
            .WithTarget(element)
            .On(TimeSource.Unscaled);

    public static ValueTween<Vector2> GlideTo(
        this Element element,
        Vector2 anchoredPosition,
        float seconds
    ) =>
        Tweens
            .To(
                () => element.AnchoredPosition,
                value => element.AnchoredPosition = value,
                anchoredPosition,
                seconds
            )
            .WithTarget(element)
            .On(TimeSource.Unscaled);

    public static ValueTween<Vector3> GrowTo(
        this Element element,
        float scale,
        float seconds,
        Ease ease = Ease.OutQuad
    ) => element.ScaleTo(scale, seconds, ease).On(TimeSource.Unscaled);

    /// <summary>Scales the element up from 0, or from half its size if it is clickable, so that clicks hit it at once.</summary>
    public static Tween PopIn(this Element element, float seconds = 0.3f)
    {
        Tweens.Kill(element);
        element.Object.IsActive = true;
        element.Object.LocalScale = Vector3.Zero;
        return Tweens
            .To(
                () => element.IsPointerTarget ? PressableStartScale : 0,
                scale => element.Object.LocalScale = new(scale),
                1,
                seconds
            )
            .Ease(Ease.OutBack)
            .WithTarget(element)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Shows the element, which shrinks to its normal size as if it fell onto the screen.</summary>
    public static Tween SlamIn(this Element element, float seconds = 0.35f)
    {
        Tweens.Kill(element, complete: true);
        element.Object.IsActive = true;
        element.Object.LocalScale = new(SlamStartScale);
        element.Alpha = 1;
        return element.GrowTo(1, seconds, Ease.OutBack);
    }

    public static Tween ShrinkAndHide(this Element element, float seconds = 0.18f)
    {
        Tweens.Kill(element);
        return element
            .GrowTo(0, seconds, Ease.InBack)
            .OnComplete(() => element.Object.IsActive = false);
    }

    /// <summary>Moves the element by the offset while it fades out, for example a number that was just gained.</summary>
    public static void FloatAwayAndDestroy(this Element element, Vector2 offset, float seconds)
    {
        element.GlideTo(element.AnchoredPosition + offset, seconds).Ease(Ease.OutQuad);
        element.FadeTo(0, seconds / 3).Delay(seconds * 2 / 3).OnComplete(element.Object.Destroy);
    }

    /// <summary>Rotates the object to and fro around its current angle, less and less until it rests.</summary>
    public static Tween Swing(this Component component, float degrees, float seconds)
    {
        var (target, restingDegrees) = (component.Object, component.Object.LocalDegreesAboutZ);
        return Tweens
            .FromTo(0, 1, seconds, share =>
                target.LocalDegreesAboutZ =
                    restingDegrees
                    + MathF.Sin(share * SwingCount * MathF.Tau) * (1 - share) * degrees
            )
            .Ease(Ease.Linear)
            .WithTarget(component)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Moves the element in an arc to the centre of the target, even if the target moves meanwhile.</summary>
    /// <param name="bendFraction">
    /// How far the arc bends to the left. Negative values bend it to the right; 0 is a straight line.
    /// </param>
    public static ValueTween<float> FlyTo(
        this Element element,
        Element target,
        float bendFraction,
        float seconds
    )
    {
        var (from, to) = (element.CanvasCentre, target.CanvasCentre);
        return Tweens
            .FromTo(0, 1, seconds, Follow)
            .Ease(Ease.InOutSine)
            .WithTarget(element)
            .On(TimeSource.Unscaled);

        void Follow(float share)
        {
            if (target.IsAlive())
                to = target.CanvasCentre;
            var path = to - from;
            var controlPoint = from + path / 2 + new Vector2(-path.Y, path.X) * bendFraction;
            var position = Vector2.Lerp(
                Vector2.Lerp(from, controlPoint, share),
                Vector2.Lerp(controlPoint, to, share),
                share
            );
            element.Position +=
                UserInterface.CanvasToWorld(position)
                - UserInterface.CanvasToWorld(element.CanvasCentre);
        }
    }

    /// <summary>Sweeps a light across the element once. The mask picture keeps the light within the element's shape.</summary>
    public static void Shine(this Element element, Picture maskPicture)
    {
        var mask = new Image("Shine");
        mask.Picture = maskPicture;
        mask.MasksChildren = true;
        element.Add(mask);
        mask.FillParent();
        var light = new Image("Light");
        light.Picture = ControlPictures.Light;
        light.SetSize(new(element.Height, element.Height * 1.2f));
        mask.Add(light);
        var distance = element.Width / 2 + element.Height;
        Tweens
            .FromTo(-distance, distance, ShineSeconds, x => light.AnchoredPosition = new(x, 0))
            .Ease(Ease.InOutSine)
            .WithTarget(light)
            .On(TimeSource.Unscaled)
            .OnComplete(mask.Object.Destroy);
    }
}
