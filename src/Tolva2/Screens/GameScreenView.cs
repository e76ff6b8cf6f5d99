using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>What lies over a running match.</summary>
public sealed partial class GameScreenView : UIScreenView
{
    const float BestSeconds = 0.2f;

    readonly CachedService<LevelProgressController> _levelProgress = new();
    readonly CachedService<FlyingTextController> _flyingTexts = new();

    bool _isHidden;

    /// <summary>Where things of a match place themselves on the screen, from side to side of the window.</summary>
    public WindowFrame ScreenRect { get; private set; } = null!;

    /// <summary>Others show their banners here.</summary>
    public GameplayNotificationController GameplayNotificationController { get; internal set; } =
        null!;

    /// <summary>Switched on and off with the screen, in this order.</summary>
    internal IReadOnlyList<Activable> Enableables { get; set; } = [];

    static float BestScore => ServiceController.Get<StatisticsController>().Model.BestScore;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(!_isHidden, transitionParams);
        ServiceController.TryGet<HeaderView>()?.Hide();
        PrepareLevelProgress(_levelProgress.Get().View);
        UAHideGamePlayUI(_isHidden);
        foreach (var part in Enableables)
            part.Activate();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        if (_flyingTexts.TryGet() is { } flyingTexts)
            flyingTexts.FlyingTextTriggered -= OnFlyingText;
        foreach (var part in Enableables)
            part.Deactivate();
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Hides everything but the match, for those who film it.</summary>
    public void UAHideGamePlayUI(bool hide)
    {
        _isHidden = hide;
        Content.Alpha = hide ? 0 : 1;
        if (hide)
            _levelProgress.Get().Hide(instantly: true);
        else
            _levelProgress.Get().Show(instantly: true);
    }

    /// <summary>The mark of the best score moves on while the player beats it. Quests have their own aim.</summary>
    void PrepareLevelProgress(ILevelProgressView bar)
    {
        bar.SetSkin(ServiceController.Get<SkinController>().GetCurrentSkin());
        bar.SetRect(LevelProgressViewType.Gameplay);
        bar.Show(instantly: false);
        if (ServiceController.TryGet<WorldQuestController>() is { IsQuestBeingPlayedNow: true })
        {
            bar.SetBest(0, 0);
            return;
        }
        bar.SetBest(BestScore, 0);
        if (BestScore > bar.BestMinMaxVisibleRange.Min && _flyingTexts.TryGet() is { } texts)
            texts.FlyingTextTriggered += OnFlyingText;
    }

    void OnFlyingText(FlyingTextData text)
    {
        if (text.Type == GameplayFlyingTextType.PercentageGain)
            _levelProgress.Get().View.SetBest(BestScore, BestSeconds);
    }
}
