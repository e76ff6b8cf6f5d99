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

    /// <summary>Width beyond which the text is shrunk, because the card of the popup has no more room.</summary>
    const float MaxTextWidth = 650;
    const float FadeSeconds = 0.15f;

    static readonly TextStyle OnCard = TextStyles.Strong with { Size = TextSize, Wraps = false };

    readonly Image _land;
    readonly Element _frame;
    readonly Image _face;
    readonly Label _reason;

    public RevivePopupPlayerView(UiKit kit)
        : base("Killed By")
    {
        (IsHorizontal, Spacing, Padding) = (true, 18, new(28, 0, 32, 0));
        ResizesToChildren = (true, false);
        SetSize(new(0, PillHeight));
        Add(_land = kit.Icon(ControlPictures.Pill(Colour.White, PillHeight), PillHeight));
        _land.IgnoresLayout = true;
        _land.FillParent();
        Add(_frame = kit.Icon(ProfilePictures.Background, FaceSize));
        _frame.Add(_face = kit.Icon(Icons.Coin, FaceSize));
        Add(_reason = kit.PlainText("", OnCard));
    }

    /// <summary>Shows who killed the player and how, or hides the view if killer or victim is null.</summary>
    public void SetPlayer(IPlayer? killer, PlayerBase? victim)
    {
        Object.IsActive = killer is not null && victim is not null;
        if (killer is null || victim is null)
            return;
        var colour = killer.LandColour;
        _land.Object.IsActive = _frame.Object.IsActive = !killer.IsLocalPlayer;
        _land.Tint = colour;
        _face.Picture = killer.ProfilePicture ?? Icons.Cube(colour);
        _reason.ShowTranslation(GetTranslationKey(killer, victim), killer.PlayerName);
        _reason.Style = killer.IsLocalPlayer ? OnCard : TextStyles.On(colour, TextSize);
        if (_reason.TextSize.X > MaxTextWidth)
            _reason.Style = _reason.Style with
            {
                Size = TextSize * MaxTextWidth / _reason.TextSize.X,
            };
        _ = this.PopIn();
        Alpha = 0;
        this.FadeTo(1, FadeSeconds);
    }

    /// <summary>Returns a text such as "Nila cut your trail".</summary>
    public static string Describe(IPlayer killer, PlayerBase victim) =>
        Localization.Get(GetTranslationKey(killer, victim), killer.PlayerName);

    static string GetTranslationKey(IPlayer killer, PlayerBase victim) =>
        victim.DeathReason switch
        {
            _ when killer.IsLocalPlayer => "CrossedOwnTrail",
            DeathReason.hit_trail when victim.Trail.CoveredPosition is null => "CutYourTrail",
            DeathReason.hit_trail when !victim.Trail.IsOwnerCovered => "PaintedOverYourTrail",
            DeathReason.hit_trail or DeathReason.zone_cut => "ClosedLoopAroundYou",
            >= DeathReason.paint_mines_power => "HitByPower",
            _ => "CaughtBy",
        };
}
