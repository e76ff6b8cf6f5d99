using System.Globalization;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>Panel with the prize for claiming all missions of a day, and with the number of missions that are claimed.</summary>
public sealed class MissionsPrizePanelView : Element
{
    const float TextWidth = 660;
    const float PrizeSize = 190;

    /// <summary>Size at which the prize is drawn before it is scaled, so that it is sharp on the large stage too.</summary>
    const float DrawnPrizeSize = 360;

    /// <summary>Height of the title, the button and the margins while the prize is above them.</summary>
    const float UprightTextsHeight = 300;

    /// <summary>Width of the title and the stage while the prize is above the texts.</summary>
    const float UprightContentWidth = 936;

    const float TitleHeight = 110;
    const float UprightTitleHeight = 104;
    const float StageRadius = 34;

    /// <summary>Scale of the island for each unit of the stage's height.</summary>
    const float IslandScalePerHeight = 0.0016f;
    const float RaysSize = 900;

    /// <summary>
    /// How far the middle of the island is below the middle of the prize, which stands on it, as a fraction of the stage's height.
    /// </summary>
    const float IslandDrop = 0.12f;

    static readonly Colour SeaColour = "#5CCFE2";

    const float FlatHeight = PrizeSize + 70;
    const float FillSeconds = 0.3f;

    static readonly Vector2 ArrowSize = new(76, 34);

    /// <summary>The arrow disappears this far from the panel's left and right edges, because the corners are round.</summary>
    const float ArrowMargin = 70;

    /// <summary>Distance over which the arrow shrinks before it is hidden.</summary>
    const float ArrowShrinkDistance = 20;

    readonly StackPanel _panel;
    readonly ScaleToFitElement _prizeHolder;

    /// <summary>Island in the sea on which the prize stands while it is above the texts.</summary>
    readonly Element _stage;
    readonly IslandView _island = new(Island.MakeStage(Palette.Gold));

    readonly Label _title;
    readonly ProgressBar _progress;
    readonly RaisedButton _claim;
    readonly Image _arrow;

    /// <summary>Creates a panel, which <see cref="SetData"/> fills.</summary>
    /// <param name="onClick">Callback that claims the prize, or tells the player why they cannot claim it yet.</param>
    public MissionsPrizePanelView(UiKit kit, float width, Action onClick)
        : base("Prize of the Day")
    {
        _title = kit.Text("", TextStyles.Strong with { Size = 42 }, TextWidth, TitleHeight);
        _progress = kit.ProgressBar("Progress", Palette.Green, TextWidth, 62).FollowTextDirection();
        _claim = kit.Button("Collect", Palette.Green, onClick, 420, 104);
        Prize = new RewardView(kit, DrawnPrizeSize, onClick);
        _prizeHolder = new ScaleToFitElement(Prize);
        _prizeHolder.SetSize(new(PrizeSize));
        _prizeHolder.Add(_stage = MakeStage(kit));
        _stage.Object.SiblingIndex = 0; // behind the prize
        _panel = kit.HorizontalPanel(width, kit.Column(_title, _progress, _claim), _prizeHolder);
        _arrow = kit.Icon(Arrow, ArrowSize.X);
        _arrow.SetSize(ArrowSize);
        _arrow.IgnoresLayout = true;
        _panel.Add(_arrow.On(Top, y: ArrowSize.Y / 2 - 2));
        Add(_panel);
        SetSize(new(width, FlatHeight));
    }

    public MissionDayModel Day { get; private set; } = null!;

    /// <summary>Icon of the prize. When the player claims a mission, a check mark flies to it.</summary>
    public RewardView Prize { get; }

    public void SetData(MissionDayModel day)
    {
        Day = day;
        Prize.SetReward(day.Reward);
        Show(isAnimated: false);
    }

    /// <summary>Makes the panel this high, with the prize above the texts. If it is null, the prize is beside them.</summary>
    public float? UprightHeight
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            var isUpright = value is not null;
            (_panel.IsHorizontal, _panel.IsReversed) = (!isUpright, isUpright);
            _panel.ResizesToChildren = (false, !isUpright);
            _prizeHolder.SetSize(
                value is { } height
                    ? new(UprightContentWidth, height - UprightTextsHeight)
                    : new(PrizeSize)
            );
            _title.SetSize(
                isUpright
                    ? new(UprightContentWidth, UprightTitleHeight)
                    : new(TextWidth, TitleHeight)
            );
            _stage.Object.IsActive = isUpright;
            _island.On(Middle, y: -IslandDrop * _prizeHolder.Height);
            _island.Object.LocalScale = new(IslandScalePerHeight * _prizeHolder.Height);
            Prize.ShowsTile = !isUpright;
            Height = value ?? FlatHeight;
            _panel.Height = Height;
        }
    }

    /// <summary>Moves the panel below the tile of its day, as far as there is space. The arrow points to the tile.</summary>
    /// <param name="dayX">Horizontal position of the tile, relative to the middle of the available space.</param>
    public void AlignBelowDay(float dayX, float y, float availableWidth)
    {
        var scale = Object.LocalScale.X;
        var maxOffset = Math.Max(0, availableWidth - Width * scale) / 2;
        AnchoredPosition = new(Math.Clamp(dayX, -maxOffset, maxOffset), y);
        var arrowX = (dayX - AnchoredPosition.X) / scale;
        _arrow.AnchoredPosition = new(arrowX, _arrow.AnchoredPosition.Y);
        var distanceToCorner = Width / 2 - ArrowMargin - Math.Abs(arrowX);
        _arrow.Object.LocalScale = new(Math.Clamp(distanceToCorner / ArrowShrinkDistance, 0, 1));
    }

    /// <summary>Shows how many missions of the day are claimed, or that the player can claim the prize.</summary>
    public void Show(bool isAnimated)
    {
        var (done, all) = (Day.ClaimedMissionsCount, Day.Missions.Count);
        _title.Text = GetDayText(
            Day.IsClaimed || Day.IsClaimable
                ? "completed_all_missions_title"
                : "complete_all_missions_desc",
            Day
        );
        if (Day is { IsClaimed: true, Index: MissionsHelper.Sunday })
            _title.Text = GetDayText("completed_week", Day);
        _progress.Label.Text = string.Create(CultureInfo.InvariantCulture, $"{done}/{all}");
        _progress.FillTo(all == 0 ? 0 : (float)done / all, isAnimated ? FillSeconds : 0);
        _progress.Object.IsActive = !Day.IsClaimable && !Day.IsClaimed;
        _claim.Object.IsActive = Day.IsClaimable;
        Prize.SetState(
            Day.IsClaimed ? RewardState.Claimed
                : Day.IsClaimable ? RewardState.Claimable
                : RewardState.Closed,
            isAnimated && Day.IsClaimed,
            Palette.Gold
        );
        if (isAnimated && Day.IsClaimable)
            _claim.PopIn();
    }

    /// <summary>Returns a translated text that can contain the name of the day.</summary>
    internal static string GetDayText(string keySuffix, MissionDayModel day)
    {
        LocalizationParametersController.SetParameter("DAY_OF_WEEK_PARAMETER", day.DayFullString);
        return LocalizationManager.GetTranslation($"WeeklyMissions/{keySuffix}");
    }

    Element MakeStage(UiKit kit)
    {
        var stage = new Element("Stage");
        stage.FillParent();
        var sea = ControlPictures.RoundedBox(SeaColour, StageRadius);
        stage.AddBackground(sea);
        var mask = stage.Add(new Image("Mask") { Picture = sea, MasksChildren = true });
        mask.FillParent();
        mask.Add(kit.Icon(ControlPictures.LightRays, RaysSize).On(Middle));
        mask.Add(_island.On(Middle));
        stage.Object.IsActive = false;
        return stage;
    }

    static Picture Arrow =>
        Picture.GetOrMake("Arrow to Day", ArrowSize.X, ArrowSize.Y, drawing =>
            drawing.Fill(Shape.Parse("M 0 34 L 32 4 Q 38 -1 44 4 L 76 34 Z"), Colour.White)
        );
}
