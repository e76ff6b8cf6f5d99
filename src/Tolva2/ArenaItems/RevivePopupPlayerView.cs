using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Shows why the player died: the killer's picture and name, or that the player crossed their own trail.</summary>
public sealed class RevivePopupPlayerView : StackPanel
{
    const float PillHeight = 104;
    const float FaceSize = 76;
    const float TextSize = 42;
    const float FadeSeconds = 0.15f;

    static readonly TextStyle OnCard = TextStyles.Strong with { Size = TextSize, Wraps = false };

    Image _land = null!;
    Element _frame = null!;
    Image _face = null!;
    Label _reason = null!;

    public static RevivePopupPlayerView Make(UiKit kit)
    {
        var view = New<RevivePopupPlayerView>("Killed By");
        (view.IsHorizontal, view.Spacing, view.Padding) = (true, 18, new(28, 0, 32, 0));
        view.ResizesToChildren = (true, false);
        view.SetSize(new(0, PillHeight));
        view.Add(view._land = kit.Icon(ControlPictures.Pill(Colour.White, PillHeight), PillHeight));
        view._land.IgnoresLayout = true;
        view._land.FillParent();
        view.Add(view._frame = kit.Icon(ProfilePictures.Background, FaceSize));
        view._frame.Add(view._face = kit.Icon(Icons.Coin, FaceSize));
        view.Add(view._reason = kit.PlainText("", OnCard));
        return view;
    }

    /// <summary>Shows who killed the player, or hides the view if killer is null.</summary>
    public void SetPlayer(IPlayer? killer)
    {
        Object.IsActive = killer is not null;
        if (killer is null)
            return;
        var colour = killer.LandColour;
        _land.Object.IsActive = _frame.Object.IsActive = !killer.IsLocalPlayer;
        _land.Tint = colour;
        _face.Picture = killer.ProfilePicture ?? Icons.Cube(colour);
        if (killer.IsLocalPlayer)
            _reason.ShowTranslation("CrossedOwnTrail");
        else
            _reason.ShowTranslation("CaughtBy", killer.PlayerName);
        _reason.Style = killer.IsLocalPlayer ? OnCard : TextStyles.On(colour, TextSize);
        _ = this.PopIn();
        Alpha = 0;
        this.FadeTo(1, FadeSeconds);
    }
}
