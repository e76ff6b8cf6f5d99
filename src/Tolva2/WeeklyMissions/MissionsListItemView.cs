using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>Card for a mission of the current day. It is removed when the player has claimed the mission.</summary>
public sealed class MissionsListItemView : MissionCardView
{
    const float AppearSeconds = 0.3f;

    /// <summary>Seconds before the check mark flies away, so that the player first sees the coins fly.</summary>
    const float CheckmarkDelay = 0.8f;
    const float FlightSeconds = 0.5f;
    const float CheckmarkSize = 150;

    readonly MissionsScreenView _screen;

    public MissionsListItemView(UiKit kit, MissionsScreenView screen, float width)
        : base(kit, width) => _screen = screen;

    public MissionInstanceModel Mission { get; private set; } = null!;

    /// <summary>Whether the mission is claimed, so that the card is removed after all running animations.</summary>
    public bool IsPendingRemoval { get; private set; }

    public void SetData(MissionInstanceModel mission)
    {
        Mission = mission;
        Show(
            MissionIcons.GetIcon(mission.Mission.Metric),
            mission.GetDescription(),
            mission,
            prize => prize.Show(mission.PrizeCurrency ?? default)
        );
    }

    public void Appear(float delay)
    {
        Alpha = 0;
        Object.LocalScale = new(0.1f);
        this.FadeTo(1, FadeSeconds).Delay(delay);
        this.GrowTo(1, AppearSeconds, Ease.OutBack)
            .Delay(delay)
            .OnComplete(static () => Feedback.Play("MissionAppearance"));
    }

    /// <summary>Lets a check mark fly from the card to the target, and fades out the card. Its place stays empty.</summary>
    public async Task FlyCheckmarkTo(Element target)
    {
        IsPendingRemoval = true;
        ClaimButton.Object.IsActive = false;
        var kit = new UiKit();
        var mark = kit.Icon(Icons.CheckMark, CheckmarkSize);
        var frame = kit.FullWidthLayers(mark);
        _screen.Content.Add(frame);
        mark.Position = ClaimButton.Position;
        _ = mark.PopIn();
        Feedback.Play("MissionCompleted");
        if (!await Wait.Seconds(CheckmarkDelay, TimeSource.Unscaled).CancelIfDestroyed(this))
            return;
        _ = this.FadeTo(0, FadeSeconds);
        await mark.FlyTo(target, bendFraction: 0.2f, FlightSeconds);
        frame.Object.Destroy();
        if (!target.IsAlive())
            return;
        Tweens.Kill(target, complete: true);
        _ = target.PunchScale(0.3f, seconds: FadeSeconds).On(TimeSource.Unscaled);
    }

    protected override void Claim() => _screen.Claim(this);

    protected override void Replace() => _screen.Replace(this, other =>
        {
            if (other is null)
                CancelReplace();
            else
                FlipCard(() => SetData(other));
        });
}
