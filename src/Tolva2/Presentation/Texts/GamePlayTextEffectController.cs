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
        if (IsShowing && _currentModel is { IsInterruptable: false } && model.IsInterruptable)
            return;
        _currentModel = model;
        ScreenView.Show(model);
        _flyingTexts.TryGet()?.GiveWay();
    }

    public void ForceStop() => ScreenView.ResetView();
}
