using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>The countdown of the revive popup, with the player's sad character and its laughing killer in front of it.</summary>
public sealed class RevivePopupCharactersView : Element
{
    const float FigureSize = 206;

    /// <summary>Free space around the countdown, into which the characters reach.</summary>
    static readonly Vector2 Margin = new(190, 56);

    /// <summary>Middle of the left character, measured from the lower left corner. The other one stands opposite.</summary>
    static readonly Vector2 FigurePlace = new(86, 84);

    const float PlayerDelay = 0.2f;
    const float KillerDelay = 0.35f;

    /// <summary>
    /// How far a character can reach from its vertical axis, in widths of its cube. One with larger wings is shrunk, so that they stay
    /// in the picture.
    /// </summary>
    const float MaxRadius = 0.8f;

    readonly CharacterFigure _player = new(FigureSize);
    readonly CharacterFigure _killer = new(FigureSize);

    public RevivePopupCharactersView(Element countdown)
        : base("Characters")
    {
        SetSize(countdown.Size + Margin);
        Add(countdown.On(ElementLayout.Middle, y: Margin.Y / 2));
        var distance = Width / 2 - FigurePlace.X;
        Add(_player.On(ElementLayout.Bottom, -distance, FigurePlace.Y));
        Add(_killer.On(ElementLayout.Bottom, distance, FigurePlace.Y));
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
