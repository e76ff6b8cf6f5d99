using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Why the player is out: a face and a name in the colour of the killer's land, or the own trail.</summary>
public sealed class RevivePopupPlayerView : Stack
{
    const float FaceSize = 92;
    const float FadeSeconds = 0.15f;

    Element _frame = null!;
    Image _face = null!;
    Label _reason = null!;

    public static RevivePopupPlayerView Make(Kit kit)
    {
        var view = New<RevivePopupPlayerView>("Killed By");
        (view.IsRow, view.Spacing) = (true, 22);
        view.Add(view._frame = kit.Icon(ProfilePictures.Background, FaceSize));
        view._frame.Add(view._face = kit.Icon(Icons.Coin, FaceSize));
        view.Add(view._reason = kit.Plain("", Lettering.Strong with { Size = 42, Wraps = false }));
        return view;
    }

    /// <summary>Nothing is shown where nobody was to blame.</summary>
    public void SetPlayer(IPlayer? killer)
    {
        Object.IsActive = killer is not null;
        if (killer is null)
            return;
        var colour = killer.SkinModel?.ZoneColor ?? Palette.Danger;
        _frame.Object.IsActive = !killer.IsLocalPlayer;
        _face.Picture = killer.ProfilePicture ?? Icons.Cube(colour);
        if (killer.IsLocalPlayer)
            _reason.Say("CrossedOwnTrail");
        else
            _reason.Say("CaughtBy", killer.PlayerName);
        _reason.Style = _reason.Style with
        {
            Colour = killer.IsLocalPlayer ? Palette.Ink : colour.Darker(),
        };
        _ = this.PopIn();
        Alpha = 0;
        this.FadeTo(1, FadeSeconds);
    }
}
