using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Ladder;

/// <summary>Row of the reward ladder: the rewards of a step, with a lock or the button that claims them.</summary>
sealed class RewardLadderStepView : StackPanel
{
    public const float StepWidth = 960;

    const float StampSeconds = 0.35f;
    const float LockSeconds = 0.5f;

    readonly RewardLadderTheme _theme;

    /// <summary>Joins the step to the one above it. The next step has none, because it is at the top.</summary>
    readonly Image _connector;
    readonly Image _background;
    readonly Image _lock;

    /// <summary>Makes a locked step.</summary>
    /// <param name="onClick">Called on a click on the button, even if the step is locked.</param>
    public RewardLadderStepView(
        UiKit kit,
        RewardLadderTheme theme,
        RewardLadderStep step,
        Action<RewardLadderStepView> onClick
    )
        : base($"Step{step.Index}")
    {
        (Step, _theme) = (step, theme);
        IsHorizontal = true;
        FollowsTextDirection = true;
        ResizesToChildren = (false, false);
        (Spacing, Padding) = (24, new(40, 0, 40, ControlPictures.ThickPanelDepth));
        SetSize(new(StepWidth, 230));
        _connector = Add(new Image("Connector") { IgnoresLayout = true });
        _connector.Picture = ControlPictures.RoundedBox(theme.Locked.Darker(0.3f), 2);
        _connector.SetSize(new(60, 40));
        _connector.At(ElementLayout.Top, y: 26);
        _background = this.AddBackground(ControlPictures.ThickPanel(theme.Locked, 56));
        var prizeSize = step.Prizes.Count < 3 ? 210 : 180;
        Prizes = [.. step.Prizes.Select(_ => new RewardView(kit, prizeSize))];
        var prizes = kit.Row([.. Prizes]);
        prizes.Spacing = 0;
        prizes.FillsRemainingSpace = true;
        prizes.ResizesToChildren = (false, false);
        prizes.Height = prizeSize;
        foreach (var (view, prize) in Prizes.Zip(step.Prizes))
            view.Show(prize);
        Add(prizes);
        Add(ClaimButton = MakeClaimButton(kit, () => onClick(this)));
        ClaimButton.Add(_lock = kit.Icon(Icons.LockBadge, 64).On(ElementLayout.TopRight, -4, -10));
        ClaimButton.LockedClick += () =>
        {
            Tweens.Kill(_lock, complete: true);
            _lock.Swing(degrees: 10, LockSeconds);
            onClick(this);
        };
        Show(isOpen: false);
    }

    public RewardLadderStep Step { get; }

    public RaisedButton ClaimButton { get; }

    public IReadOnlyList<RewardView> Prizes { get; }

    /// <summary>Shows the step in the colour of the next one or, if it is not the next one, with a lock on its button.</summary>
    public void Show(bool isOpen)
    {
        _background.Picture = ControlPictures.ThickPanel(isOpen ? _theme.Open : _theme.Locked, 56);
        ClaimButton.IsLocked = _lock.Object.IsActive = _connector.Object.IsActive = !isOpen;
        ClaimButton.Object.Name = isOpen ? "TakeStep" : "LockedStep";
        if (isOpen && Step.IsPaidByWaitingOrTicket)
            TrackingHelper.TrackShowRVButton(Placement.endless_reward);
    }

    /// <summary>Unlocks the step, whose lock falls off.</summary>
    public void Open()
    {
        Feedback.Play("ZoneCaptured");
        Feedback.Play(HapticGroups.Impact);
        Show(isOpen: true);
        _lock.Object.IsActive = true;
        Tweens.Kill(_lock, complete: true);
        _lock.RotateTo(-70, LockSeconds).On(TimeSource.Unscaled);
        _lock.GlideTo(_lock.AnchoredPosition + new Vector2(120, -160), LockSeconds);
        _lock.FadeTo(0, LockSeconds);
        this.ThrowConfetti();
    }

    /// <summary>Replaces the button with a check mark, after the step was claimed.</summary>
    public void StampCheckMark()
    {
        ClaimButton.Object.IsActive = false;
        var stamp = Add(new UiKit().Icon(Icons.CheckBadge, 170));
        stamp
            .PopIn(StampSeconds)
            .OnComplete(() =>
            {
                Feedback.Play(HapticGroups.Impact);
                this.ThrowConfetti();
            });
    }

    RaisedButton MakeClaimButton(UiKit kit, Action onClick)
    {
        const float width = 310;
        var cost = Step.Cost;
        if (cost.Currency is Currency.CO or Currency.GE)
            return kit.PriceButton("TakeStep", cost, onClick, width);
        var isFree = cost.Currency == Currency.FREE;
        var button = kit.Button(isFree ? "Free" : "Collect", Palette.Amber, onClick, width);
        if (!isFree)
            button.With(RvOrSkipitIconView.MakeIcon(kit, 84));
        return button;
    }
}
