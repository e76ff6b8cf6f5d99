using Tolva2.ArenaItems;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The progress bar of the match, on the screen after it. Its paint flows to the country in drops.</summary>
public sealed class PaintFlowView : Element
{
    const float DropsPerSecond = 110;
    const float SplashesPerSecond = 40;
    const float SourceRadius = 40;

    readonly ParticleEmitter _drops;

    /// <summary>Drops that splash up where the paint arrives.</summary>
    readonly ParticleEmitter _splash;
    ILevelProgressView? _bar;

    public PaintFlowView()
        : base("Paint")
    {
        _drops = MakeEmitter(
            DropsPerSecond,
            EmissionShape.Circle(SourceRadius),
            new(ParticleSprites.RimmedDrop)
            {
                Size = (36, 96),
                Speed = (60, 320),
                LifetimeSeconds = (0.4f, 0.7f),
                SizeOverLife = new((0, 0), (0.2f, 1), (1, 0.7f)),
            }
        );
        _splash = MakeEmitter(
            SplashesPerSecond,
            EmissionShape.Cone(30, directionDegrees: 90, spreadDegrees: 110),
            new(ParticleSprites.RimmedDrop)
            {
                Size = (16, 50),
                Speed = (250, 900),
                LifetimeSeconds = (0.3f, 0.7f),
                Gravity = new(0, -2400),
            }
        );
    }

    /// <summary>Share of the arena whose paint is still in the bar, from 0 to 1.</summary>
    public float Left { get; private set; }

    /// <summary>Moves the progress bar of the match to this screen. It shows the painted share and the prizes won.</summary>
    /// <param name="colour">Colour of the paint, the same as in the country.</param>
    public void ShowBar(LevelEndModel model, Colour colour)
    {
        Left = model.FillAmount;
        _drops.RandomStartColours = _splash.RandomStartColours = new(colour, colour.Lighter(0.3f));
        _bar = ServiceController.Get<LevelProgressController>().View;
        if (!model.ShowsPaintedShare)
        {
            _bar?.Hide(instantly: false);
            _bar = null;
        }
        if (_bar is null)
            return;
        _bar.SetRect(LevelProgressViewType.LevelEnd, place: this);
        _bar.SetFillColour(colour);
        _bar.SetBest(model.Best, 0);
        _bar.SetValue(Left);
        (_bar as GameplayMilestonesLevelProgressView)?.ShowOnlyWonPrizes();
        _bar.Show(instantly: false);
    }

    /// <summary>Makes drops of paint fly to the target. Start before the bar empties: the drops need time to arrive.</summary>
    public void SendDropsTo(Element target)
    {
        _drops.Target = target.Object;
        // Elements that cover the target, such as the player's character, cover the drops, too.
        _drops.Object.SetParent(target.Object);
        _drops.IsEmissionEnabled = _bar is not null;
    }

    /// <summary>Makes drops splash up from an element, until this is called with null.</summary>
    public void SplashFrom(Element? place)
    {
        _splash.IsEmissionEnabled = place is not null;
        if (place is not null)
            _splash.Object.SetParent(place.Object, keepWorldPlacement: false);
    }

    public void DrainBarTo(float remainingShare, float seconds)
    {
        Left = remainingShare;
        _bar?.SetValue(remainingShare, seconds, Ease.Linear);
    }

    /// <summary>Stops the flow of new drops. Those in the air still arrive.</summary>
    public void Stop() => _drops.IsEmissionEnabled = false;

    /// <summary>Removes all drops, for example because the player has skipped their flight.</summary>
    public void ClearDrops()
    {
        Stop();
        _drops.Clear();
    }

    /// <summary>Removes the icon of a prize from the bar and returns the icon, or null if the prize has none.</summary>
    public Element? RemovePrizeIcon(GameplayMilestonesPrize prize) =>
        (_bar as GameplayMilestonesLevelProgressView)?.RemovePrizeIcon(prize);

    /// <summary>Hides the bar until the next match.</summary>
    public void HideBar()
    {
        Stop();
        _bar?.Hide(instantly: false);
        _bar = null;
    }

    protected override void OnUpdate()
    {
        if (_bar is not null)
            _drops.Object.Position = _bar.PostFillPosition;
    }

    ParticleEmitter MakeEmitter(
        float particlesPerSecond,
        EmissionShape shape,
        ParticleSettings settings
    ) =>
        new SceneObject("Drops", Object).Add(
            new ParticleEmitter
            {
                Material = ParticleSprites.RimMaterial,
                ParticleSettings = settings,
                ParticlesPerSecond = particlesPerSecond,
                Loops = true,
                IsEmissionEnabled = false,
                Shape = shape,
                TimeSource = TimeSource.Unscaled,
            }
        );
}
