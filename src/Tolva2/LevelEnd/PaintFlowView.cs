using Tolva2.ArenaItems;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The bar of the match, which comes over from there. Its paint runs out of its end into the country, drop by drop.</summary>
public sealed class PaintFlowView : Element
{
    const float DropsPerSecond = 45;
    const float SourceRadius = 22;

    ParticleEmitter _drops = null!;
    ILevelProgressView? _bar;

    /// <summary>The share of the arena that has not run out yet.</summary>
    public float Left { get; private set; }

    public static PaintFlowView Make()
    {
        var view = New<PaintFlowView>("Paint");
        view._drops = new SceneObject("Drops", view.Object).Add(
            new ParticleEmitter
            {
                ParticleSettings = new(ParticleSprites.PaintDrop)
                {
                    Size = (22, 50),
                    Speed = (60, 320),
                    LifetimeSeconds = (0.4f, 0.7f),
                    SizeOverLife = new((0, 0), (0.2f, 1), (1, 0.7f)),
                },
                ParticlesPerSecond = DropsPerSecond,
                Loops = true,
                IsEmissionEnabled = false,
                Shape = EmissionShape.Circle(SourceRadius),
                TimeSource = TimeSource.Unscaled,
            }
        );
        return view;
    }

    /// <summary>The bar shows what the match has painted, and the prizes that hang on it.</summary>
    /// <param name="colour">Of the paint, as it will be seen in the country.</param>
    public void ShowBar(LevelEndModel model, Colour colour)
    {
        Left = model.FillAmount;
        _drops.RandomStartColours = new(colour, colour.Lighter(0.5f));
        _bar = ServiceController.TryGet<LevelProgressController>()?.View;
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

    /// <summary>The drops set out for it, before the bar runs out: they need a moment to arrive.</summary>
    public void SendDropsTo(Element target)
    {
        _drops.Target = target.Object;
        _drops.IsEmissionEnabled = _bar is not null;
    }

    public void DrainBarTo(float remainingShare, float seconds)
    {
        Left = remainingShare;
        _drops.IsEmissionEnabled = _bar is not null && seconds > 0;
        _bar?.SetValue(remainingShare, seconds, Ease.Linear);
    }

    /// <summary>What is in the air still arrives.</summary>
    public void Stop() => _drops.IsEmissionEnabled = false;

    /// <summary>A prize leaves its place on the bar, which is the answer.</summary>
    public Element RemovePrizeIcon(GameplayMilestonesPrize prize) =>
        (_bar as GameplayMilestonesLevelProgressView)?.RemovePrizeIcon(prize) ?? this;

    public void HideBar()
    {
        Stop();
        _bar?.Hide(instantly: false);
    }

    protected override void OnUpdate()
    {
        if (_bar is not null)
            _drops.Object.Position = _bar.PostFillPosition;
    }
}
