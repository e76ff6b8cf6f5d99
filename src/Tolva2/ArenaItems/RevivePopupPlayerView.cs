using Tolva2.Match;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>Who it was: a face and a name in the colour of the land.</summary>
public sealed class RevivePopupPlayerView : Stack
{
    const float FaceSize = 92;
    const float FadeSeconds = 0.15f;

    Image _face = null!;
    Label _name = null!;

    public static RevivePopupPlayerView Make(Kit kit)
    {
        var view = New<RevivePopupPlayerView>("Killed By");
        (view.IsRow, view.Spacing) = (true, 22);
        var frame = kit.Icon(ProfilePictures.Background, FaceSize);
        frame.Add(view._face = kit.Icon(Icons.Coin, FaceSize));
        view.Add(frame);
        view.Add(view._name = kit.Plain("", Lettering.Strong with { Size = 56, Wraps = false }));
        return view;
    }

    /// <summary>Nobody is shown where the player was the own undoing.</summary>
    public void SetPlayer(IPlayer? killer)
    {
        Object.IsActive = killer is { IsLocalPlayer: false };
        if (!Object.IsActive)
            return;
        var colour = killer!.SkinModel?.ZoneColor ?? Palette.Danger;
        _face.Picture = killer.ProfilePicture ?? Icons.Cube(colour);
        _name.Text = killer.PlayerName;
        _name.Style = _name.Style with { Colour = colour.Darker() };
        _ = this.PopIn();
        Alpha = 0;
        this.FadeTo(1, FadeSeconds);
    }
}
