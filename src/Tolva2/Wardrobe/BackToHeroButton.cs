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
    readonly Image _heroPicture;

    /// <summary>Creates the button. It selects the hero when the player clicks it.</summary>
    /// <param name="onHeroSelected">Called after the hero was selected and its skin put on.</param>
    public BackToHeroButton(UiKit kit, Action onHeroSelected)
        : base("BackToHero", ButtonSize, Palette.PlayerBlue, click: null)
    {
        With(_heroPicture = kit.Icon(Icons.Back, HeroPictureSize));
        With(kit.Text("ClassicSkinsHaveNoPowers", TextStyles.On(Palette.PlayerBlue, 36)));
        ContentPanel.Spacing = 26;
        Click += () =>
        {
            ServiceController.Get<CharactersManager>().SelectCharacter(_hero!);
            onHeroSelected();
        };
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
