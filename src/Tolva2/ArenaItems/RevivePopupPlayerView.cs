using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Shows the picture and the name of the character that killed the player.</summary>
public sealed class RevivePopupPlayerView : StackPanel
{
    const float PillHeight = 104;
    const float FaceSize = 76;
    const float TextSize = 42;

    /// <summary>Width beyond which the text is shrunk, because the card of the popup has no more room.</summary>
    const float MaxTextWidth = 650;
    const float FadeSeconds = 0.15f;

    readonly Image _land;
    readonly Image _face;
    readonly Label _name;

    public RevivePopupPlayerView(UiKit kit)
        : base("Killed By")
    {
        IsHorizontal = true;
        Spacing = 18;
        Padding = new(28, 0, 32, 0);
        ResizesToChildren = (true, false);
        SetSize(new(0, PillHeight));
        Add(_land = kit.Icon(ControlPictures.Pill(Colour.White, PillHeight), PillHeight));
        _land.IgnoresLayout = true;
        _land.FillParent();
        var frame = Add(kit.Icon(ProfilePictures.Background, FaceSize));
        frame.Add(_face = kit.Icon(Icons.Coin, FaceSize));
        Add(_name = kit.PlainText("", TextStyles.Strong with { Wraps = false }));
    }

    /// <summary>Shows who killed the player, or hides the view if killer is null.</summary>
    public void SetPlayer(IPlayer? killer)
    {
        Object.IsActive = killer is not null;
        if (killer is null)
            return;
        var colour = killer.LandColour;
        _land.Tint = colour;
        _face.Picture = killer.ProfilePicture ?? Icons.Cube(colour);
        _name.ShowTranslation("CaughtBy", killer.PlayerName);
        _name.Style = TextStyles.On(colour, TextSize);
        if (_name.TextSize.X > MaxTextWidth)
            _name.Style = _name.Style with { Size = TextSize * MaxTextWidth / _name.TextSize.X };
        _ = this.PopIn();
        Alpha = 0;
        this.FadeTo(1, FadeSeconds);
    }
}
