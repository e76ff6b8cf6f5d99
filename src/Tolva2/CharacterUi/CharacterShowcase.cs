using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Shows a hero on a pedestal, arrows to the next and previous hero, and effects for new levels.</summary>
public sealed class CharacterShowcase : Element
{
    const float HaloSize = 1400;
    const float HaloScaleInEvolution = 1.6f;
    const float MedalSeconds = 0.3f;
    const float TitleScale = 2.5f;
    const float TitleSeconds = 0.5f;

    /// <summary>Height of the arrows as a fraction of this element's height. Wings and claws must not cover them.</summary>
    const float ArrowAnchorY = 0.235f;

    public static readonly Vector2 ShowcaseSize = new(1080, 860);

    /// <summary>Light rays behind the hero.</summary>
    readonly Image _halo;
    readonly CharacterInfosCarousel _carousel;
    readonly Element _arrows;
    readonly CharacterClassBadge _classBadge;
    readonly Image _medal;
    readonly Label _title;

    public CharacterShowcase(UiKit kit, OutfitsButton outfitsButton)
        : base("Character")
    {
        SetSize(ShowcaseSize);

        // Adds all elements, from back to front.
        Add(_halo = kit.TurningLightRays(HaloSize, secondsPerTurn: 180));
        _halo.Tint = Colour.White.WithAlpha(0.4f);
        Add(_carousel = new CharacterInfosCarousel());
        _carousel.FillParent();
        _carousel.MovedToAdjacentCharacter += side => Safely.Raise(MovedToAdjacentCharacter, side);

        _arrows = kit.Layers(
            kit.IconButton("PreviousCharacter", Icons.Back, Palette.PlayerBlue, () =>
                    MoveToAdjacentCharacter(-1)
                )
                .On(new(0, ArrowAnchorY), 84),
            kit.IconButton("NextCharacter", Icons.Next, Palette.PlayerBlue, () =>
                    MoveToAdjacentCharacter(1)
                )
                .On(new(1, ArrowAnchorY), -84)
        );
        Add(_arrows);
        _arrows.FillParent();

        Add(_classBadge = new CharacterClassBadge(kit).On(new(0.5f, 0.1f)));
        Add(_medal = kit.Icon(EquippedMedal, 130).On(new(0.75f, 0.1f)));
        // Below the right arrow button, where arrow keys reach it from the details beside the hero.
        Add(outfitsButton.On(new(1, 0.1f), -84));
        Add(_title = kit.Headline("CharacterPowers/cp_ui_evolved").On(new(0.5f, 1.02f)));
        _title.Style = TextStyles.GoldHeadline with { Size = 92 };
        _title.Height = 180;
    }

    /// <summary>Raised when the player turns to another hero, with 1 for the next and -1 for the previous one.</summary>
    public event Action<int>? MovedToAdjacentCharacter;

    public bool IsChangingCharacter => _carousel.IsScrolling;

    public CharacterPedestal Pedestal => _carousel.FocusedPedestal;

    public CharacterFigure Figure => Pedestal.Figure;

    /// <summary>Elements that are hidden during an evolution (a level that unlocks a new power).</summary>
    public Element[] HiddenDuringEvolution => [_classBadge, _arrows, _medal];

    public Element ArrowButtons => _arrows;

    /// <summary>Shows a hero. The player can turn to the next and the previous one.</summary>
    /// <param name="next">The next hero, or null if the player has no other.</param>
    public void Show(CharacterModel character, CharacterModel? previous, CharacterModel? next)
    {
        _carousel.SetSkins(character.Skin, previous?.Skin, next?.Skin);
        SetCanChangeCharacter(next is not null);
        _classBadge.Setup(character.Config.Class);
        _classBadge.Object.IsActive = true;
    }

    /// <summary>Shows a classic skin. It has no class, and the player cannot turn to another one.</summary>
    public void Show(SkinModel skin)
    {
        _carousel.SetSkins(skin, null, null);
        SetCanChangeCharacter(false);
        _classBadge.Object.IsActive = false;
    }

    public void SetCanChangeCharacter(bool canChange) =>
        _carousel.CanChangeCharacter = _arrows.Object.IsActive = canChange;

    /// <summary>Shows a medal if the hero is equipped, which means that the player uses it in matches.</summary>
    public void ShowEquippedState(bool isEquipped)
    {
        Tweens.Kill(_medal);
        _medal.Object.LocalScale = Vector3.One;
        _medal.Object.LocalDegreesAboutZ = 0;
        _medal.Object.IsActive = isEquipped;
    }

    public void PopInEquippedMedal()
    {
        _medal.PopIn(MedalSeconds);
        _medal.RotateTo(-360, MedalSeconds * 0.75f).On(TimeSource.Unscaled);
    }

    public void SwingEquippedMedal()
    {
        Tweens.Kill(_medal, complete: true);
        _medal.Swing(30, MedalSeconds);
    }

    /// <summary>Fades in the light behind a new hero, and lets the medal for the equipped hero appear or disappear.</summary>
    public void PlayCharacterChange(bool wasPreviousEquipped, bool isNewEquipped, float seconds)
    {
        _halo.Alpha = 0;
        _halo.FadeTo(1, seconds).Ease(Ease.OutCubic);
        if (isNewEquipped)
            _medal.PopIn(seconds);
        else if (wasPreviousEquipped)
        {
            _medal.Object.IsActive = true;
            _medal.ShrinkAndHide(seconds);
        }
    }

    public void ShrinkCharacterToZero(float seconds) => Figure.GrowTo(0, seconds, Ease.OutCubic);

    /// <summary>Enlarges the light behind the hero while the hero gains a new power.</summary>
    public void EnlargeHalo(bool isEnlarged, float seconds) =>
        _halo.GrowTo(isEnlarged ? HaloScaleInEvolution : 1, seconds);

    public void ShowEvolvedTitle(float fadeSeconds)
    {
        Tweens.Kill(_title);
        _title.Alpha = 0;
        _title.Object.LocalScale = new(TitleScale);
        _title.Object.IsActive = true;
        _title.FadeTo(1, fadeSeconds).Ease(Ease.OutCubic);
        _title.GrowTo(1, TitleSeconds, Ease.InCubic);
    }

    public void HideEvolvedTitle()
    {
        _title.FadeTo(0, TitleSeconds * 0.8f).Ease(Ease.OutCubic);
        _title
            .GrowTo(0, TitleSeconds, Ease.InCubic)
            .OnComplete(() => _title.Object.IsActive = false);
    }

    /// <summary>Stops all effects, and hides the title.</summary>
    public void StopAnimations()
    {
        _carousel.StopAnimations();
        Tweens.Kill(_halo);
        _halo.Alpha = 1;
        _halo.Object.LocalScale = Vector3.One;
        Tweens.Kill(_title);
        _title.Object.IsActive = false;
    }

    void MoveToAdjacentCharacter(int offset)
    {
        if (!IsChangingCharacter)
            _carousel.TurnByPages(offset);
    }

    public static Picture EquippedMedal => Picture.GetOrMake("Equipped", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 54, 45), Palette.Green.Darker(0.45f));
            drawing.Fill(Shape.Circle(50, 48, 45), Colour.White);
            drawing.Fill(Shape.Circle(50, 48, 37), Palette.Green.Lighter(0.15f), Palette.Green);
            drawing.Stroke(Shape.Parse("M 32 49 L 45 62 L 69 35"), Colour.White, 11);
        });
}
