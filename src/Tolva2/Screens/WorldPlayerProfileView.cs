using Tolva2.Profiles;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>The player's profile picture in the settings. A click lets them choose another, and a cross removes it.</summary>
public sealed class WorldPlayerProfileView : Button
{
    const float PictureSize = 80;
    const float BadgeSize = 48;

    readonly CachedService<ProfileController> _profile = new();
    readonly CachedService<UIController> _ui = new();

    readonly Image _picture;
    readonly RaisedButton _delete;
    readonly Element _plus;

    public WorldPlayerProfileView(UiKit kit)
        : base("ProfilePicture")
    {
        SetSize(new(PictureSize));
        Add(_picture = kit.Icon(ProfilePictures.Placeholder, PictureSize).On(Middle));
        Add(_plus = kit.Icon(PlusPicture, BadgeSize).On(BottomRight, -4, 4));
        _delete = kit.IconButton(
            "DeletePicture",
            Icons.Cross,
            Palette.Danger,
            OnDeletePictureClicked,
            BadgeSize
        );
        Add(_delete.On(BottomRight, -4, 4));
        Click += OnUpdatePlayerPicPressed;
        Object.Add(new UIButtonView());
    }

    public void SetPlayerPictureImage(Picture picture) => _picture.Picture = picture;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetPic();
    }

    void SetPic()
    {
        SetPlayerPictureImage(_profile.Get().GetUserProfilePicture());
        var isOwn = ProfileController.HasUserProfilePicture();
        _delete.Object.IsActive = isOwn;
        _plus.Object.IsActive = !isOwn;
    }

    void OnUpdatePlayerPicPressed() => _ui.Get().OpenPopup<PictureGalleryPopupView>();

    void OnDeletePictureClicked()
    {
        _profile.Get().SetUserPlaceholderPicture();
        SetPic();
    }

    static Picture PlusPicture => Picture.GetOrMake("Add a picture", 48, 48, drawing =>
        {
            drawing.Fill(Shape.Circle(24, 24, 23), Colour.White);
            drawing.Fill(Shape.Circle(24, 24, 19), Palette.Green);
            drawing.Stroke(Shape.Polygon(new(24, 14), new(24, 34)), Colour.White, 6);
            drawing.Stroke(Shape.Polygon(new(14, 24), new(34, 24)), Colour.White, 6);
        });
}
