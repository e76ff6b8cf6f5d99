using System.Globalization;
using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Missions;
using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>Base class for a card that shows a mission, its progress and its prize. The player can replace the mission.</summary>
public abstract class MissionCardView : StackPanel
{
    protected const float FadeSeconds = 0.2f;

    const float IconWidth = 144;
    const float SideWidth = 270;
    const float TurnSeconds = 0.5f;

    static readonly TextStyle TitleStyle = TextStyles.Strong with
    {
        Size = 34,
        Align = TextAlign.Start,
    };

    readonly Label _title;
    readonly ProgressBar _progress;
    readonly CurrencyLabel _prize;
    readonly CurrencyLabel _claimPrize;

    /// <summary>
    /// Everything on the card. It is hidden while the card asks whether to replace the mission, so that arrow keys cannot move
    /// the focus to it.
    /// </summary>
    readonly Element _content;
    readonly Element _question;
    readonly Element _keep;

    protected MissionCardView(UiKit kit, float width)
        : base("Mission")
    {
        var textWidth = width - IconWidth - SideWidth - 112;
        IconColumn = kit.Column(Icon = kit.Icon(Icons.CheckMark, 112));
        IconColumn.ResizesToChildren = (false, true);
        IconColumn.Width = IconWidth;
        ClaimButton = kit.Button("Collect", Palette.Green, Claim, SideWidth, 112)
            .With(_claimPrize = kit.CurrencyLabel(34));
        ClaimButton.ContentPanel.IsHorizontal = false;
        ClaimButton.ContentPanel.Spacing = 0;
        PrizeAndReplaceButton = kit.Row(
                _prize = kit.CurrencyLabel(38),
                kit.IconButton("Replace", ReplaceIcon, Palette.Quiet, AskWhetherToReplace, 84)
            )
            .FollowTextDirection();
        Side = kit.Row(PrizeAndReplaceButton, ClaimButton);
        Side.ResizesToChildren = (false, false);
        Side.SetSize(new(SideWidth, 112));
        var text = kit.Column(
            _title = kit.Text("", TitleStyle, textWidth, 88),
            _progress = kit.ProgressBar("Progress", Palette.PlayerBlue, textWidth, 48)
                .FollowTextDirection()
        );
        text.Spacing = 4;
        Add(_content = kit.HorizontalPanel(width, IconColumn, text, Side));
        Add(
            _question = kit.HorizontalPanel(
                width,
                kit.Text("WeeklyMissions/replace", TextStyles.Strong, 440, 140),
                kit.Button("ChangeMission", Palette.Green, Replace, 320, 124)
                    .With(RvOrSkipitIconView.MakeIcon(kit, 72)),
                _keep = kit.IconButton("CancelReplace", Icons.Cross, Palette.Danger, CancelReplace)
            )
        );
    }

    /// <summary>The visible label with the prize. If the mission is completed, it is on the claim button.</summary>
    public CurrencyLabel Prize => ClaimButton.Object.IsActive ? _claimPrize : _prize;

    protected Image Icon { get; }

    protected StackPanel IconColumn { get; }

    protected RaisedButton ClaimButton { get; }

    /// <summary>The prize and the button that replaces the mission. Hidden when the mission is completed.</summary>
    protected Element PrizeAndReplaceButton { get; }

    /// <summary>Contains what is at the end of the card: the prize or the button that claims it.</summary>
    protected StackPanel Side { get; }

    protected abstract void Claim();

    /// <summary>Called when the player has confirmed that they want another mission.</summary>
    protected abstract void Replace();

    protected void Show(
        Picture icon,
        string description,
        MissionProgress mission,
        Action<CurrencyLabel> showPrize
    )
    {
        Icon.Picture = icon;
        _title.Text = description;
        _progress.SetFillFraction(mission.ProgressVisual);
        _progress.Label.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{mission.CurrentVisual}/{mission.TargetVisual}"
        );
        _progress.SetFillColour(mission.IsCompleted ? Palette.Green : Palette.PlayerBlue);
        showPrize(_prize);
        showPrize(_claimPrize);
        ClaimButton.Object.IsActive = mission.IsCompleted;
        PrizeAndReplaceButton.Object.IsActive = !mission.IsCompleted;
        CancelReplace();
    }

    protected void CancelReplace() =>
        (_question.Object.IsActive, _content.Object.IsActive) = (false, true);

    /// <summary>Turns the card over. Calls showOtherSide halfway, to show another mission.</summary>
    protected void FlipCard(Action showOtherSide)
    {
        // Until the card is half turned, the button that replaces the mission is visible. A second click would pay again.
        IsInteractive = false;
        Feedback.Play("MissionReplace");
        Feedback.Play(HapticGroups.UiSmallImpact);
        var isTurned = false;
        Tweens
            .FromTo(0, 1, TurnSeconds, UpdateFlip)
            .Ease(Ease.InOutSine)
            .WithTarget(this)
            .On(TimeSource.Unscaled);

        void UpdateFlip(float fraction)
        {
            Object.LocalScale = new(MathF.Abs(MathF.Cos(fraction * MathF.PI)), 1, 1);
            if (fraction < 0.5f || isTurned)
                return;
            isTurned = IsInteractive = true;
            showOtherSide();
        }
    }

    void AskWhetherToReplace()
    {
        _question.Object.IsActive = true;
        _content.Object.IsActive = false;
        MenuFocus.SetDefaultFocus(_keep);
        _question.PopIn(FadeSeconds);
    }

    static Picture ReplaceIcon => Picture.GetOrMake("Icon Other", 100, 100, drawing =>
        {
            drawing.Stroke(Shape.Parse("M 24 46 A 27 27 0 0 1 72 34"), Colour.White, 12);
            drawing.Fill(Shape.Polygon(new(60, 42), new(86, 46), new(80, 18)), Colour.White);
            drawing.Stroke(Shape.Parse("M 76 54 A 27 27 0 0 1 28 66"), Colour.White, 12);
            drawing.Fill(Shape.Polygon(new(40, 58), new(14, 54), new(20, 82)), Colour.White);
        });
}
