using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>Screen with the experience road. It animates new progress, and then opens the popup for reached steps.</summary>
public sealed class XPRoadScreenView : UIScreenView
{
    const float FillSeconds = 1;
    const float TourSeconds = 2.5f;
    const float SecondsBeforeTour = 0.5f;
    const float ScrollSeconds = 0.75f;
    const float RoadWidth = 984;

    readonly CachedService<XPRoadController> _road = new();
    readonly Show _show;

    readonly XPRoadProgressView _steps;
    readonly XPRoadLeaderboardView _leaderboard;
    readonly BackButton _backButton;
    readonly RaisedButton _findStepButton;
    readonly XPRoadCurrentRankView _currentRank;

    /// <summary>Covers the screen during the animations, and skips them on a click.</summary>
    readonly Button _skipButton;

    public XPRoadScreenView()
    {
        _show = new(this, onFailure: Finish);
        var kit = new UiKit();
        var model = _road.Get().Model;
        _steps = new XPRoadProgressView(kit, model, RoadWidth);
        _findStepButton = kit.IconButton(
            "FindStep",
            Icons.Next,
            Palette.PlayerBlue,
            ScrollToCurrentStep,
            110
        );
        _leaderboard = new XPRoadLeaderboardView("Leaderboard");
        _leaderboard.FillParent();
        _skipButton = new Button("Anywhere");
        _skipButton.Click += () => _show.TrySkip();
        _skipButton.FillParent();
        var road = kit.Layers(_steps, _findStepButton.At(BottomRight, -20, 20));
        _steps.FillParent(new(0, 0, -ScrollBar.ReservedWidth, 0));
        _currentRank = new XPRoadCurrentRankView(kit, RoadWidth, ShowLeaderboard);
        SetContent(
            kit.Layers(
                new ThemedBackground(),
                kit.ListScreen(RoadWidth, _currentRank, road),
                _backButton = kit.BackButton(GoBack),
                _leaderboard,
                _skipButton
            )
        );
    }

    protected override bool BlocksInputDuringTransition => false;

    protected override Element DefaultFocus => _backButton.Button;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        _leaderboard.Hide(instant: true);
        _leaderboard.Clear();
        var road = _road.Get();
        var isFirstVisit = !road.IsFTUEComplete;
        if (isFirstVisit)
        {
            road.IsFTUEComplete = true;
            road.SaveRankUpTime();
        }
        Refresh(road.CachedStateOnXPRoadVisited.StepIndex);
        _show.Play(() => PlayNewProgress(isFirstVisit && road.CompletedSteps.Count == 0));
        TrackingHelper.TrackXPScreenOpen();
    }

    /// <summary>Closes the leaderboard or, if that is not open, the screen.</summary>
    public override void GoBack()
    {
        if (_leaderboard.Object.IsActive)
            _leaderboard.Hide(instant: false);
        else
            base.GoBack();
    }

    protected override void OnUpdate()
    {
        if (!IsOpen)
            return;
        var step = _steps.GetRewardStepView(_road.Get().CurrentStep.Index);
        var offset =
            _steps.CanvasToLocal(step.CanvasCentre) - _steps.CanvasToLocal(_steps.CanvasCentre);
        _findStepButton.Object.IsActive =
            MathF.Abs(offset.Y) > (_steps.Height - XPRoadStepView.StepHeight) / 2;
        _findStepButton.ContentPanel.Object.LocalDegreesAboutZ = offset.Y > 0 ? 90 : -90;
    }

    async Task PlayNewProgress(bool showsWholeRoad)
    {
        var road = _road.Get();
        var seen = road.CachedStateOnXPRoadVisited;
        if (seen.StepIndex == road.Model.LastStep.Index && road.CompletedSteps.Count == 0)
        {
            // The player has already seen the last step, so there is no progress to animate.
            Finish();
            await _show.Pause(Clock.Delta);
            _ = _steps.CentreOn(CurrentStepView, seconds: 0);
            return;
        }
        var (before, now) = (seen.XpBalance, road.CurrentXpBalance);
        var (from, to) = (seen.TotalProgress, road.TotalProgress);
        ShowExperience(before, from);
        _skipButton.Object.IsActive = showsWholeRoad || road.CompletedSteps.Count > 0;
        await _show.Pause(Clock.Delta);
        if (showsWholeRoad)
        {
            _steps.NormalizedPosition = Vector2.UnitY;
            await _show.Pause(SecondsBeforeTour);
            await _show.WaitFor(_steps.CentreOn(CurrentStepView, TourSeconds));
        }
        else
            _ = _steps.CentreOn(_steps.GetRewardStepView(seen.StepIndex), seconds: 0);
        if (now != before)
        {
            Feedback.Play("XP_Fillbar");
            Feedback.Vibrate(FillSeconds);
            _ = _steps.CentreOn(CurrentStepView, FillSeconds);
        }
        await _show.WaitFor(
            Tweens
                .FromTo(0, 1, FillSeconds, share =>
                    ShowExperience(Maths.Lerp(before, now, share), Maths.Lerp(from, to, share))
                )
                .WithTarget(_currentRank)
                .On(TimeSource.Unscaled)
        );
        if (road.CompletedSteps.Count > 0)
            UIController
                .OpenPopup<XPRoadRankUpPopupView>()
                ?.Show(road, road.Model.Steps[seen.StepIndex], CurrentStepView, Finish);
        else
            Finish();
    }

    /// <summary>Shows the current progress. If nothing is left to claim, it is saved as seen and not animated again.</summary>
    void Finish()
    {
        var road = _road.Get();
        _skipButton.Object.IsActive = false;
        Refresh(road.CurrentStep.Index);
        ShowExperience(road.CurrentXpBalance, road.TotalProgress);
        if (road.CompletedSteps.Count > 0)
            return;
        road.CachedStateOnXPRoadVisited.Update();
        road.CachedStateOnHomeVisited.Update();
    }

    void Refresh(int stepIndex)
    {
        var model = _road.Get().Model;
        var step = model.Steps[stepIndex];
        _currentRank.Show(step);
        _steps.SetData(model, step);
    }

    void ShowExperience(float xp, float roadFraction)
    {
        _currentRank.ShowExperience(_road.Get().Model, (int)xp);
        _steps.SetProgress(roadFraction);
    }

    XPRoadStepView CurrentStepView => _steps.GetRewardStepView(_road.Get().CurrentStep.Index);

    void ScrollToCurrentStep() => _steps.CentreOn(CurrentStepView, ScrollSeconds);

    void ShowLeaderboard() => _leaderboard.Show(_road.Get());
}
