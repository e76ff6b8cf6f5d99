using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>
/// What the screens of events share: their name and the time that is left, things that float down in the light, the way home, and
/// the moment in which rewards are handed over.
/// </summary>
public abstract class EventScreenView : UIScreenView
{
    const float HeadHeight = 515;
    const float FallingSize = 90;

    /// <summary>About the middle; a wide window is not full of them.</summary>
    const float FallingReach = 1300;
    const float LookSeconds = 0.7f;
    const float FlightSeconds = 1;

    static readonly Vector2 HeadSize = new(1000, 600);

    static readonly TextStyle TitleStyle = TextStyles.Headline with
    {
        Size = 96,
        Colour = Palette.Gold,
    };

    static readonly Colour Faint = Colour.White.WithAlpha(0.4f);

    readonly Show _show;

    RaysBackground _rays = null!;
    ParticleEmitter _falling = null!;
    Label _title = null!;
    Element _clock = null!;
    Label _time = null!;
    Button _hurry = null!;
    Element _list = null!;
    BackButton _home = null!;

    protected override Element DefaultFocus => _home.Button;

    protected EventScreenView() => _show = new(this, onFailure: LetGo);

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null) =>
        base.Open(useTransition, new UIEventScreenTransitionParams(_list));

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.TryGet<HeaderView>()?.Release();
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Nothing is pressed by mistake while something is shown; a tap hurries it.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            base.GoBack();
    }

    /// <param name="picture">What it is about; in a wide window it stands beside the rest.</param>
    /// <param name="list">The way to the rewards.</param>
    protected Element Arrange(Kit kit, Element picture, Element list)
    {
        _rays = Element.New<RaysBackground>("Rays");
        _rays.SetSize(Camera.CanvasSize);
        _falling = MakeFalling();
        _time = kit.PlainText("", TextStyles.Numbers, 260);
        _clock = kit.PillLabel("", Palette.Ink.WithAlpha(0.7f), 70);
        _clock.Add(kit.Icon(Icons.Stopwatch, 46));
        _clock.Add(_time);
        _time.Object.Add(new TimerView());
        _hurry = New<Button>("Anywhere");
        _hurry.FillParent();
        _hurry.Click += GoBack;
        _list = list;
        var head = kit.Layers(
            _title = kit.Text("", TitleStyle, HeadSize.X, 130).At(Top),
            _clock.At(Top, y: -151),
            picture.At(Bottom)
        );
        head.SetSize(HeadSize);
        return kit.Layers(
            _rays,
            _falling.Get<Element>()!,
            kit.SplitView(ScaleToFitElement.Make(head), HeadHeight, list.At(Bottom, y: 185)),
            _home = kit.BackButton(GoBack, bottomOffset: new(0, 45)),
            _hurry
        );
    }

    /// <param name="end">None where nothing more can happen.</param>
    protected void Present(string title, DateTime? end, Colour light, Colour foot, Picture falling)
    {
        _title.TranslationKey = title;
        _clock.Object.IsActive = end is not null;
        _time.Get<TimerView>()!.Initialize(end ?? default, pulse: false, setTextOnExpiration: true);
        (_rays.CentreColour, _rays.BottomColour) = (light, foot);
        _falling.ParticleSettings = LookOf(falling);
        LetGo();
    }

    /// <summary>Shows what has happened since the last time.</summary>
    protected void Play(Func<Task> scenes)
    {
        _hurry.Object.IsActive = true;
        _show.Play(async () =>
        {
            await scenes();
            LetGo();
        });
    }

    protected Task Pause(float seconds) => _show.Pause(seconds);

    protected Task See(Tween movement) => _show.WaitFor(movement);

    /// <summary>What is the player's already is ticked off, flies to the wallet, or opens.</summary>
    /// <param name="cards">One for each prize, in their order.</param>
    protected async Task HandOver(PaidPrizes prizes, IReadOnlyList<RewardView> cards)
    {
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        prizes.ShowWallet();
        foreach (var card in cards)
        {
            card.SetState(RewardState.Taken, animate: true);
            _ = card.PunchScale(0.15f, 0.3f).On(TimeSource.Unscaled);
        }
        await Pause(LookSeconds);
        prizes.FlyFrom(cards);
        if (prizes.All.Any(prize => prize.IsNormalCurrency()))
            await Pause(FlightSeconds);
        await prizes.OpenChests();
    }

    void LetGo() => _hurry.Object.IsActive = false;

    static ParticleEmitter MakeFalling() =>
        New<FullWidthElement>("Falling")
            .Object.Add(
                new ParticleEmitter
                {
                    ParticleSettings = LookOf(Icons.Star),
                    Shape = EmissionShape.Cone(
                        FallingReach,
                        directionDegrees: -90,
                        spreadDegrees: 40
                    ),
                    BurstCount = 24,
                    ParticlesPerSecond = 4,
                    Loops = true,
                    TimeSource = TimeSource.Unscaled,
                }
            );

    static ParticleSettings LookOf(Picture thing) =>
        new(thing)
        {
            Lifetime = (5, 8),
            Size = (FallingSize / 2, FallingSize),
            Speed = (60, 140),
            StartAngle = (-40, 40),
            SpinSpeed = (-40, 40),
            SizeOverLife = new((0, 1), (1, 1)),
            ColourOverLife = new(
                (0, Faint.WithAlpha(0)),
                (0.2f, Faint),
                (0.8f, Faint),
                (1, Faint.WithAlpha(0))
            ),
        };
}
