using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>The player's sad character at the left of the revive popup's countdown, and its laughing killer at the right.</summary>
public sealed class RevivePopupCharactersView : Element
{
    const float FigureSize = 236;
    const float DistanceFromMiddle = 282;
    const float FigureY = -20;
    const float PlayerDelay = 0.2f;
    const float KillerDelay = 0.35f;

    /// <summary>
    /// How far a character can reach from its vertical axis, in widths of its cube. One with larger wings is shrunk, so that they stay
    /// on the card.
    /// </summary>
    const float MaxRadius = 0.8f;

    readonly CharacterFigure _player = new(FigureSize);
    readonly CharacterFigure _killer = new(FigureSize);

    public RevivePopupCharactersView()
        : base("Characters")
    {
        Add(_player.On(ElementLayout.Middle, -DistanceFromMiddle, FigureY));
        Add(_killer.On(ElementLayout.Middle, DistanceFromMiddle, FigureY));
        _player.LookTarget = _killer;
        _killer.LookTarget = _player;
    }

    /// <param name="killer">Null if there is nobody to show, for example because the time is up.</param>
    public void Show(IPlayer? killer)
    {
        ShowFigure(_player, ServiceController.Get<SkinController>().GetCurrentSkin(), PlayerDelay);
        _player.Mood = Mood.Sad;
        _killer.Object.IsActive = killer is { IsLocalPlayer: false, SkinModel: not null };
        if (!_killer.Object.IsActive)
            return;
        ShowFigure(_killer, killer!.SkinModel!, KillerDelay);
        _ = _killer.Cheer();
        _killer.Mood = Mood.Happy;
    }

    static void ShowFigure(CharacterFigure figure, SkinModel skin, float delay)
    {
        figure.Skin = skin;
        figure.SetSize(new(FigureSize * Math.Min(1, MaxRadius / skin.Pictures.Meshes.Radius)));
        _ = figure.PopIn().Delay(delay);
    }
}
