using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>The player's character cheers, below what it has won and above the words for it.</summary>
public abstract class CelebrationView : UIPopupView
{
    /// <summary>It stands below what was won; of high land it hides only the foot.</summary>
    const float MascotSize = 210;
    const float MascotY = -85;

    /// <summary>Alone, it stands in the light, and the words are nearer.</summary>
    const float MascotSizeAlone = 420;
    const float MessageYAlone = -170;

    const float RimLightness = 0.7f;

    const float SecondsToConfetti = 0.3f;

    /// <summary>Where the rays come from.</summary>
    const float LightY = 192;

    static readonly TextStyle MessageStyle = TextStyles.Headline with
    {
        Size = 88,
        Colour = Palette.Gold,
        Wraps = true,
    };

    readonly Show _show;

    Element _mascot = null!;
    CharacterFigure _figure = null!;
    Image _glow = null!;
    Image _wonLandImage = null!;
    Label _message = null!;
    Action? _onDone;

    protected virtual float MessageY => -300;

    protected CelebrationView() => _show = new(this, onFailure: () => _onDone?.Invoke());

    /// <summary>The first tap brings everything in, the next one goes on.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            _onDone?.Invoke();
    }

    /// <param name="wonLandPicture">What the feast is about, where that can be shown.</param>
    public virtual void Show(string message, Action onDone, Picture? wonLandPicture = null)
    {
        _onDone = onDone;
        _message.Text = message;
        _wonLandImage.Picture = wonLandPicture;
        _wonLandImage.SetSize(wonLandPicture?.Size ?? default);
        _figure.SetSize(new(wonLandPicture is null ? MascotSizeAlone : MascotSize));
        _mascot.AnchoredPosition = new(0, wonLandPicture is null ? LightY : MascotY);
        _message.AnchoredPosition = new(0, wonLandPicture is null ? MessageYAlone : MessageY);
        _figure.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        _figure.OutlineColour = _figure.Skin.ZoneColor.Lighter(RimLightness);
        _show.Play(PlayEntranceAnimation);
    }

    protected internal override Element Build(UiKit kit)
    {
        _mascot = kit.Layers(_figure = CharacterFigure.Make(MascotSize));
        _figure.HasCrown = true;
        return kit.LightRaysScreen(
            "Anywhere",
            GoBack,
            kit.ScalingLayers(
                1.6f,
                LightRaysBackground.Origin,
                [
                    _glow = kit.Icon(GlowPicture, Camera.CanvasSize.X).On(Middle, y: LightY),
                    _wonLandImage = New<Image>("Won").On(Middle, y: LightY),
                    _mascot.On(Middle),
                    .. MakeTextElements(kit),
                ]
            )
        );
    }

    protected virtual Element[] MakeTextElements(UiKit kit)
    {
        _message = kit.PlainText("", MessageStyle, 980).On(Middle, y: MessageY);
        _message.Height = 220;
        return [_message];
    }

    async Task PlayEntranceAnimation()
    {
        _ = _wonLandImage.PopIn(0.4f);
        var mascot = _mascot.PopIn(0.35f).Delay(0.15f);
        var glow = _glow.PopIn(0.5f).Delay(SecondsToConfetti);
        var message = _message.PopIn().Delay(0.55f);
        await _show.Pause(SecondsToConfetti);
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        await _show.WaitFor(mascot);
        PlayMascotHop();
        await _show.WaitFor(glow);
        await _show.WaitFor(message);
    }

    void PlayMascotHop()
    {
        _figure.FacingDegrees = 0;
        _ = _mascot
            .PunchPosition(new(0, 70, 0), 1.4f, swingsPerSecond: 4, elasticity: 0)
            .On(TimeSource.Unscaled);
    }

    static Picture GlowPicture =>
        Picture.GetOrMake("Celebration glow", 400, 400, drawing =>
            drawing.FillRadialGradient(
                Shape.Circle(200, 200, 200),
                Colour.White.WithAlpha(0.8f),
                Colour.White.WithAlpha(0)
            )
        );
}

/// <summary>Celebrates that the whole arena is the player's.</summary>
public sealed class CountryInstantWinView : CelebrationView
{
    static readonly TextStyle PercentStyle = TextStyles.Headline with { Size = 150 };

    Label _percent = null!;

    /// <summary>Below the number.</summary>
    protected override float MessageY => -430;

    public override void Show(string message, Action onDone, Picture? wonLandPicture = null)
    {
        base.Show(message, onDone, wonLandPicture);
        _ = _percent.PopIn().Delay(0.45f);
    }

    protected override Element[] MakeTextElements(UiKit kit) =>
        [
            .. base.MakeTextElements(kit),
            _percent = kit.PlainText("100%", PercentStyle).On(Middle, y: -270),
        ];
}

/// <summary>Celebrates that another continent can be played on.</summary>
public sealed class ContinentUnlockedView : CelebrationView;

/// <summary>Celebrates that every country is the player's.</summary>
public sealed class WorldCompletedView : CelebrationView;
