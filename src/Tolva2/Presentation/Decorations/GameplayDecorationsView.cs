using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.World;

namespace Tolva2.Presentation;

/// <summary>Draws a shore with a rail, plants and rocks around the arena. Only the debug menu can turn this on.</summary>
public sealed class GameplayDecorationsView : Component, IService, IDebuggable
{
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();

    readonly ShoreView _shore = new() { Enabled = false };

    /// <summary>Landscape chosen in the debug menu, or null for that of the continent on which the match takes place.</summary>
    GameplayDecorationsVariantId? _debugVariant;

    bool AreDecorationsShown => _shore.Enabled;

    GameplayDecorationsVariantId Variant =>
        _debugVariant
        ?? _world.Get().CurrentPlayerPlayingCountry?.Continent?.DecorationsVariant
        ?? GameplayDecorationsVariantId.Standard;

    public void OnServiceInitialize()
    {
        Object.Add(_shore);
        EventBus.PlaygroundRegenerated += GenerateDecorations;
        ServiceController.Get<TolvaDebugger>().Add(this, "Arena Decorations");
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField(
            "Show Decorations",
            AreDecorationsShown,
            isShown => Show(isShown, debugVariant: null),
            () => AreDecorationsShown
        );
        group.EnumField(
            "Target Biome",
            Variant,
            variant => Show(isShown: true, variant),
            () => Variant
        );
    }

    protected override void OnDestroyed()
    {
        EventBus.PlaygroundRegenerated -= GenerateDecorations;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    void Show(bool isShown, GameplayDecorationsVariantId? debugVariant)
    {
        _debugVariant = debugVariant;
        _shore.Enabled = isShown;
        GenerateDecorations();
    }

    void GenerateDecorations()
    {
        if (!AreDecorationsShown)
            return;
        _shore.Show(_playground.Get().Points, GameplayDecorationsAssets.GetVariant(Variant));
    }
}
