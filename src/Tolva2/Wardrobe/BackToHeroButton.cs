using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>
/// Button that selects the player's last hero again. Shown while the player wears a classic skin, and says that those have no
/// powers.
/// </summary>
sealed class BackToHeroButton : RaisedButton
{
    const float HeroPictureSize = 92;

    /// <summary>Longer texts become smaller.</summary>
    const float TextWidth = 336;

    static readonly Vector2 ButtonSize = new(480, 118);

    CharacterModel? _hero;
    readonly Image _heroPicture;
    readonly Label _label;

    /// <summary>Creates the button. It selects the hero when the player clicks it.</summary>
    /// <param name="onHeroSelected">Called after the hero was selected and its skin put on.</param>
    public BackToHeroButton(UiKit kit, Action onHeroSelected)
        : base("BackToHero", ButtonSize, Palette.PlayerBlue, click: null)
    {
        var style = TextStyles.On(Palette.PlayerBlue, 42) with { Wraps = false };
        var texts = kit.Column(
            _label = kit.Text("", style, TextWidth),
            kit.Text("ClassicSkinsHaveNoPowers", style with { Size = 26 }, TextWidth)
        );
        texts.Spacing = 0;
        ContentPanel.Spacing = 8;
        With(_heroPicture = kit.Icon(Icons.Back, HeroPictureSize)).With(texts);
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
        var selected = CharactersManager.SelectedHero;
        _hero = selected ?? _hero;
        var wasShown = Object.IsActive;
        Object.IsActive = selected is null && _hero is not null;
        if (_hero is null)
            return;
        _heroPicture.Picture = _hero.Skin.Icon;
        _label.ShowTranslation("BackToHero", _hero.Name);
        if (Object.IsActive && !wasShown)
            _ = this.PopIn();
    }
}
