using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>Slot for a key in the chest room. When the key has flown to a chest, its dark silhouette remains.</summary>
public sealed class ChestroomKeyView : Element
{
    public const float FlightSeconds = 0.65f;

    const float KeySize = 130;
    const float FlightBendFraction = 0.3f;
    const float MaxFlightScale = 1.7f;
    const float ScaleInLock = 0.5f;

    /// <summary>Scale at which a new key appears. It shrinks to 1, as if it fell into the slot.</summary>
    const float FallStartScale = 4;
    const float FallSeconds = 0.5f;

    /// <summary>Drawing order of a flying key, so that the key covers all chests.</summary>
    const int FlyingOrder = 50;

    static readonly Colour MissingKeyColour = Palette.Ink.WithAlpha(0.45f);

    readonly Image _key;

    public ChestroomKeyView(UiKit kit)
        : base("Key")
    {
        SetSize(new(KeySize));
        var silhouette = kit.Icon(Icons.Key, KeySize);
        silhouette.Tint = MissingKeyColour;
        Add(silhouette);
        Add(_key = kit.Icon(Icons.Key, KeySize));
    }

    /// <summary>Makes the key fly to the chest, turn once on the way, and disappear in the lock.</summary>
    public async Task FlyToChest(Element chest)
    {
        Tweens.Kill(_key);
        _key.Order = FlyingOrder;
        _ = _key.RotateTo(360, FlightSeconds, Ease.InOutSine).On(TimeSource.Unscaled);
        _ = _key.GrowTo(MaxFlightScale, FlightSeconds / 2)
            .OnComplete(() => _key.GrowTo(ScaleInLock, FlightSeconds / 2, Ease.InQuad));
        // Not after the await, because a new key may have fallen into the slot by then.
        await _key.FlyTo(chest, FlightBendFraction, FlightSeconds)
            .OnComplete(() => _key.Object.IsActive = false);
    }

    /// <summary>Makes a new key fall into the slot after the delay, in seconds.</summary>
    public void DropNewKey(float delay)
    {
        Tweens.Kill(_key);
        _key.Order = null;
        _key.AnchoredPosition = Vector2.Zero;
        _key.Object.LocalDegreesAboutZ = 0;
        _key.Object.LocalScale = new(FallStartScale);
        _key.Alpha = 0;
        _key.Object.IsActive = true;
        _key.FadeTo(1, FallSeconds).Delay(delay);
        _key.GrowTo(1, FallSeconds, Ease.OutBounce).Delay(delay);
        DelayedCall.After(
            delay,
            () => Feedback.Play("Coin_Counter"),
            TimeSource.Unscaled,
            owner: this
        );
    }
}
