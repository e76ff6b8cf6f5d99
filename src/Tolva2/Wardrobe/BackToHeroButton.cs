using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>Says what a classic skin lacks, and leads back to the hero who made way for it.</summary>
sealed class BackToHeroButton : RaisedButton
{
    const float HeroPictureSize = 74;

    static readonly Vector2 ButtonSize = new(800, 84);

    CharacterModel? _hero;
    Image _heroPicture = null!;

    /// <param name="onHeroSelected">The hero is played again.</param>
    public static BackToHeroButton Make(UiKit kit, Action onHeroSelected)
    {
        var button = Make<BackToHeroButton>(
            "BackToHero",
            ButtonSize,
            Palette.PlayerBlue,
            click: null
        );
        button.With(button._heroPicture = kit.Icon(Icons.Back, HeroPictureSize));
        button.With(kit.Text("ClassicSkinsHaveNoPowers", TextStyles.On(Palette.PlayerBlue, 36)));
        button.ContentPanel.Spacing = 26;
        button.Click += () =>
        {
            ServiceController.Get<CharactersManager>().SelectCharacter(button._hero!);
            onHeroSelected();
        };
        return button;
    }

    /// <summary>Remembers who is played, and is seen as soon as that is nobody any more.</summary>
    public void Follow()
    {
        var played = CharactersManager.SelectedHero;
        _hero = played ?? _hero;
        Object.IsActive = played is null && _hero is not null;
        if (_hero is not null)
            _heroPicture.Picture = _hero.Skin.Icon;
    }
}
