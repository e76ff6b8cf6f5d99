using System.Globalization;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Row for one racer in the race for the most kills. With each kill, the racer comes closer to the finish.</summary>
public sealed class KillToWinPlayerView : Element
{
    public const float RowWidth = 984;
    public const float RowHeight = 158;

    const float ProfilePictureSize = 108;
    const float SkinPictureSize = 76;

    /// <summary>Distance from the beginning of the row to the middle of a racer without kills.</summary>
    const float StartX = 82;
    const float GoalX = 790;
    const float TrailHeight = 62;
    const float RowSpacing = 16;
    const float GlideSeconds = 0.3f;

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
        var background = Add(new Image("Body"));
        background.Picture = ControlPictures.Panel(
            model.IsPlayer ? Palette.Gold : Colour.White,
            cornerRadius: 40
        );
        background.FillParent(new(0, 0, 0, RowSpacing));
        Add(_trail = new Image("Trail"));
        _trail.SetSize(new(0, TrailHeight));
        _trail.At(new(0, 0.5f), StartX, RowSpacing / 2);
        Add(_profilePicture = kit.Icon(Icons.Crown, ProfilePictureSize).On(new(0, 0.5f), StartX));
        _profilePicture.Add(
            _skinPicture = kit.Icon(Icons.Crown, SkinPictureSize).On(Middle, y: -4)
        );
        _profilePicture.Add(_crown = kit.Icon(Icons.Crown, 74).On(Top, y: 6));
        Add(
            _count = kit.PlainText("", TextStyles.Strong with { Size = 60 }, 100)
                .On(new(1, 0.5f), -62, RowSpacing / 2)
        );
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
        _trail.Width = x - StartX;
        _profilePicture.AnchoredPosition = new(Fonts.IsRightToLeft ? -x : x, RowSpacing / 2);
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
}
