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

    Image _background = null!;
    Image _profilePicture = null!;
    Image _skinPicture = null!;
    Image _crown = null!;
    ProgressBar _bar = null!;
    Label _count = null!;
    int _rank = -1;

    public KillToWinPlayerModel Model { get; private set; }

    static int Goal => FeatureManager.Configuration.KillToWin.Config.Kills;

    public static KillToWinPlayerView Make(UiKit kit, KillToWinPlayerModel model)
    {
        var view = New<KillToWinPlayerView>($"Racer {model.PlayerId}");
        view.Model = model;
        view.SetSize(new(RowWidth, RowHeight));
        view.Add(view._background = new Image("Body"));
        view._background.Picture = ControlPictures.Panel(
            model.IsPlayer ? Palette.Gold : Colour.White,
            40
        );
        view._background.FillParent(new(0, 8, 0, 8));
        view.Add(
            view._profilePicture = kit.Icon(Icons.Crown, ProfilePictureSize).On(new(0, 0.5f), 82, 4)
        );
        view._profilePicture.Add(
            view._skinPicture = kit.Icon(Icons.Crown, SkinPictureSize).On(Middle, y: -4)
        );
        view.Add(view._crown = kit.Icon(Icons.Crown, 74).On(new(0, 0.5f), 82, 62));
        view.Add(
            view._bar = kit.ProgressBar("Kills", Palette.PlayerBlue, 640, 74)
                .FollowTextDirection()
                .On(Middle, x: -18, y: 4)
        );
        view.Add(view._count = kit.PlainText("", CountStyle, 130).On(new(1, 0.5f), -84, 4));
        return view.FollowTextDirection();
    }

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
