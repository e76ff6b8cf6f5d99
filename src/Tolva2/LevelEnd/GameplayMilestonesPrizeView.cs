using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A prize as a round mark that hangs on the bar.</summary>
public sealed class GameplayMilestonesPrizeView : Element
{
    const float Diameter = 78;
    const float IconSize = 52;
    const float CheckSize = 44;

    /// <summary>Below the middle of the bar.</summary>
    const float Drop = -62;
    const float BobHeight = 10;
    const float BobSeconds = 1.4f;
    const float ReachedScale = 0.8f;

    Image _body = null!;
    Image _check = null!;

    public GameplayMilestonesPrize Prize { get; private set; } = null!;

    public static GameplayMilestonesPrizeView Make(GameplayMilestonesPrize prize)
    {
        var kit = new Kit();
        var view = New<GameplayMilestonesPrizeView>($"Mark {prize.PrizeType}");
        view.Prize = prize;
        view.SetSize(new(Diameter));
        view.Add(view._body = kit.Icon(Surface.Knob(Diameter), Diameter));
        view._body.Add(kit.Icon(prize.Icon, IconSize));
        view._check = kit.Icon(Icons.Check, CheckSize);
        view._check.Object.IsActive = false;
        view._body.Add(view._check.On(new(0.9f, 0.15f)));
        return view;
    }

    public void PlaceAt(float x) => AnchoredPosition = new(x, Drop);

    public void Appear(float delay)
    {
        Object.LocalScale = Vector3.Zero;
        this.GrowTo(1, 0.3f, Ease.OutBack).Delay(delay);
    }

    public void Bob(bool isNext)
    {
        Tweens.Kill(_body);
        _body.AnchoredPosition = Vector2.Zero;
        _body.Object.LocalScale = new(Prize.Reached ? ReachedScale : 1);
        if (isNext)
            _body
                .GlideTo(new(0, BobHeight), BobSeconds)
                .Ease(Ease.InOutSine)
                .Loops(Tween.Endless, LoopKind.BackAndForth);
    }

    public void ShowReached()
    {
        if (!Prize.Reached)
        {
            _check.PopOut();
            return;
        }
        Feedback.Play("GM_Tick");
        _check.PopIn();
        Tweens.Kill(this, complete: true);
        this.Punch(0.35f, 0.5f).On(Pace.Unscaled);
    }

    public void Blink(float delay) =>
        Call.After(
            delay,
            () =>
            {
                Tweens.Kill(this, complete: true);
                this.Punch(0.25f, 0.6f).On(Pace.Unscaled);
            },
            Pace.Unscaled,
            owner: this
        );
}
