using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// The player's character, which cries. Beside it are the countdown of the revive popup, and the killer, which laughs.
/// </summary>
public sealed class RevivePopupCharactersView : Element
{
    const float PlayerSize = 388;
    const float KillerSize = 172;

    /// <summary>Middles of the characters, measured from the middle of the lower edge.</summary>
    static readonly Vector2 PlayerPlace = new(-104, 186);
    static readonly Vector2 KillerPlace = new(170, 94);

    /// <summary>Height of the countdown's middle above the lower edge if there is no killer below the countdown.</summary>
    const float CountdownYWithoutKiller = 220;

    const float PlayerDelay = 0.2f;
    const float KillerDelay = 0.35f;

    /// <summary>
    /// How far a character can reach from its vertical axis, in widths of its cube. One with larger wings is shrunk, so that they stay
    /// in the picture.
    /// </summary>
    const float MaxRadius = 0.8f;

    static readonly Vector2 ViewSize = new(518, 440);

    readonly Element _countdown;
    readonly CharacterFigure _player = new(PlayerSize);
    readonly CharacterFigure _killer = new(KillerSize);

    public RevivePopupCharactersView(Element countdown)
        : base("Characters")
    {
        SetSize(ViewSize);
        Add(_countdown = countdown);
        Add(_player.On(ElementLayout.Bottom, PlayerPlace.X, PlayerPlace.Y));
        Add(_killer.On(ElementLayout.Bottom, KillerPlace.X, KillerPlace.Y));
        _player.Add(new TearsView(SkinPictures.CubeWidth / SkinPictures.Size));
        _killer.LookTarget = _player;
    }

    /// <param name="killer">Null if there is nobody to show, for example because the time is up.</param>
    public void Show(IPlayer? killer)
    {
        ShowFigure(
            _player,
            ServiceController.Get<SkinController>().GetCurrentSkin(),
            PlayerSize,
            PlayerDelay
        );
        var hasKiller = killer?.SkinModel is not null;
        _killer.Object.IsActive = hasKiller;
        _countdown.On(
            ElementLayout.Bottom,
            KillerPlace.X,
            hasKiller ? Height - _countdown.Height / 2 : CountdownYWithoutKiller
        );
        if (!hasKiller)
            return;
        ShowFigure(_killer, killer!.SkinModel!, KillerSize, KillerDelay);
        _ = _killer.Cheer();
    }

    static void ShowFigure(CharacterFigure figure, SkinModel skin, float size, float delay)
    {
        figure.Skin = skin;
        figure.SetSize(new(size * Math.Min(1, MaxRadius / skin.Pictures.Meshes.Radius)));
        _ = figure.PopIn().Delay(delay);
    }
}
