namespace Tolva2.Presentation;

/// <summary>Shows one headline at a time.</summary>
public sealed class GamePlayTextEffectController : IService
{
    readonly CachedService<FlyingTextController> _flyingTexts = new();

    GamePlayTextEffectModel? _currentModel;

    public required GamePlayTextEffectView ScreenView { get; init; }

    public bool IsShowing => ScreenView.IsShowing;

    public void ShowTextEffect(GamePlayTextEffectModel model)
    {
        if (_flyingTexts.TryGet() is { IsToastsRepositioning: true } flyingTexts)
            flyingTexts.ForceHideAll();
        if (IsShowing && _currentModel is { IsInterruptable: false } && model.IsInterruptable)
            return;
        _currentModel = model;
        ScreenView.Show(model);
    }

    public void ForceStop() => ScreenView.ResetView();
}
