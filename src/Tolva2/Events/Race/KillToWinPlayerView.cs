using System.Globalization;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Row for one racer in the race for the most kills: a picture, and a progress bar for their kills.</summary>
public sealed class KillToWinPlayerView : Element
{
    public const float RowWidth = 984;
    public const float RowHeight = 158;

    const float ProfilePictureSize = 108;
    const float SkinPictureSize = 76;
    const float GlideSeconds = 0.3f;

    static readonly TextStyle CountStyle = TextStyles.Strong with { Size = 56 };

    readonly Image _background;
    readonly Image _profilePicture;
    readonly Image _skinPicture;
    readonly Image _crown;
    readonly ProgressBar _bar;
    readonly Label _count;
    int _rank = -1;

    public KillToWinPlayerView(UiKit kit, KillToWinPlayerModel model)
        : base($"Racer {model.PlayerId}")
    {
        Model = model;
        SetSize(new(RowWidth, RowHeight));
        Add(_background = new Image("Body"));
        _background.Picture = ControlPictures.Panel(
            model.IsPlayer ? Palette.Gold : Colour.White,
            40
        );
        _background.FillParent(new(0, 8, 0, 8));
        Add(_profilePicture = kit.Icon(Icons.Crown, ProfilePictureSize).On(new(0, 0.5f), 82, 4));
        _profilePicture.Add(
            _skinPicture = kit.Icon(Icons.Crown, SkinPictureSize).On(Middle, y: -4)
        );
        Add(_crown = kit.Icon(Icons.Crown, 74).On(new(0, 0.5f), 82, 62));
        Add(
            _bar = kit.ProgressBar("Kills", Palette.PlayerBlue, 640, 74)
                .FollowTextDirection()
                .On(Middle, x: -18, y: 4)
        );
        Add(_count = kit.PlainText("", CountStyle, 130).On(new(1, 0.5f), -84, 4));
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
        _bar.SetFillColour(Model.IsPlayer ? skin.ZoneColor : Model.Colour);
        _rank = -1;
        SetKillCount(Model.KillCount);
    }

    public void SetKillCount(float count)
    {
        _bar.SetFillFraction(count / Goal);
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
