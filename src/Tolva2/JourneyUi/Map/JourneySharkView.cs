using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>A shark in the sea of the globe. It dives when the player clicks it, and gives coins at the third click.</summary>
public sealed class JourneySharkView : MapPin
{
    const int TapsToKill = 3;
    const float DiveDepth = 26;
    const float DiveSeconds = 0.3f;
    const float RiseSeconds = 0.5f;
    const float SmallScale = 0.6f;
    const float CoinDelay = 0.3f;
    const float SwimReach = 10;
    const float SwimSeconds = 3.5f;

    static readonly Vector2 BodySize = new(92, 72);
    static readonly Vector2 TapAreaSize = new(150);
    static readonly CurrencyAmount CoinReward = new(Currency.CO, 2);

    readonly Image _body;
    int _taps;

    /// <param name="sea">Object that marks the shark's place in the sea. The shark follows it.</param>
    internal JourneySharkView(SceneObject sea)
        : base("Shark")
    {
        SetSize(TapAreaSize);
        Target = sea;
        ScaleAtCameraHeight = WorldCameraController.GetIndicatorScale;
        _body = new UiKit().Icon(SharkPicture, BodySize.X);
        _body.SetSize(BodySize * 1.5f);
        Add(_body.On(ElementLayout.Middle));
        Click += OnSelect;
    }

    protected override void OnUpdate()
    {
        var swing = MathF.Sin(Clock.Time * MathF.Tau / SwimSeconds);
        _body.AnchoredPosition = _body.AnchoredPosition with { X = swing * SwimReach };
    }

    void OnSelect()
    {
        Tweens.Kill(_body, complete: true);
        if (++_taps < TapsToKill)
            DiveAndResurface();
        else
            DieAndGiveCoins();
    }

    void DiveAndResurface()
    {
        Feedback.Play(HapticGroups.Impact);
        Feedback.Play("SharkTap");
        _ = Tweens
            .Sequence()
            .Append(Tweens.FromTo(0, 1, DiveSeconds, Sink).Ease(Ease.OutBack))
            .Append(Tweens.FromTo(1, 0, RiseSeconds, Sink).Ease(Ease.OutBack))
            .WithTarget(_body);
    }

    void DieAndGiveCoins()
    {
        IsInteractive = false;
        Feedback.Play(HapticGroups.UiCtaClick);
        Feedback.Play("SharkDie");
        CurrenciesController.AddCurrency(
            CoinReward,
            Placement.shark_attack,
            hudOptions: CurrencyHudOptions.BurstParticles(Object, CoinDelay)
        );
        SetVisible(false);
    }

    void Sink(float depthFraction)
    {
        _body.AnchoredPosition = _body.AnchoredPosition with { Y = -DiveDepth * depthFraction };
        _body.Object.LocalScale = new(Maths.Lerp(1, SmallScale, depthFraction));
    }

    static Picture SharkPicture =>
        Picture.GetOrMake(
            "Shark",
            BodySize.X,
            BodySize.Y,
            drawing =>
            {
                Colour skin = "#4A6FD0";
                drawing.Fill(Shape.Ellipse(46, 60, 42, 10), Colour.White.WithAlpha(0.55f));
                var fin = Shape.Parse("M 46 2 C 64 12 68 30 66 44 H 34 C 44 32 48 18 46 2 Z");
                drawing.Fill(fin, skin.Darker(0.15f));
                var back = Shape.Parse("M 12 60 C 14 34 78 34 80 60 Z");
                drawing.Fill(back, skin.Lighter(0.15f), skin);
                foreach (var x in (ReadOnlySpan<float>)[34, 58])
                {
                    drawing.Fill(Shape.Circle(x, 51, 7), Colour.White);
                    drawing.Fill(Shape.Circle(x + 1, 52, 3.5f), Palette.Ink);
                }
            },
            overhang: 6
        );
}
