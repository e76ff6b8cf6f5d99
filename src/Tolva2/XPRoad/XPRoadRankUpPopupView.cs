using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>Popup that celebrates a new rank or new stars. A click claims the rewards of all steps that were reached.</summary>
public sealed class XPRoadRankUpPopupView : UIPopupView
{
    const float BadgeSize = 520;
    const float ShakeSeconds = 0.7f;
    const float PopSeconds = 0.4f;
    const float SecondsBetweenStars = 0.2f;
    const float SecondsBetweenPrizes = 0.2f;

    /// <summary>How long the header with the balances stays visible, while the rewards fly there.</summary>
    const float HeaderHideDelay = 2;

    static readonly TextStyle TitleStyle = TextStyles.GoldHeadline with { Size = 130 };
    static readonly TextStyle NameStyle = TextStyles.Headline with { Size = 170 };
    static readonly TextStyle SmallTextStyle = TextStyles.Subtitle(48);

    readonly Show _show;

    XPRoadController _road = null!;
    XPRoadStepModel[] _steps = [];
    CurrencyAmount[] _rewards = [];
    XPRoadStepView _stepView = null!;
    Action? _onClosed;

    readonly ThemedBackground _sky;
    readonly Image _rays;
    readonly Image _badge;
    readonly Steps _stars;
    readonly Label _title;
    readonly Label _name;
    readonly Label _topPlayersText;
    readonly Grid _prizes;
    readonly Label _tapHint;

    public XPRoadRankUpPopupView()
    {
        _show = new(this, onFailure: Claim);
        var kit = new UiKit();
        var rank = kit.Layers(
            _rays = kit.TurningLightRays(1900, secondsPerTurn: 40).On(Middle),
            _badge = kit.Icon(Icons.Experience, BadgeSize).On(Middle),
            _stars = kit.Steps(XPRoadModel.StepsPerRank, Icons.Star, 130).On(Bottom)
        );
        rank.SetSize(new(880, 720));
        var texts = kit.Column(
            _title = kit.Text("NewRank", TitleStyle, 980),
            _name = kit.Text("", NameStyle, 980, 210),
            _topPlayersText = kit.Text("", TextStyles.OnPicture(48), 960),
            _prizes = kit.Grid(columns: 5, new(180)),
            _tapHint = kit.Text("TapToContinue", SmallTextStyle, 900)
        );
        texts.ResizesToChildren = (false, false);
        texts.SetSize(new(1000, 900));
        var stage = kit.SkyScreen(
            "Anywhere",
            OnTap,
            kit.SplitView(new ScaleToFitElement(rank), pictureY: 440, texts.At(Bottom, y: 50))
                .LimitDetailsHeight(1000)
        );
        _sky = stage.Sky;
        SetContent(stage);
    }

    /// <summary>Starts the animation for all steps that the player has reached but not claimed.</summary>
    /// <param name="previousStep">The step that the player had reached on their last visit to the road.</param>
    /// <param name="stepView">The new step on the road, to which the badge flies in the end.</param>
    /// <param name="onClosed">Called once after the popup has closed, even if there was nothing to claim.</param>
    public void Show(
        XPRoadController road,
        XPRoadStepModel previousStep,
        XPRoadStepView stepView,
        Action onClosed
    )
    {
        _road = road;
        _stepView = stepView;
        _onClosed = onClosed;
        _steps = [.. road.CompletedSteps];
        _rewards = Array.ConvertAll(_steps, step => step.Reward);
        _show.Play(() => PlayRankUp(previousStep, _steps[^1]));
    }

    public override void GoBack() => OnTap();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        // Waits for a frame, because a won chest may close the popup while <c>Claim</c> still gives rewards.
        if (_onClosed is { } closed)
            DelayedCall.NextFrame(closed);
        _onClosed = null;
    }

    async Task PlayRankUp(XPRoadStepModel previousStep, XPRoadStepModel newStep)
    {
        var isNewRank = previousStep.Rank != newStep.Rank;
        foreach (var part in (Element[])[_rays, _title, _name, _topPlayersText, _prizes, _tapHint])
            part.Object.IsActive = false;
        _sky.Theme = ScreenTheme.GetContrastWith(newStep.Rank.Colour);
        _badge.Object.IsActive = _stars.Object.IsActive = true;
        _badge.Picture = previousStep.Rank.Icon;
        _stars.Show(previousStep.StarLevel);
        Feedback.Play(isNewRank ? "XPRankUp_long" : "XPRankUp_short");
        await _show.WaitFor(_badge.Shake(new(18, 18, 0), ShakeSeconds).On(TimeSource.Unscaled));
        _badge.Picture = newStep.Rank.Icon;
        _stars.Show(isNewRank ? 0 : previousStep.StarLevel);
        _rays.Tint = Colour.White.WithAlpha(0.3f);
        _ = _rays.PopIn(PopSeconds);
        _ = _badge.SlamIn(PopSeconds);
        Feedback.Play(HapticGroups.Impact);
        if (isNewRank)
        {
            ServiceController.Get<PersistentConfettiView>().Play();
            _ = _title.SlamIn();
        }
        for (var star = _stars.Value + 1; star <= newStep.StarLevel; star++)
        {
            await _show.Pause(SecondsBetweenStars);
            _stars.Show(star, isAnimated: true);
        }
        _name.Text = newStep.Title;
        _topPlayersText.Text = _road.Model.GetTopPlayersPercentText(newStep.Index);
        _ = _name.SlamIn();
        _ = _topPlayersText.PopIn();
        await ShowPrizes();
        _ = _tapHint.PopIn();
    }

    async Task ShowPrizes()
    {
        _prizes.Object.DestroyChildren();
        var prizes = Array.FindAll(_rewards, reward => reward.Currency != Currency.None);
        _prizes.Object.IsActive = prizes.Length > 0;
        _prizes.Columns = Math.Clamp(prizes.Length, 1, 5);
        foreach (var reward in prizes)
        {
            var prize = _prizes.Add(new RewardView(new UiKit(), _prizes.CellSize.X));
            prize.SetReward(reward);
            prize.SetState(RewardState.Closed);
            _ = prize.PopIn();
            await _show.Pause(SecondsBetweenPrizes);
        }
    }

    void OnTap()
    {
        if (!_show.TrySkip())
            Claim();
    }

    /// <summary>Gives the player all rewards at once. A chest opens after the badge has arrived on the road.</summary>
    void Claim()
    {
        var (steps, rewards) = (_steps, _rewards);
        (_steps, _rewards) = ([], []);
        if (
            Array.Exists(rewards, reward =>
                reward.Currency is Currency.CO or Currency.GE or Currency.SK
            )
        )
            ShowHeaderBriefly();
        for (var i = 0; i < steps.Length; i++)
            _road.CompleteStep(
                steps[i],
                rewards[i],
                CurrencyHudOptions.BurstParticles(
                    _prizes.Object,
                    rewards[i].IsChest()
                        ? XPRoadStepView.BadgeFlightSeconds
                        : i * SecondsBetweenPrizes
                )
            );
        if (steps.Length > 0)
        {
            _stepView.Receive(_badge, _name);
            // The road shows them from now on. The texts below the name stay where they are.
            _badge.Object.IsActive = _stars.Object.IsActive = false;
            _name.Text = "";
        }
        Close();
    }

    static void ShowHeaderBriefly()
    {
        var header = ServiceController.Get<HeaderView>();
        header.Show(showPlus: false);
        header.HideWithDelay(HeaderHideDelay);
    }
}
