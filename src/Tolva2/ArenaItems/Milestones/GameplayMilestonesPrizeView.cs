using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Round prize icon below a match's progress bar. The icon shines and shrinks when the prize is reached.</summary>
public sealed class GameplayMilestonesPrizeView : Element
{
    public const float Diameter = 94;
    const float IconSize = 54;
    const float CheckSize = 42;
    const float ReachedCheckSize = 42;

    /// <summary>Vertical offset of a prize icon from the middle of the progress bar, in canvas units (UI pixels).</summary>
    const float BelowBar = -13;
    const float RestHeight = -53;
    const float BobHeight = -45;
    const float BobSeconds = 1.4f;
    const float JumpHeight = -58;
    const float JumpSeconds = 0.5f;
    const float ReachedScale = 0.88f;

    /// <summary>
    /// Vertical offset of a prize's name from the middle of its icon. The name covers the icon's lower edge, because the leaderboard
    /// is right below it in a tall window.
    /// </summary>
    const float NameHeight = -43;
    const float NameWidth = 320;
    const float NameSeconds = 3;
    const float NameFadeSeconds = 0.3f;

    static readonly TextStyle NameStyle = TextStyles.OnPicture(40);

    /// <summary>Visible part of the prize icon. Animations move this element, while its parent stays in place.</summary>
    readonly Element _container;
    readonly Image _back;
    readonly Image _icon;
    readonly Image _check;

    /// <summary>Small check mark on a prize that takes effect after the match: white while the player can still lose it.</summary>
    readonly Image _reachedCheck;

    /// <summary>Text that appears when the player reaches a secret prize, because its icon is only a question mark.</summary>
    readonly Label? _name;
    readonly ParticleEmitter _stars;
    readonly ParticleEmitter _sparks;
    Sequence? _reaching;
    bool _isBobbing;
    bool _isWon;

    /// <summary>How far the tip of the icon is to the right of its middle.</summary>
    float _tipOffset;

    public GameplayMilestonesPrizeView(GameplayMilestonesPrize prize)
        : base($"Mark {prize.PrizeType}")
    {
        var kit = new UiKit();
        Prize = prize;
        SetSize(new(Diameter));
        Add(_container = new Element("Container"));
        _container.SetSize(new(Diameter));
        HudFader.AddTo(_container);
        _sparks = AddEffect(HudParticleEffects.Blink());
        _container.Add(_back = kit.Icon(Background, Diameter));
        _container.Add(_icon = kit.Icon(prize.Icon, IconSize));
        _container.Add(_check = kit.Icon(Icons.CheckMark, CheckSize).On(new(0.5f, 0.01f)));
        _check.Object.IsActive = false;
        _container.Add(
            _reachedCheck = kit.Icon(PrizeIconBackgrounds.ReachedCheckMark, ReachedCheckSize)
                .On(new(0.5f, 0.01f))
        );
        if (prize.IsRoulette)
        {
            _container.Add(
                _name = kit.Text("SurprisePrize", NameStyle, NameWidth)
                    .On(ElementLayout.Middle, y: NameHeight)
            );
            _name.Alpha = 0;
        }
        _stars = AddEffect(HudParticleEffects.PrizeReached());
        ResetToIdle();
    }

    public GameplayMilestonesPrize Prize { get; }

    Picture Background => PrizeIconBackgrounds.GetBackground(Prize, _tipOffset / Diameter);

    /// <summary>Places the middle of the icon at x, and its tip at tipX.</summary>
    public void SetHorizontalPosition(float x, float tipX)
    {
        AnchoredPosition = new(x, BelowBar);
        _tipOffset = tipX - x;
        _back.Picture = Background;
    }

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
            .Append(_container.GrowTo(1.2f, JumpSeconds, Ease.OutCubic))
            .Join(_container.GlideTo(new(0, JumpHeight), JumpSeconds).Ease(Ease.OutCubic))
            .Join(_icon.GrowTo(1.3f, 0.2f, Ease.OutCubic))
            .Insert(0.2f, _icon.GrowTo(1, 0.2f, Ease.InCubic))
            .InsertCallback(0.4f, () => ShowCheckmarkIfUsed(used))
            .InsertCallback(JumpSeconds, () => _container.Shine(Background))
            .Insert(JumpSeconds, _container.GrowTo(ReachedScale, JumpSeconds, Ease.InCubic))
            .Join(_container.GlideTo(new(0, RestHeight), JumpSeconds).Ease(Ease.InCubic))
            .AppendCallback(ShowName)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    public void OnLost()
    {
        ResetToIdle();
        _container.Object.LocalScale = new(ReachedScale);
        _container.GrowTo(1, 0.2f, Ease.OutBack);
    }

    /// <summary>Called after the match, when the player can no longer lose the prize.</summary>
    public void ShowAsWon()
    {
        _isWon = true;
        ResetToIdle();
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
        if (_name is not null)
            Tweens.Kill(_name);
        if (_name is { Alpha: > 0 })
            SetNameAlpha(0);
        _back.Picture = Background;
        _reachedCheck.Object.IsActive =
            Prize is { Reached: true, IsPowerup: false, IsBonusGame: false };
        _reachedCheck.Picture = _isWon
            ? PrizeIconBackgrounds.WonCheckMark
            : PrizeIconBackgrounds.ReachedCheckMark;
    }

    /// <summary>Shows the name for a few seconds, in place of the check mark and of those beside it.</summary>
    void ShowName()
    {
        if (_name is null)
            return;
        Tweens
            .Sequence()
            .Append(Tweens.FromTo(0, 1, NameFadeSeconds, SetNameAlpha))
            .AppendInterval(NameSeconds)
            .Append(Tweens.FromTo(1, 0, NameFadeSeconds, SetNameAlpha))
            .WithTarget(_name)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Fades the name in or out, and does the opposite with the check marks that it would touch.</summary>
    void SetNameAlpha(float alpha)
    {
        _name!.Alpha = alpha;
        var siblings = Object.Parent!.Children;
        var reach = (_name.TextSize.X + ReachedCheckSize) / 2;
        for (var i = 0; i < siblings.Count; i++)
            if (
                siblings[i].Get<GameplayMilestonesPrizeView>() is { } prize
                && MathF.Abs(prize.AnchoredPosition.X - AnchoredPosition.X) < reach
            )
                prize._check.Alpha = prize._reachedCheck.Alpha = 1 - alpha;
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
}
