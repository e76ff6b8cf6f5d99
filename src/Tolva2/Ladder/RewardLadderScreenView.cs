using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ladder;

/// <summary>
/// Base class for screens with the reward ladder. The next step is at the top. A step first gives the player its rewards, and
/// then starts its animations.
/// </summary>
public abstract class RewardLadderScreenView : UIScreenView
{
    const float GlideSeconds = 0.3f;

    /// <summary>Height of the title above the middle of a tall window.</summary>
    const float TitleY = 570;

    const float FirstPrizeDelay = 0.5f;
    const float SecondsBetweenPrizes = 0.3f;
    const float HeaderHideDelay = 2;
    const float PopDelay = 0.08f;

    readonly CachedService<EndlessRewardsController> _ladder = new();
    readonly List<RewardLadderStepView> _steps = [];
    readonly Show _show;
    readonly RewardLadderTheme _theme;
    readonly ScrollView _list;
    readonly StackPanel _column;
    readonly PillLabel _time;
    readonly SplitView _sides;
    readonly BackButton _backButton;

    private protected RewardLadderScreenView(RewardLadderTheme theme)
    {
        var kit = new UiKit();
        _theme = theme;
        _show = new(this, onFailure: ShowRemainingSteps);
        _column = kit.Column();
        _column.LayoutAnimationSeconds = GlideSeconds;
        _column.Padding = 24;
        _list = kit.ScrollView(RewardLadderStepView.StepWidth + 48, 1235, _column);
        _time = kit.TimePill();
        _time.Label.TranslationKey = "Ended";
        var title = kit.Column(
            kit.Text("RewardLadder", TextStyles.EventTitle, 1000),
            _time,
            kit.Icon(Icons.Gift, 200)
        );
        title.ResizesToChildren = (false, false);
        title.SetSize(new(1040, 440));
        var rays = title.Add(kit.TurningLightRays(1900, secondsPerTurn: 50));
        rays.IgnoresLayout = true;
        rays.Object.SiblingIndex = 0;
        rays.Tint = Colour.White.WithAlpha(0.3f);
        rays.Object.IsActive = theme == RewardLadderTheme.Reskinned;
        _sides = kit.SplitView(new ScaleToFitElement(title), TitleY, _list.At(Bottom, y: 30));
        _sides.List = _list;
        SetContent(
            kit.Layers(new ThemedBackground(), _sides, _backButton = kit.BackButton(GoBack))
        );
    }

    protected override Element DefaultFocus =>
        _steps is [{ ClaimButton: { IsCostlyToPress: false } free }, ..]
            ? free
            : _backButton.Button;

    static HeaderView Header => ServiceController.Get<HeaderView>();

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ShowRemainingSteps();
        base.Open(useTransition, transitionParams);
        Header.Hide();
        _ladder.Get().Restarted += ShowRemainingSteps;
        for (var i = 0; i < _steps.Count; i++)
            _steps[i].PopIn().Delay(i * PopDelay);
    }

    protected override void OnDestroyed()
    {
        _ladder.TryGet()?.Restarted -= ShowRemainingSteps;
        base.OnDestroyed();
    }

    void ShowRemainingSteps()
    {
        _time.StartCountdown(_ladder.Get().LastEndDate, showsEndedText: true);
        _column.Object.DestroyChildren();
        _steps.Clear();
        var kit = new UiKit();
        foreach (var step in _ladder.Get().GetRemainingSteps())
        {
            var view = new RewardLadderStepView(kit, _theme, step, OnStepClick);
            _steps.Add(view);
            _column.Add(view);
        }
        _steps.FirstOrDefault()?.Show(isOpen: true);
        _sides.IsPictureAlone = _steps.Count == 0;
        _sides.MovePicture(_steps.Count == 0 ? 0 : TitleY);
    }

    void OnStepClick(RewardLadderStepView step)
    {
        if (_show.TrySkip())
            return;
        if (step != _steps[0])
        {
            _list.CentreOn(_steps[0], GlideSeconds);
            return;
        }
        ShowHeaderBriefly();
        CurrencyHudOptions[] flights =
        [
            .. step.Prizes.Select(
                (prize, i) =>
                    CurrencyHudOptions.BurstParticles(
                        prize.Object,
                        FirstPrizeDelay + i * SecondsBetweenPrizes
                    )
            ),
        ];
        _ladder
            .Get()
            .ClaimStep(
                step.Step,
                step.ClaimButton,
                () =>
                {
                    // Shows the header again, because it hides while the player waits a few seconds for the rewards.
                    ShowHeaderBriefly();
                    return flights;
                },
                () => _show.Play(() => AnimateClaimedStep(step))
            );
    }

    static void ShowHeaderBriefly()
    {
        Header.Show(showPlus: false);
        Header.HideWithDelay(HeaderHideDelay);
    }

    async Task AnimateClaimedStep(RewardLadderStepView step)
    {
        _steps.Remove(step);
        step.StampCheckMark();
        ServiceController.Get<PersistentConfettiView>().Play();
        await _show.Pause(_theme.SecondsBeforeUnlock);
        await _show.WaitFor(step.ShrinkAndHide());
        step.Object.Destroy();
        // If a reward was a skin, opens the popup that reveals it.
        ServiceController.Get<SkinNotificationController>().CheckAndShow();
        if (_steps.FirstOrDefault() is { } next)
            next.Open();
        else
            GoBack();
    }
}
