using Tolva2.Debugging;
using Tolva2.Geometry;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.World;

namespace Tolva2.Presentation;

/// <summary>Dresses the arena: a shore around it, a rail, and what grows there. So far only testers see that.</summary>
public sealed class GameplayDecorationsView : Component, IService, IDebuggable
{
    /// <summary>Outwards from the frontier.</summary>
    const float ShoreMiddle = 1.9f;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();

    ShoreView _shore = null!;
    ShoreThingsView _things = null!;

    /// <summary>By a tester; otherwise it is as on the continent of the country.</summary>
    GameplayDecorationsVariantId? _forced;

    bool IsShown => _shore.Enabled;

    GameplayDecorationsVariantId Variant =>
        _forced
        ?? _world.Get().CurrentPlayerPlayingCountry?.Continent?.DecorationsVariant
        ?? GameplayDecorationsVariantId.Standard;

    public void OnServiceInitialize()
    {
        _shore = Object.Add(new ShoreView { Enabled = false });
        _things = Object.Add(new ShoreThingsView { Enabled = false });
        EventBus.PlaygroundRegenerated += GenerateDecorations;
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Arena Decorations");
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField(
            "Show Decorations",
            IsShown,
            isShown => Show(isShown, forced: null),
            () => IsShown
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

    void Show(bool isShown, GameplayDecorationsVariantId? forced)
    {
        _forced = forced;
        _shore.Enabled = _things.Enabled = isShown;
        GenerateDecorations();
    }

    void GenerateDecorations()
    {
        if (!IsShown)
            return;
        var arena = _playground.Get();
        var assets = GameplayDecorationsAssets.Of(Variant);
        _shore.Show(arena.Points, assets);
        _things.Clear();
        var shore = CountrySmoother.Grow(arena.Points, ShoreMiddle);
        foreach (var group in assets.Decorations)
            Place(group, arena, shore);
        _things.Sort();
    }

    /// <summary>Walks along the shore, and leaves things here and there. In a narrow bay there is no room for them.</summary>
    void Place(SpotsGroup group, PlaygroundView arena, Vector2[] shore)
    {
        var space = group.Space.Pick(Dice.Effects);
        for (var i = 1; i < shore.Length; i++)
        {
            space -= Vector2.Distance(shore[i - 1], shore[i]);
            if (space > 0)
                continue;
            space = group.Space.Pick(Dice.Effects) / group.Weight;
            var outwards = Vector2.Normalize(shore[i] - arena.Points[i]);
            var place = shore[i] + outwards * group.Aside.Pick(Dice.Effects);
            if (IsClear(arena, place))
                _things.Add(group, place, group.Scale.Pick(Dice.Effects));
        }
    }

    bool IsClear(PlaygroundView arena, Vector2 place)
    {
        for (var turn = 0; turn < 360; turn += 45)
            if (arena.IsPositionInside(place + Maths.Direction(turn)))
                return false;
        return _things.IsFree(place);
    }
}
