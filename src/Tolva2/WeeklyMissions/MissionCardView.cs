using System.Globalization;
using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Missions;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>Base class for a card that shows a mission, its progress and its prize. The player can replace the mission.</summary>
public abstract class MissionCardView : Element
{
    public const float CardHeight = 176;

    protected const float FadeSeconds = 0.2f;
    protected const float ClaimWidth = 270;

    /// <summary>Distance from the card's left edge to the middle of the icon.</summary>
    protected const float IconX = 92;

    /// <summary>Position of the middle of the buttons, relative to the card's right edge.</summary>
    protected const float ButtonX = -ClaimWidth / 2 - 24;

    const float ReplaceButtonSize = 84;

    /// <summary>Size of the tile behind the icon.</summary>
    const float TileSize = 136;
    const float TileOffsetY = 5;

    /// <summary>How much larger icon and title are on a card that is much higher than <see cref="CardHeight"/>.</summary>
    const float MaxIconScale = 1.15f;
    const float MaxTitleScale = 1.12f;

    const float TitleHeight = 88;
    const float TitleY = 33;
    const float ProgressY = -46;
    const float TextWidth = 484;
    const float TextX = 188 + TextWidth / 2;
    const float TurnSeconds = 0.5f;

    static readonly Colour TileColour = "#A9CDFF";

    static readonly TextStyle TitleStyle = TextStyles.Strong with
    {
        Size = 34,
        Align = TextAlign.Start,
    };

    static readonly TextStyle ClaimStyle = TextStyles.On(Palette.Green, 32) with
    {
        InCapitals = true,
    };

    readonly Image _tile;
    readonly Label _title;
    readonly ProgressBar _progress;
    readonly CurrencyLabel _prize;
    readonly CurrencyLabel _claimPrize;
    readonly Element _question;
    readonly Element _keep;

    protected MissionCardView(UiKit kit, float width)
        : base("Mission")
    {
        SetSize(new(width, CardHeight));
        var body = kit.Icon(ControlPictures.Panel(Colour.White, 40), CardHeight);
        Add(body);
        body.FillParent();
        var front = MissionContent = kit.Layers();
        Add(front);
        front.FillParent();
        var tile = ControlPictures.Cell(TileColour, 32);
        front.Add(_tile = kit.Icon(tile, TileSize).On(new(0, 0.5f), IconX, TileOffsetY));
        front.Add(Icon = kit.Icon(Icons.CheckMark, 112).On(new(0, 0.5f), IconX, 6));
        front.Add(
            _title = kit.Text("", TitleStyle, TextWidth, TitleHeight)
                .On(new(0, 0.5f), TextX, TitleY)
        );
        front.Add(
            _progress = kit.ProgressBar("Progress", Palette.PlayerBlue, TextWidth, 48)
                .FollowTextDirection()
                .On(new(0, 0.5f), TextX, ProgressY)
        );
        _prize = kit.CurrencyLabel(38);
        front.Add(
            PrizeAndReplaceButton = ArrangePrizeAndReplaceButton(kit).On(new(1, 0.5f), ButtonX, 6)
        );
        var claim = new RaisedButton("Collect", new(ClaimWidth, 120), Palette.Green, Claim).With(
            kit.Text("Collect", ClaimStyle)
        );
        claim.ContentPanel.IsHorizontal = false;
        claim.ContentPanel.Spacing = 0;
        claim.With(_claimPrize = kit.CurrencyLabel(34));
        front.Add(ClaimButton = claim.On(new(1, 0.5f), ButtonX, 6));
        _keep = kit.IconButton("CancelReplace", Icons.Cross, Palette.Danger, CancelReplace, 96);
        Add(_question = ArrangeReplaceConfirmation(kit));
    }

    /// <summary>The visible label with the prize. If the mission is completed, it is on the claim button.</summary>
    public CurrencyLabel Prize => ClaimButton.Object.IsActive ? _claimPrize : _prize;

    /// <summary>
    /// Everything on the card. It is hidden while the card asks whether to replace the mission, so that arrow keys cannot move
    /// the focus to it.
    /// </summary>
    protected Element MissionContent { get; }

    protected Image Icon { get; }

    protected RaisedButton ClaimButton { get; }

    /// <summary>The prize and the button that replaces the mission. Hidden when the mission is completed.</summary>
    protected Element PrizeAndReplaceButton { get; }

    /// <summary>Makes the card higher than <see cref="CardHeight"/>, with a larger icon and title.</summary>
    public void Enlarge(float height)
    {
        Height = height;
        var scale = height / CardHeight;
        _tile.Object.LocalScale = Icon.Object.LocalScale = new(Math.Min(scale, MaxIconScale));
        _title.Style = TitleStyle with { Size = TitleStyle.Size * Math.Min(scale, MaxTitleScale) };
        _title.Height = TitleHeight * scale;
        _title.AnchoredPosition = _title.AnchoredPosition with { Y = TitleY * scale };
        _progress.AnchoredPosition = _progress.AnchoredPosition with { Y = ProgressY * scale };
    }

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
        // Pale, so that the button beside a full bar stands out.
        _progress.SetFillColour(
            mission.IsCompleted ? Palette.Green.Lighter(0.55f) : Palette.PlayerBlue
        );
        showPrize(_prize);
        showPrize(_claimPrize);
        ClaimButton.Object.IsActive = mission.IsCompleted;
        PrizeAndReplaceButton.Object.IsActive = !mission.IsCompleted;
        CancelReplace();
    }

    protected void CancelReplace() =>
        (_question.Object.IsActive, MissionContent.Object.IsActive) = (false, true);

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

    StackPanel ArrangePrizeAndReplaceButton(UiKit kit)
    {
        var open = kit.Row(_prize, MakeReplaceButton(kit));
        open.Spacing = 20;
        return open.FollowTextDirection();
    }

    /// <summary>Makes a pale button, because there is one on every card.</summary>
    RaisedButton MakeReplaceButton(UiKit kit)
    {
        var icon = kit.Icon(ReplaceIcon, ReplaceButtonSize * 0.72f);
        icon.Tint = Palette.PlayerBlue.Darker(0.2f);
        return new RaisedButton(
            "Replace",
            new(ReplaceButtonSize),
            Palette.PlayerBlue,
            ShowReplaceConfirmation
        )
        {
            IsCalm = true,
        }.With(icon);
    }

    Element ArrangeReplaceConfirmation(UiKit kit)
    {
        var question = new Element("Question");
        question.FillParent();
        var row = kit.Row(
            kit.Text("WeeklyMissions/replace", TextStyles.Strong, 440, 110),
            kit.Button("ChangeMission", Palette.Green, Replace, 320, 124)
                .With(RvOrSkipitIconView.MakeIcon(kit, 72)),
            _keep
        );
        question.Add(row.FollowTextDirection().On(Middle, y: 6));
        return question;
    }

    void ShowReplaceConfirmation()
    {
        (_question.Object.IsActive, MissionContent.Object.IsActive) = (true, false);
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
