using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ladder;

/// <summary>Row of the reward ladder: the rewards of a step, with a lock or the button that claims them.</summary>
sealed class RewardLadderStepView : Button
{
    public const float StepWidth = 960;

    const float StepHeight = 250;
    const float Corner = 56;

    /// <summary>Size of each reward on steps with one or two rewards.</summary>
    const float LargePrizeSize = 205;
    const float SmallPrizeSize = 172;
    const float PrizeSize = 145;

    const float LockSize = 96;
    const float PriceIconSize = 126;
    const float PriceFontSize = 68;
    const float PriceWidth = 170;
    const float PoleWidth = 58;

    const float PoleShadeWidth = 10;

    /// <summary>How far the poles of the ladder extend above a locked step. They reach the step above it.</summary>
    const float PoleRise = 42;

    /// <summary>Distance from the top of the first step down to the ends of the poles.</summary>
    const float PoleEnd = 60;

    /// <summary>Distance between the sides of a step and the outer edges of the poles behind it.</summary>
    const float Inset = 26;
    const float StampSize = 170;
    const float StampScale = 4;
    const float StampSeconds = 0.35f;
    const float LockAnimationSeconds = 0.5f;
    const float ShakeDegrees = 14;

    static readonly Vector2 ButtonSize = new(310, 140);
    static readonly Vector2 PrizeWindowSize = new(530, 198);

    readonly List<RewardView> _prizes = [];
    readonly RewardLadderTheme _theme;
    readonly Image _background;
    readonly Image _lock;
    readonly Element _price;
    readonly Element _poles;

    /// <summary>Makes a locked step.</summary>
    /// <param name="onClick">Called on a click on the button or anywhere else on the step, even if it is locked.</param>
    public RewardLadderStepView(
        UiKit kit,
        RewardLadderTheme theme,
        RewardLadderStep step,
        Action<RewardLadderStepView> onClick
    )
        : base($"Step{step.Index}")
    {
        (Step, _theme) = (step, theme);
        SetSize(new(StepWidth, StepHeight));
        Add(_poles = MakePoles(kit));
        Add(_background = new Image("Body"));
        _background.FillParent(new(Inset, 0, Inset, 0));
        var window = new Image("Window");
        window.Picture = ControlPictures.ItemWindow(PrizeWindowSize, 36);
        window.SetSize(PrizeWindowSize);
        Add(window.On(Middle, x: -160, y: 7));
        var prizes = kit.Row().FollowTextDirection();
        prizes.Spacing = 0;
        foreach (var prize in step.Prizes)
        {
            var prizeView = new RewardView(kit, PrizeSize);
            prizeView.Show(prize);
            _prizes.Add(prizeView);
            var place = new ScaleToFitElement(prizeView);
            place.SetSize(new(step.Prizes.Count < 3 ? LargePrizeSize : SmallPrizeSize));
            prizes.Add(place);
        }
        Add(prizes.On(Middle, x: -160, y: 12));
        Add(_lock = kit.Icon(ControlPictures.Knob(LockSize), LockSize).On(Middle, x: 175, y: 8));
        _lock.Add(kit.Icon(Icons.Lock, LockSize * 0.7f));
        Add(_price = MakePriceElement(kit).On(Middle, x: 330, y: 8));
        Add(ClaimButton = MakeClaimButton(kit, () => onClick(this)).On(Middle, x: 275, y: 8));
        Click += () => onClick(this);
        Object.Add(new UIButtonView { IsScaled = false });
        Show(isOpen: false);
        this.FollowTextDirection();
    }

    public RewardLadderStep Step { get; }

    public RaisedButton ClaimButton { get; }

    public IReadOnlyList<RewardView> Prizes => _prizes;

    /// <summary>Shows the step with the button that claims it or, if it is not the next one, with a lock and its price.</summary>
    public void Show(bool isOpen)
    {
        _background.Picture = ControlPictures.ThickPanel(
            isOpen ? _theme.Open : _theme.Locked,
            Corner
        );
        _lock.Object.IsActive = _price.Object.IsActive = !isOpen;
        _poles.FillParent(new(0, isOpen ? PoleEnd : -PoleRise, 0, 0));
        ClaimButton.Object.IsActive = isOpen;
        if (isOpen && Step.IsPaidByWaitingOrTicket)
            TrackingHelper.TrackShowRVButton(Placement.endless_reward);
    }

    public void ShakeLock()
    {
        Feedback.Play(HapticGroups.UiFail);
        Tweens.Kill(_lock, complete: true);
        _lock.Swing(ShakeDegrees, LockAnimationSeconds);
    }

    /// <summary>Unlocks the step with an animation: the lock falls off, and the button appears.</summary>
    public void Open()
    {
        Feedback.Play("ZoneCaptured");
        Feedback.Play(HapticGroups.Impact);
        Show(isOpen: true);
        _lock.Object.IsActive = true;
        Tweens.Kill(_lock, complete: true);
        _lock.RotateTo(-70, LockAnimationSeconds).On(TimeSource.Unscaled);
        _lock.GlideTo(_lock.AnchoredPosition + new Vector2(120, -160), LockAnimationSeconds);
        _lock.FadeTo(0, LockAnimationSeconds);
        ClaimButton.PopIn();
        this.Shine(_background.Picture!, 0.7f);
        this.ThrowConfetti();
    }

    /// <summary>Replaces the button with a check mark, after the step was claimed.</summary>
    public void StampCheckMark()
    {
        ClaimButton.ShrinkAndHide();
        var kit = new UiKit();
        var stamp = kit.Icon(ControlPictures.Knob(StampSize), StampSize);
        stamp.Add(kit.Icon(Icons.CheckMark, StampSize * 0.7f));
        var place = ClaimButton.AnchoredPosition;
        Add(stamp.On(Middle, place.X, place.Y));
        (stamp.Object.LocalScale, stamp.Alpha) = (new(StampScale), 0);
        stamp.FadeTo(1, StampSeconds);
        stamp
            .GrowTo(1, StampSeconds, Ease.InQuad)
            .OnComplete(() =>
            {
                Feedback.Play(HapticGroups.Impact);
                this.ThrowConfetti();
                this.PunchScale(0.05f, 0.3f).On(TimeSource.Unscaled);
            });
    }

    /// <summary>Makes the two poles of the ladder, to which the step is fixed.</summary>
    static Element MakePoles(UiKit kit)
    {
        const float freeWidth = StepWidth - PoleWidth;
        var poles = kit.Layers();
        foreach (var left in (ReadOnlySpan<float>)[0, freeWidth])
        {
            AddStripe(Palette.Gold.Darker(0.25f), left, PoleWidth);
            AddStripe(Palette.Gold, left, PoleWidth - PoleShadeWidth);
        }
        return poles;

        void AddStripe(Colour colour, float left, float width)
        {
            var stripe = new Image("Pole") { Picture = ControlPictures.RoundedBox(colour, 0) };
            poles.Add(stripe);
            stripe.FillParent(new(left, 0, StepWidth - left - width, 0));
        }
    }

    /// <summary>Makes the price that a locked step shows beside its lock.</summary>
    Element MakePriceElement(UiKit kit)
    {
        if (Step.IsPaidByWaitingOrTicket)
            return RvOrSkipitIconView.MakeIcon(kit, PriceIconSize);
        if (Step.Cost.Currency == Currency.FREE)
            return kit.Text(
                "Free",
                TextStyles.On(_theme.Locked.Darker(0.5f), PriceFontSize),
                PriceWidth
            );
        var price = kit.CurrencyLabel(PriceFontSize);
        price.Show(Step.Cost);
        return price;
    }

    RaisedButton MakeClaimButton(UiKit kit, Action onClick)
    {
        var (cost, name) = (Step.Cost, "TakeStep");
        if (cost.Currency is Currency.CO or Currency.GE)
            return kit.PriceButton(name, cost, onClick, ButtonSize.X);
        var isFree = cost.Currency == Currency.FREE;
        var term = isFree ? "Free" : "Collect";
        var button = kit.Button(term, _theme.Button, onClick, ButtonSize.X, ButtonSize.Y);
        button.Object.Name = name;
        if (!isFree)
            button.With(RvOrSkipitIconView.MakeIcon(kit, 84));
        // Steps with this price have the best rewards, so a label says in words what they cost.
        if (cost.Currency == Currency.IAP)
            RvOrSkipitIconView.AddWaitOrTicketLabel(kit, button);
        return button;
    }
}
