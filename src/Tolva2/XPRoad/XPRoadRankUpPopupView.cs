using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>Popup that celebrates a new rank or new stars. A click claims the rewards of all steps that were reached.</summary>
public sealed class XPRoadRankUpPopupView : UIPopupView
{
    const float BadgeSize = 520;
    const float ShakeSeconds = 0.7f;
    const float PopSeconds = 0.4f;
    const float RaysSize = 1900;
    const float SecondsPerTurnOfRays = 40;
    const float SecondsBetweenStars = 0.2f;
    const float SecondsBetweenPrizes = 0.2f;

    /// <summary>How long the header with the balances stays visible, while the rewards fly there.</summary>
    const float HeaderHideDelay = 2;

    const int PrizesInRow = 4;
    const float MaxPrizeScale = 1.25f;

    /// <summary>How much the light of the new badge brightens the sky for a moment.</summary>
    const float FlashStrength = 0.6f;

    /// <summary>Space for the rewards, between the texts and the bottom of the window.</summary>
    static readonly Vector2 MaxPrizesSize = new(1000, 470);

    /// <summary>Size of the picture: an island with the badge and its stars.</summary>
    static readonly Vector2 RankSize = new(880, 780);

    /// <summary>Height of the picture above the middle of a tall window, where the texts are below it.</summary>
    const float RankY = 380;

    /// <summary>Heights above the middle of the picture.</summary>
    const float BadgeY = 110;
    const float IslandY = -165;
    const float StarsY = -265;
    const float IslandScale = 0.8f;

    /// <summary>Height of the title, measured from the top of the window.</summary>
    const float TitleY = -120;

    /// <summary>Height of the rank's name above the bottom of the window.</summary>
    const float RankTextY = 790;

    /// <summary>Height of the last line above the bottom of the window.</summary>
    const float TapHintY = 130;

    /// <summary>Height of texts and rewards in canvas units, if they stand beside the badge.</summary>
    const float TextColumnHeight = 1165;

    /// <summary>How far everything moves towards the middle of the window if there are no rewards.</summary>
    const float DropWithoutPrizes = 210;

    static readonly TextStyle TitleStyle = TextStyles.GoldHeadline with { Size = 130 };
    static readonly TextStyle NameStyle = TextStyles.Headline with { Size = 190 };
    static readonly TextStyle SmallTextStyle = TextStyles.Subtitle(48);

    readonly Show _show;

    XPRoadController _road = null!;
    XPRoadStepModel[] _steps = [];
    CurrencyAmount[] _rewards = [];
    XPRoadStepView _stepView = null!;
    Action? _onClosed;

    /// <summary>Contains the badge, with the texts and rewards below or beside it.</summary>
    readonly SplitView _splitView;
    readonly Element _rankText;
    readonly SkyBackground _sky;
    readonly ColourFlash _flash = new();
    readonly Image _rays;
    readonly Image _badge;
    readonly Steps _stars;
    readonly Label _title;
    readonly Label _name;
    readonly Label _topPlayersText;
    readonly StackPanel _prizes;
    readonly Label _tapHint;

    public XPRoadRankUpPopupView()
    {
        _show = new(this, onFailure: Claim);
        var kit = new UiKit();
        var island = new IslandView(Island.MakeStage(Palette.Danger));
        island.Object.LocalScale = new(IslandScale);
        var rank = kit.Layers(
            _rays = kit.TurningLightRays(RaysSize, SecondsPerTurnOfRays).On(Middle, y: BadgeY),
            island.On(Middle, y: IslandY),
            _badge = kit.Icon(Icons.Experience, BadgeSize).On(Middle, y: BadgeY),
            _stars = kit.Steps(XPRoadModel.StepsPerRank, Icons.Star, 130).On(Middle, y: StarsY)
        );
        rank.SetSize(RankSize);
        var picture = new ScaleToFitElement(rank);
        var stage = kit.SkyScreen(
            "Anywhere",
            OnTap,
            _flash,
            _splitView = kit.SplitView(
                    picture,
                    RankY,
                    _title = kit.Text("NewRank", TitleStyle, 980).On(Top, y: TitleY),
                    _rankText = kit.Layers(
                            _name = kit.Text("", NameStyle, 980, 230).On(Middle, y: 65),
                            _topPlayersText = kit.Text("", SmallTextStyle, 960, 70)
                                .On(Middle, y: -70)
                        )
                        .On(Bottom, y: RankTextY),
                    _prizes = kit.Column().On(Bottom, y: 440),
                    _tapHint = kit.Text("TapToContinue", SmallTextStyle, 900)
                        .On(Bottom, y: TapHintY)
                )
                .LimitDetailsHeight(TextColumnHeight)
        );
        _sky = stage.Sky;
        _sky.LightSource = _badge;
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
        (_road, _stepView, _onClosed) = (road, stepView, onClosed);
        _steps = [.. road.CompletedSteps];
        _rewards = Array.ConvertAll(_steps, step => step.Reward);
        var hasPrizes = Array.Exists(_rewards, reward => reward.Currency != Currency.None);
        var drop = hasPrizes ? 0 : DropWithoutPrizes;
        _splitView.MovePicture(RankY - drop);
        _title.AnchoredPosition = new(0, TitleY - drop);
        _rankText.AnchoredPosition = new(0, RankTextY - drop);
        _tapHint.AnchoredPosition = new(0, TapHintY + drop);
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
        _sky.Colours = SkyColours.GetContrastWith(newStep.Rank.Colour);
        _badge.Object.IsActive = _stars.Object.IsActive = true;
        _badge.Picture = previousStep.Rank.Icon;
        _stars.Show(previousStep.StarLevel);
        Feedback.Play(isNewRank ? "XPRankUp_long" : "XPRankUp_short");
        await _show.WaitFor(_badge.Shake(new(18, 18, 0), ShakeSeconds).On(TimeSource.Unscaled));
        _badge.Picture = newStep.Rank.Icon;
        _stars.Show(isNewRank ? 0 : previousStep.StarLevel);
        _rays.Tint = _sky.Colours.Light.WithAlpha(0.45f);
        _ = _rays.PopIn(PopSeconds);
        _flash.Play(_sky.Colours.Light, FlashStrength);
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
        _ = _topPlayersText.RiseIn();
        await ShowPrizes();
        _ = _tapHint.RiseIn();
    }

    async Task ShowPrizes()
    {
        _prizes.Object.IsActive = true;
        foreach (var child in _prizes.Object.Children.ToArray())
            child.Destroy();
        var prizes = Array.FindAll(_rewards, reward => reward.Currency != Currency.None);
        foreach (var rowRewards in prizes.Chunk(PrizesInRow))
        {
            var row = new UiKit().Row();
            _prizes.Add(row);
            foreach (var reward in rowRewards)
            {
                var prize = new UiKit().Prize(reward);
                row.Add(prize);
                FitPrizes();
                _ = prize.PopIn();
                await _show.Pause(SecondsBetweenPrizes);
            }
        }
    }

    /// <summary>Makes the rewards as large as possible. After a long absence there can be many.</summary>
    void FitPrizes()
    {
        UserInterface.UpdateLayout();
        var scale = MaxPrizesSize / _prizes.Size;
        _prizes.Object.LocalScale = new(Math.Min(MaxPrizeScale, Math.Min(scale.X, scale.Y)));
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
            // The road shows them from now on.
            foreach (var element in (Element[])[_badge, _stars, _name])
                element.Object.IsActive = false;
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
