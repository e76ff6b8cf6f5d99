namespace Tolva2.Presentation;

/// <summary>Shows headlines during a match, one at a time, and makes room for them among the small flying texts.</summary>
public sealed class GamePlayTextEffectController : IService
{
    readonly CachedService<FlyingTextController> _flyingTexts = new();

    GamePlayTextEffectModel? _currentModel;
    float _suppressedUntil;

    public required GamePlayTextEffectView ScreenView { get; init; }

    public bool IsShowing => ScreenView.IsShowing;

    public void ShowTextEffect(GamePlayTextEffectModel model)
    {
        if (Clock.UnscaledTime < _suppressedUntil)
            return;
        if (IsShowing && _currentModel is { IsInterruptable: false } && model.IsInterruptable)
            return;
        _currentModel = model;
        ScreenView.Show(model);
        if (_flyingTexts.Get().IsToastsRepositioning)
            _flyingTexts.Get().ForceHideAll();
    }

    /// <summary>Hides the current headline and ignores new ones for a time, to make room for another announcement.</summary>
    public void SuppressHeadlines(float seconds)
    {
        ForceStop();
        _suppressedUntil = Clock.UnscaledTime + seconds;
    }

    public void ForceStop() => ScreenView.StopAndHide();
}
