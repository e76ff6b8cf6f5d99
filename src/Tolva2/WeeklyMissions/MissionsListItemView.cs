using System.Globalization;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.WeeklyMissions;

/// <summary>A mission of the day: what to do, how far it is, and what it brings. One that is not liked can be replaced.</summary>
public sealed class MissionsListItemView : Element
{
    public const float CardHeight = 196;

    const float TextWidth = 470;
    const float ClaimWidth = 270;
    const float LeastShare = 0.06f;
    const float TurnSeconds = 0.5f;
    const float GoneSeconds = 0.2f;
    const float AppearSeconds = 0.3f;

    /// <summary>The player sees the coins leave first.</summary>
    const float SecondsToPay = 0.8f;
    const float FlightSeconds = 0.5f;
    const float MarkSize = 150;

    MissionsScreenView _screen = null!;
    Image _icon = null!;
    Label _title = null!;
    Bar _progress = null!;
    Amount _prize = null!;
    Amount _claimPrize = null!;
    Element _open = null!;
    PressButton _claim = null!;
    Element _question = null!;

    public MissionInstanceModel Mission { get; private set; } = null!;

    /// <summary>Where the prize is seen.</summary>
    public Element Prize => _claim.Object.IsActive ? _claimPrize : _prize;

    /// <summary>It was claimed, and leaves its place when all claims have been seen.</summary>
    public bool IsLeaving { get; private set; }

    public static MissionsListItemView Make(Kit kit, MissionsScreenView screen, float width)
    {
        var card = New<MissionsListItemView>("Mission");
        card._screen = screen;
        card.SetSize(new(width, CardHeight));
        var body = kit.Icon(Surface.Panel(Colour.White, 40), CardHeight);
        card.Add(body);
        body.Stretch();
        var rightX = -ClaimWidth / 2 - 24;
        card.Add(card._icon = kit.Icon(Icons.Check, 124).On(new(0, 0.5f), 96, 6));
        card.Add(
            card._title = kit.Text("", Lettering.Strong with { Size = 38 }, TextWidth, 92)
                .On(new(0, 0.5f), 180 + TextWidth / 2, 44)
        );
        card.Add(
            card._progress = kit.Bar("Progress", Palette.You, TextWidth, 52)
                .On(new(0, 0.5f), 180 + TextWidth / 2, -38)
        );
        card.Add(card._open = card.MakeOpen(kit).On(new(1, 0.5f), rightX, 6));
        card._claim = kit.Button(
            "Collect",
            Palette.Gain,
            () => screen.Claim(card),
            ClaimWidth,
            140
        );
        card._claim.Face.IsRow = false;
        card._claim.Face.Spacing = 0;
        card._claim.With(card._claimPrize = kit.Amount(34));
        card.Add(card._claim.On(new(1, 0.5f), rightX, 6));
        card.Add(card._question = card.MakeQuestion(kit));
        return card;
    }

    public void SetData(MissionInstanceModel mission)
    {
        Mission = mission;
        _icon.Picture = MissionIcons.Of(mission.Mission.Metric);
        _title.Text = mission.GetDescription();
        _progress.SetShare(
            mission.ProgressVisual > 0 ? Math.Max(mission.ProgressVisual, LeastShare) : 0
        );
        _progress.Label.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{mission.CurrentVisual}/{mission.TargetVisual}"
        );
        _progress.SetColour(mission.IsCompleted ? Palette.Gain : Palette.You);
        var prize = mission.PrizeCurrency ?? default;
        _prize.Show(prize);
        _claimPrize.Show(prize);
        _claim.Object.IsActive = mission.IsCompleted;
        _open.Object.IsActive = !mission.IsCompleted;
        CancelReplace();
    }

    /// <summary>The card of the day comes up.</summary>
    public void Appear(float delay)
    {
        Alpha = 0;
        Object.LocalScale = new(0.1f);
        this.FadeTo(1, GoneSeconds).Delay(delay);
        this.GrowTo(1, AppearSeconds, Ease.OutBack)
            .Delay(delay)
            .OnComplete(static () => Feedback.Play("MissionAppearance"));
    }

    /// <summary>Leaves an empty place behind, while a tick flies to the prize of the day.</summary>
    public async Task FlyTo(Element target)
    {
        (IsLeaving, _claim.Object.IsActive) = (true, false);
        var mark = new Kit().Icon(Icons.Check, MarkSize);
        _screen.Content.Add(mark);
        mark.Position = _claim.Position;
        _ = mark.PopIn();
        Feedback.Play("MissionCompleted");
        if (!await Wait.Seconds(SecondsToPay, Pace.Unscaled).WhileAlive(this))
            return;
        _ = this.FadeTo(0, GoneSeconds);
        await mark.FlyTo(target, bend: 0.2f, FlightSeconds);
        mark.Object.Destroy();
        if (!target.IsAlive())
            return;
        Tweens.Kill(target, complete: true);
        _ = target.Punch(0.3f, seconds: GoneSeconds).On(Pace.Unscaled);
    }

    Element MakeOpen(Kit kit)
    {
        var open = kit.Row(
            _prize = kit.Amount(38),
            kit.IconButton("Replace", Other, Palette.You, AskToReplace, 84)
        );
        open.Spacing = 20;
        return open;
    }

    /// <summary>Covers the card while it asks.</summary>
    Element MakeQuestion(Kit kit)
    {
        var question = New<Element>("Question");
        question.SetSize(Size);
        var body = kit.Icon(Surface.Panel(Colour.White, 40), CardHeight);
        question.Add(body);
        body.Stretch();
        var row = kit.Row(
            kit.Text("WeeklyMissions/replace", Lettering.Strong, 440, 110),
            kit.Button("ChangeMission", Palette.Gain, Replace, 320, 124)
                .With(RvOrSkipitIconView.Make(kit, 72)),
            kit.IconButton("CancelReplace", Icons.Cross, Palette.Danger, CancelReplace, 96)
        );
        question.Add(row.On(Middle, y: 6));
        return question;
    }

    void AskToReplace()
    {
        _question.Object.IsActive = true;
        _question.PopIn(GoneSeconds);
    }

    void CancelReplace() => _question.Object.IsActive = false;

    void Replace() => _screen.Replace(this, other =>
        {
            if (other is null)
                CancelReplace();
            else
                TurnOver(other);
        });

    /// <summary>The new mission is on the other side of the card.</summary>
    void TurnOver(MissionInstanceModel other)
    {
        Feedback.Play("MissionReplace");
        var isTurned = false;
        Tweens
            .Number(0, 1, TurnSeconds, Turn)
            .Ease(Ease.InOutSine)
            .WithTarget(this)
            .On(Pace.Unscaled);

        void Turn(float share)
        {
            Object.LocalScale = new(MathF.Abs(MathF.Cos(share * MathF.PI)), 1, 1);
            if (share < 0.5f || isTurned)
                return;
            isTurned = true;
            SetData(other);
        }
    }

    static Picture Other => Picture.Of("Icon Other", 100, 100, drawing =>
        {
            drawing.Line(Shape.Parse("M 24 46 A 27 27 0 0 1 72 34"), Colour.White, 12);
            drawing.Fill(Shape.Polygon(new(60, 42), new(86, 46), new(80, 18)), Colour.White);
            drawing.Line(Shape.Parse("M 76 54 A 27 27 0 0 1 28 66"), Colour.White, 12);
            drawing.Fill(Shape.Polygon(new(40, 58), new(14, 54), new(20, 82)), Colour.White);
        });
}
