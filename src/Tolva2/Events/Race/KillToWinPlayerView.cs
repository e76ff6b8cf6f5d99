using System.Globalization;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Lane for one racer in the race for the most kills. With each kill, the racer comes closer to the finish.</summary>
public sealed class KillToWinPlayerView : Element
{
    public const float RowWidth = 984;
    public const float RowHeight = 158;

    const float ProfilePictureSize = 108;
    const float SkinPictureSize = 76;

    /// <summary>Distance from the beginning of the lane to the middle of a racer without kills.</summary>
    const float StartX = 82;
    const float GoalX = 790;
    const float TrailX = 22;
    const float TrailHeight = 62;
    const float LaneHeight = 142;
    const float LaneDepth = 10;
    const float Corner = 40;
    const float CheckSize = 19;
    const float GlideSeconds = 0.3f;

    static readonly Colour Asphalt = "#4D5889";
    static readonly TextStyle CountStyle = TextStyles.Numbers with { Size = 60 };

    readonly Image _trail;
    readonly Image _profilePicture;
    readonly Image _skinPicture;
    readonly Image _crown;
    readonly Label _count;
    int _rank = -1;

    public KillToWinPlayerView(UiKit kit, KillToWinPlayerModel model)
        : base($"Racer {model.PlayerId}")
    {
        Model = model;
        SetSize(new(RowWidth, RowHeight));
        var lane = new Image("Lane") { Picture = GetLanePicture(model.IsPlayer) };
        lane.SetSize(lane.Picture.Size);
        Add(lane.On(Middle));
        var finish = new Image("Finish") { Picture = FinishLine };
        finish.SetSize(finish.Picture.Size);
        Add(finish.On(new(0, 0.5f), GoalX + ProfilePictureSize / 2, LaneDepth / 2));
        Add(_trail = new Image("Trail"));
        _trail.SetSize(new(0, TrailHeight));
        _trail.At(new(0, 0.5f), TrailX, LaneDepth / 2);
        Add(_profilePicture = kit.Icon(Icons.Crown, ProfilePictureSize).On(new(0, 0.5f), StartX));
        _profilePicture.Add(
            _skinPicture = kit.Icon(Icons.Crown, SkinPictureSize).On(Middle, y: -4)
        );
        _profilePicture.Add(_crown = kit.Icon(Icons.Crown, 74).On(Top, y: 6));
        Add(_count = kit.PlainText("", CountStyle, 100).On(new(1, 0.5f), -62, LaneDepth / 2));
        this.FollowTextDirection();
    }

    public KillToWinPlayerModel Model { get; }

    static int Goal => FeatureManager.Configuration.KillToWin.Config.Kills;

    /// <summary>Updates the row. If the player has no profile picture, their skin is shown instead.</summary>
    public void Fill()
    {
        var skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        var wearsSkin = Model.IsPlayer && !ProfileController.HasUserProfilePicture();
        _profilePicture.Picture = wearsSkin
            ? ProfilePictures.Background
            : ServiceController
                .Get<ProfileController>()
                .GetProfilePictureById(Model.ProfilePictureId);
        _skinPicture.Object.IsActive = wearsSkin;
        _skinPicture.Picture = skin.Icon;
        // Model.Colour is from the start of the race, and the player may wear another skin now.
        _trail.Picture = ControlPictures.ProgressBarFill(
            Model.IsPlayer ? skin.ZoneColor : Model.Colour,
            TrailHeight
        );
        _rank = -1;
        SetKillCount(Model.KillCount);
    }

    public void SetKillCount(float count)
    {
        var x = Maths.Lerp(StartX, GoalX, Math.Min(1, count / Goal));
        _trail.Width = x - TrailX;
        _profilePicture.AnchoredPosition = new(Fonts.IsRightToLeft ? -x : x, LaneDepth / 2);
        _count.Text = Maths.Round(count).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Moves the row to this rank in the list, where 0 is at the top. The first move is not animated.</summary>
    public void SetRank(int rank)
    {
        if (rank == _rank)
            return;
        var place = new Vector2(0, -(rank + 0.5f) * RowHeight);
        if (_rank < 0)
            this.On(Top, y: place.Y);
        else
        {
            Tweens.Kill(this);
            this.GlideTo(place, GlideSeconds);
        }
        _rank = rank;
        _crown.Object.IsActive = rank == 0;
    }

    static Picture FinishLine =>
        Picture.GetOrMake("Finish line", 2 * CheckSize, LaneHeight - LaneDepth - 16, drawing =>
        {
            drawing.Fill(Shape.Box(0, 0, drawing.Width, drawing.Height), Colour.White);
            for (var row = 0; row * CheckSize < drawing.Height; row++)
                drawing.Fill(
                    Shape.Box(row % 2 * CheckSize, row * CheckSize, CheckSize, CheckSize),
                    Palette.Ink
                );
        });

    /// <summary>Returns a lane with a dashed line. That of the player has a golden frame.</summary>
    static Picture GetLanePicture(bool isPlayer) =>
        Picture.GetOrMake(
            $"Race lane {isPlayer}",
            RowWidth,
            LaneHeight,
            drawing =>
            {
                const float dashLength = 40;
                var frame = isPlayer ? 14 : 8;
                var edge = isPlayer ? Palette.Gold : Colour.White;
                var height = LaneHeight - LaneDepth;
                var body = Shape.Box(0, 0, RowWidth, height, Corner);
                drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.35f), 10, 14);
                drawing.Fill(Shape.Box(0, LaneDepth, RowWidth, height, Corner), edge.Darker(0.35f));
                drawing.Fill(body, edge);
                var road = Shape.Box(
                    frame,
                    frame,
                    RowWidth - 2 * frame,
                    height - 2 * frame,
                    Corner - frame
                );
                drawing.Fill(road, isPlayer ? Asphalt.Darker() : Asphalt);
                // The dashes are symmetric, because the racers run to the left in some languages.
                for (var x = RowWidth - GoalX; x < GoalX; x += 2 * dashLength)
                    drawing.Fill(
                        Shape.Box(x, height / 2 - 4, dashLength, 8, 4),
                        Colour.White.WithAlpha(0.4f)
                    );
            },
            overhang: 30
        );
}
