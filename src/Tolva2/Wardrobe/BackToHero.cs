using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>Says what a classic skin lacks, and leads back to the hero who made way for it.</summary>
sealed class BackToHero : RaisedButton
{
    const float FaceSize = 74;

    static readonly Vector2 ButtonSize = new(800, 84);

    CharacterModel? _hero;
    Image _face = null!;

    /// <param name="returned">The hero is played again.</param>
    public static BackToHero Make(Kit kit, Action returned)
    {
        var button = Make<BackToHero>("BackToHero", ButtonSize, Palette.PlayerBlue, click: null);
        button.With(button._face = kit.Icon(Icons.Back, FaceSize));
        button.With(kit.Text("ClassicSkinsHaveNoPowers", TextStyles.On(Palette.PlayerBlue, 36)));
        button.ContentPanel.Spacing = 26;
        button.Click += () =>
        {
            ServiceController.Get<CharactersManager>().SelectCharacter(button._hero!);
            returned();
        };
        return button;
    }

    /// <summary>Remembers who is played, and is seen as soon as that is nobody any more.</summary>
    public void Follow()
    {
        var played = CharactersManager.Played;
        _hero = played ?? _hero;
        Object.IsActive = played is null && _hero is not null;
        if (_hero is not null)
            _face.Picture = _hero.Skin.Icon;
    }
}
