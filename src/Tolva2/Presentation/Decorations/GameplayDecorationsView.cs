using Tolva2.Debugging;
using Tolva2.Geometry;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.World;

namespace Tolva2.Presentation;

/// <summary>Draws a shore with a rail, plants and rocks around the arena. Only the debug menu can turn this on.</summary>
public sealed class GameplayDecorationsView : Component, IService, IDebuggable
{
    /// <summary>Usual distance of the decorations from the edge of the arena, in world units.</summary>
    const float ShoreDistance = 1.9f;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();

    readonly ShoreView _shore = new() { Enabled = false };
    readonly ShoreDecorationsView _decorations = new() { Enabled = false };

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
        Object.Add(_decorations);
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
        _shore.Enabled = _decorations.Enabled = isShown;
        GenerateDecorations();
    }

    void GenerateDecorations()
    {
        if (!AreDecorationsShown)
            return;
        var arena = _playground.Get();
        var assets = GameplayDecorationsAssets.GetVariant(Variant);
        _shore.Show(arena.Points, assets);
        _decorations.Clear();
        var shore = CountrySmoother.Expand(arena.Points, ShoreDistance);
        foreach (var group in assets.Decorations)
            PlaceDecorations(group, arena, shore);
        _decorations.Sort();
    }

    /// <summary>Places decorations at random along the shore, but none close to the arena or to another decoration.</summary>
    void PlaceDecorations(SpotsGroup group, PlaygroundView arena, Vector2[] shore)
    {
        var space = group.Spacing.Pick(Dice.Effects);
        for (var i = 1; i < shore.Length; i++)
        {
            space -= Vector2.Distance(shore[i - 1], shore[i]);
            if (space > 0)
                continue;
            space = group.Spacing.Pick(Dice.Effects) / group.Weight;
            var outwards = Vector2.Normalize(shore[i] - arena.Points[i]);
            var place = shore[i] + outwards * group.SeawardOffset.Pick(Dice.Effects);
            if (IsSpotFree(arena, place))
                _decorations.Add(group, place, group.Scale.Pick(Dice.Effects));
        }
    }

    bool IsSpotFree(PlaygroundView arena, Vector2 position)
    {
        for (var turn = 0; turn < 360; turn += 45)
            if (arena.IsPositionInside(position + Maths.Direction(turn)))
                return false;
        return _decorations.IsSpotFree(position);
    }
}
