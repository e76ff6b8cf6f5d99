using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Round prize icon below a match's progress bar. The icon shines and shrinks when the prize is reached.</summary>
public sealed class GameplayMilestonesPrizeView : Element
{
    const float Diameter = 94;
    const float IconSize = 54;
    const float CheckSize = 42;

    /// <summary>Vertical offset of a prize icon from the middle of the progress bar, in canvas units (UI pixels).</summary>
    const float BelowBar = -36;
    const float RestHeight = -42;
    const float BobHeight = -32;
    const float BobSeconds = 1.4f;
    const float JumpHeight = -62;
    const float JumpSeconds = 0.5f;
    const float ReachedScale = 0.8f;

    static readonly Colour[] Rainbow = ["#FF5B6E", "#FFB020", "#22C08A", "#3D9BFF"];

    /// <summary>Visible part of the prize icon. Animations move this element, while its parent stays in place.</summary>
    readonly Element _container;
    readonly Image _back;
    readonly Image _icon;
    readonly Image _check;
    readonly ParticleEmitter _stars;
    readonly ParticleEmitter _sparks;
    Sequence? _reaching;
    bool _isBobbing;

    public GameplayMilestonesPrizeView(GameplayMilestonesPrize prize)
        : base($"Mark {prize.PrizeType}")
    {
        var kit = new UiKit();
        Prize = prize;
        SetSize(new(Diameter));
        Add(_container = new Element("Container"));
        _container.SetSize(new(Diameter));
        _sparks = AddEffect(HudParticleEffects.Blink());
        _container.Add(_back = kit.Icon(GetBackground(prize), Diameter));
        _container.Add(_icon = kit.Icon(prize.Icon, IconSize));
        _container.Add(_check = kit.Icon(Icons.CheckMark, CheckSize).On(new(0.5f, 0.01f)));
        _check.Object.IsActive = false;
        _stars = AddEffect(HudParticleEffects.PrizeReached());
        ResetToIdle();
    }

    public GameplayMilestonesPrize Prize { get; }

    public void SetHorizontalPosition(float x) => AnchoredPosition = new(x, BelowBar);

    public void Appear(float delay)
    {
        Object.LocalScale = Vector3.Zero;
        this.GrowTo(1, 0.3f, Ease.OutBack).Delay(delay);
    }

    /// <summary>Makes the icon bob up and down if its prize is the next one to win. Otherwise stops the bobbing.</summary>
    public void SetBobbing(bool isBobbing)
    {
        if (_isBobbing == isBobbing)
            return;
        if (!isBobbing)
        {
            ResetToIdle();
            return;
        }
        _isBobbing = true;
        _container
            .GlideTo(new(0, BobHeight), BobSeconds)
            .Ease(Ease.InOutSine)
            .Loops(Tween.Endless, LoopKind.BackAndForth);
    }

    /// <summary>Plays the animation for a prize that the player has just reached.</summary>
    /// <param name="used">True if the prize has taken effect at once, like a power-up, and cannot be lost any more.</param>
    public void OnReach(bool used)
    {
        ResetToIdle();
        _container.Object.LocalScale = Vector3.One;
        _stars.Play();
        Feedback.Play("GM_Land");
        _reaching = Tweens
            .Sequence()
            .Append(_container.GrowTo(1.3f, JumpSeconds, Ease.OutCubic))
            .Join(_container.GlideTo(new(0, JumpHeight), JumpSeconds).Ease(Ease.OutCubic))
            .Join(_icon.GrowTo(1.3f, 0.2f, Ease.OutCubic))
            .Insert(0.2f, _icon.GrowTo(1, 0.2f, Ease.InCubic))
            .InsertCallback(0.4f, () => ShowCheckmarkIfUsed(used))
            .InsertCallback(JumpSeconds, () => _container.Shine(GetBackground(Prize)))
            .Insert(JumpSeconds, _container.GrowTo(ReachedScale, JumpSeconds, Ease.InCubic))
            .Join(_container.GlideTo(new(0, RestHeight), JumpSeconds).Ease(Ease.InCubic))
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    public void OnLost()
    {
        ResetToIdle();
        _container.Object.LocalScale = new(ReachedScale);
        _container.GrowTo(1, 0.2f, Ease.OutBack);
    }

    public void Blink(float delay) =>
        DelayedCall.After(
            delay,
            () =>
            {
                _sparks.Play();
                Tweens
                    .Sequence()
                    .Append(this.GrowTo(1.25f, 0.3f, Ease.OutCubic))
                    .Append(this.GrowTo(1, 0.3f, Ease.InCubic))
                    .WithTarget(this)
                    .On(TimeSource.Unscaled);
            },
            TimeSource.Unscaled,
            owner: this
        );

    /// <summary>Stops all animations and shows the prize icon at rest, smaller if the prize has been reached.</summary>
    void ResetToIdle()
    {
        _isBobbing = false;
        _reaching?.Kill();
        Tweens.Kill(_container);
        _container.AnchoredPosition = new(0, RestHeight);
        _container.Object.LocalScale = new(Prize.Reached ? ReachedScale : 1);
        _icon.Object.LocalScale = Vector3.One;
        _back.Picture = GetBackground(Prize);
    }

    void ShowCheckmarkIfUsed(bool used)
    {
        if (!used)
            return;
        _check.Object.IsActive = true;
        _check.Object.LocalScale = new(3);
        _check.Alpha = 0;
        _check.GrowTo(1, 0.2f, Ease.OutBack);
        _check.FadeTo(1, 0.2f);
    }

    ParticleEmitter AddEffect(ParticleEmitter effect) =>
        new SceneObject("Effect", _container.Object).Add(effect);

    /// <summary>Returns a rainbow for a bonus game, and otherwise a disc, which is golden once the prize is reached.</summary>
    static Picture GetBackground(GameplayMilestonesPrize prize) =>
        prize.IsBonusGame ? MakeBackground("Rainbow", Rainbow)
        : prize.IsPowerup && FeatureManager.Configuration.ReskinnedPopups.IsEnabled
            ? MakeBackground(
                prize.PowerupName!,
                PowerUps.Find(prize.PowerupName!)?.Color ?? Palette.PlayerBlue
            )
        : prize.Reached ? MakeBackground("Reached", Palette.Gold)
        : MakeBackground("Waiting");

    /// <summary>Makes a white disc with a dark edge, and a ring in each of the colours between them.</summary>
    static Picture MakeBackground(string name, params Colour[] rings) =>
        Picture.GetOrMake($"Prize Mark {name}", Diameter, Diameter, drawing =>
        {
            const float middle = Diameter / 2;
            const float ringWidth = 3;
            drawing.Fill(Shape.Circle(middle, middle, middle), Palette.Ink);
            foreach (var (i, ring) in rings.Index())
                drawing.Fill(Shape.Circle(middle, middle, middle - ringWidth * (i + 2)), ring);
            var white = middle - ringWidth * (rings.Length + 2);
            drawing.Fill(Shape.Circle(middle, middle, white), Colour.White);
        });
}
