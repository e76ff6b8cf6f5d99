using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>
/// Button that selects the player's last hero again. Shown while the player wears a classic skin, with a hint that those have no
/// powers.
/// </summary>
sealed class BackToHeroButton : RaisedButton
{
    const float HeroPictureSize = 74;

    static readonly Vector2 ButtonSize = new(800, 84);

    CharacterModel? _hero;
    Image _heroPicture = null!;

    /// <summary>Creates the button. It selects the hero when the player clicks it.</summary>
    /// <param name="onHeroSelected">Called after the hero was selected and its skin put on.</param>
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

    /// <summary>
    /// Call this when the worn skin has changed. Shows the button if the player has replaced a hero with a classic skin.
    /// </summary>
    public void Follow()
    {
        var played = CharactersManager.SelectedHero;
        _hero = played ?? _hero;
        Object.IsActive = played is null && _hero is not null;
        if (_hero is not null)
            _heroPicture.Picture = _hero.Skin.Icon;
    }
}
