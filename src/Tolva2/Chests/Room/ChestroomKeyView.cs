using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>The place of a key, and the key in it until it flies to a chest.</summary>
public sealed class ChestroomKeyView : Element
{
    public const float FlightSeconds = 0.65f;

    const float KeySize = 130;
    const float FlightBendFraction = 0.3f;
    const float MaxFlightScale = 1.7f;
    const float ScaleInLock = 0.5f;

    /// <summary>A new key falls into its place from here.</summary>
    const float FallStartScale = 4;
    const float FallSeconds = 0.5f;

    /// <summary>Over all chests.</summary>
    const int FlyingOrder = 50;

    static readonly Colour MissingKeyColour = Palette.Ink.WithAlpha(0.45f);

    Image _key = null!;

    public static ChestroomKeyView Make(UiKit kit)
    {
        var view = New<ChestroomKeyView>("Key");
        view.SetSize(new(KeySize));
        var place = kit.Icon(Icons.Key, KeySize);
        place.Tint = MissingKeyColour;
        view.Add(place);
        view.Add(view._key = kit.Icon(Icons.Key, KeySize));
        return view;
    }

    /// <summary>Turns over on its way, and goes into the lock.</summary>
    public async Task FlyToChest(Element chest)
    {
        Tweens.Kill(_key);
        _key.Order = FlyingOrder;
        _ = _key.RotateTo(360, FlightSeconds, Ease.InOutSine).On(TimeSource.Unscaled);
        _ = _key.GrowTo(MaxFlightScale, FlightSeconds / 2)
            .OnComplete(() => _key.GrowTo(ScaleInLock, FlightSeconds / 2, Ease.InQuad));
        await _key.FlyTo(chest, FlightBendFraction, FlightSeconds);
        _key.Object.IsActive = false;
    }

    /// <summary>A new key falls into the place.</summary>
    public void DropNewKey(float delay)
    {
        Tweens.Kill(_key);
        (_key.Order, _key.AnchoredPosition) = (null, Vector2.Zero);
        (_key.Object.LocalDegreesAboutZ, _key.Object.LocalScale) = (0, new(FallStartScale));
        (_key.Alpha, _key.Object.IsActive) = (0, true);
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
