using Tolva2.Characters;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>A character on its ring, between the arrows to its neighbours, and the sparks that fly when it grows.</summary>
public sealed class CharacterStage : Element
{
    const float HaloSize = 1150;
    const float HaloSeconds = 180;
    const float BadgeSeconds = 0.3f;
    const float TitleScale = 2.5f;
    const float TitleSeconds = 0.5f;

    /// <summary>Below wings and claws, above the outfits.</summary>
    const float ArrowHeight = 0.235f;

    static readonly Vector2 StageSize = new(1080, 860);

    CharacterInfosCarousel _ring = null!;
    Image _halo = null!;
    Element _arrows = null!;
    CharacterClassBadge _class = null!;
    Image _medal = null!;
    Label _title = null!;
    ParticleEmitter _rising = null!;
    ParticleEmitter _burst = null!;

    /// <summary>Somebody else comes to the middle: 1 for whoever was next, -1 for whoever was before.</summary>
    public event Action<int>? Turned;

    public bool IsMoving => _ring.IsScrolling;

    public CharacterPedestal Pedestal => _ring.FocusedPedestal;

    public CharacterFigure Figure => Pedestal.Figure;

    /// <summary>What makes room while the character evolves.</summary>
    public Element[] Signs => [_class, _arrows, _medal];

    public Element Arrows => _arrows;

    public static CharacterStage Make(Kit kit, OutfitsButton outfits)
    {
        var stage = New<CharacterStage>("Character");
        stage.SetSize(StageSize);
        stage.Build(kit, outfits);
        return stage;
    }

    /// <param name="next">Nobody where there is no other character.</param>
    public void Show(CharacterModel character, CharacterModel? previous, CharacterModel? next)
    {
        _ring.SetSkins(character.Skin, previous?.Skin, next?.Skin);
        SetTurnable(next is not null);
        _class.Setup(character.Config.Class);
        _class.Object.IsActive = true;
    }

    /// <summary>A classic skin has no class, and stands alone.</summary>
    public void Show(SkinModel skin)
    {
        _ring.SetSkins(skin, null, null);
        SetTurnable(false);
        _class.Object.IsActive = false;
    }

    public void SetTurnable(bool isTurnable) =>
        _ring.CanTurn = _arrows.Object.IsActive = isTurnable;

    /// <summary>The arrows stay at the edges while the picture between them becomes smaller.</summary>
    public void KeepArrowsLarge(float pictureScale) =>
        _arrows.Object.LocalScale = new(1 / pictureScale);

    /// <summary>Whoever the player takes along wears a medal.</summary>
    public void ShowEquipped(bool isEquipped)
    {
        Tweens.Kill(_medal);
        (_medal.Object.LocalScale, _medal.Object.LocalDegreesAboutZ) = (Vector3.One, 0);
        _medal.Object.IsActive = isEquipped;
    }

    public void AwardMedal()
    {
        _medal.PopIn(BadgeSeconds);
        _medal.RotateTo(-360, BadgeSeconds * 0.75f).On(TimeSource.Unscaled);
    }

    public void SwingMedal()
    {
        Tweens.Kill(_medal, complete: true);
        _medal.Swing(30, BadgeSeconds);
    }

    /// <summary>The light and the medal of the last one give way to those of whoever has come.</summary>
    public void PlaySwap(bool wasEquipped, bool isEquipped, float seconds)
    {
        Tweens.Kill(_halo);
        _halo.Alpha = 0;
        _halo.FadeTo(1, seconds).Ease(Ease.OutCubic);
        if (isEquipped)
            _medal.PopIn(seconds);
        else if (wasEquipped)
        {
            _medal.Object.IsActive = true;
            _medal.ShrinkAndHide(seconds);
        }
    }

    public void Leave(float seconds) => Figure.GrowTo(0, seconds, Ease.OutCubic);

    public void SetRising(bool isOn)
    {
        if (isOn)
            _rising.Play();
        else
            _rising.Stop();
    }

    public void PlayBurst() => _burst.Play();

    public void BringTitle(float fadeSeconds)
    {
        Tweens.Kill(_title);
        (_title.Alpha, _title.Object.LocalScale) = (0, new(TitleScale));
        _title.Object.IsActive = true;
        _title.FadeTo(1, fadeSeconds).Ease(Ease.OutCubic);
        _title.GrowTo(1, TitleSeconds, Ease.InCubic);
    }

    public void TakeTitle()
    {
        _title.FadeTo(0, TitleSeconds * 0.8f).Ease(Ease.OutCubic);
        _title
            .GrowTo(0, TitleSeconds, Ease.InCubic)
            .OnComplete(() => _title.Object.IsActive = false);
    }

    /// <summary>As it is when nothing happens.</summary>
    public void Rest()
    {
        _ring.Rest();
        _rising.Stop();
        Tweens.Kill(_title);
        _title.Object.IsActive = false;
    }

    protected override void OnResized() => _arrows?.SetSize(new(Width, 0));

    /// <summary>From back to front.</summary>
    void Build(Kit kit, OutfitsButton outfits)
    {
        Add(_halo = kit.Icon(Halo, HaloSize));
        _halo.Object.Add(new RotateView { FullRotationTime = HaloSeconds });
        _rising = AddSparks(Rising, height: -220);
        BuildRing();
        _burst = AddSparks(Burst, height: 0);
        BuildArrows(kit);
        Add(_class = CharacterClassBadge.Make(kit).On(new(0.5f, 0.1f)));
        Add(_medal = kit.Icon(Medal, 130).On(new(0.73f, 0.26f)));
        Add(outfits.On(new(0, 0.1f), 84));
        Add(_title = kit.Headline("CharacterPowers/cp_ui_evolved").On(new(0.5f, 1.02f)));
        _title.Style = TextStyles.Headline with { Size = 92, Colour = Palette.Gold };
        _title.Height = 180;
    }

    void BuildRing()
    {
        Add(_ring = CharacterInfosCarousel.Make());
        _ring.FillParent();
        _ring.Stepped += side => Safely.Raise(Turned, side);
    }

    void BuildArrows(Kit kit)
    {
        _arrows = kit.Layers(
            kit.IconButton("PreviousCharacter", Icons.Back, Palette.PlayerBlue, () => TurnBy(-1))
                .On(new(0, 0.5f), 84),
            kit.IconButton("NextCharacter", Icons.Next, Palette.PlayerBlue, () => TurnBy(1))
                .On(new(1, 0.5f), -84)
        );
        Add(_arrows.On(new(0.5f, ArrowHeight)));
        OnResized();
    }

    ParticleEmitter AddSparks(ParticleEmitter sparks, float height)
    {
        var place = New<Element>("Sparks");
        Add(place.On(Middle, y: height));
        return place.Object.Add(sparks);
    }

    void TurnBy(int side)
    {
        if (!IsMoving)
            _ring.TurnByPages(side);
    }

    static ParticleEmitter Rising =>
        new()
        {
            ParticleSettings = GrowthEffects.Sparks,
            ParticlesPerSecond = 90,
            Loops = true,
            Shape = EmissionShape.Circle(330),
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    static ParticleEmitter Burst =>
        new()
        {
            ParticleSettings = GrowthEffects.Stars(speed: (600, 1900), size: (36, 110)),
            BurstCount = 44,
            Shape = EmissionShape.Circle(190),
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    static Picture Halo =>
        Picture.GetOrMake(
            "Halo of dots",
            600,
            600,
            drawing =>
            {
                drawing.FillRadialGradient(
                    Shape.Circle(300, 300, 290),
                    Colour.White.WithAlpha(0.34f),
                    Colour.White.WithAlpha(0)
                );
                for (var ring = 0; ring < 4; ring++)
                for (var dot = 0; dot < 28; dot++)
                {
                    var way = Maths.Direction((dot + ring % 2 * 0.5f) * 360 / 28);
                    var place = new Vector2(300) + way * (190 + ring * 28);
                    drawing.Fill(
                        Shape.Circle(place.X, place.Y, 7 - ring * 1.4f),
                        Colour.White.WithAlpha(0.16f)
                    );
                }
            },
            resolutionScale: 0.5f
        );

    static Picture Medal => Picture.GetOrMake("Equipped", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 54, 45), Palette.Green.Darker(0.45f));
            drawing.Fill(Shape.Circle(50, 48, 45), Colour.White);
            drawing.Fill(Shape.Circle(50, 48, 37), Palette.Green.Lighter(0.15f), Palette.Green);
            drawing.Stroke(Shape.Parse("M 32 49 L 45 62 L 69 35"), Colour.White, 11);
        });
}
