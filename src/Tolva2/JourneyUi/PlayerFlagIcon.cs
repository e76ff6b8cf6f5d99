using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Icon of a small flag that stands for the player's countries. In the world league, it has eyes and winks.</summary>
sealed class PlayerFlagIcon : Element
{
    const float Diameter = 104;
    const float EyeDistance = 30;
    const float BlinkSeconds = 0.15f;

    static readonly Vector2 EyeSize = new(20, 30);
    static readonly RandomRange SecondsBetweenBlinks = (3, 6);

    readonly Image[] _eyes = new Image[2];
    float _nextBlink;

    public PlayerFlagIcon(UiKit kit)
        : base("Flag")
    {
        SetSize(new(Diameter));
        Add(kit.Icon(FlagPicture, Diameter).On(Middle));
        for (var i = 0; i < _eyes.Length; i++)
        {
            _eyes[i] = kit.Icon(Eye, EyeSize.Y);
            Add(_eyes[i].On(Middle, 4 + (i - 0.5f) * EyeDistance, 12));
        }
    }

    public bool HasBlinkingEyes
    {
        get;
        set
        {
            field = value;
            foreach (var eye in _eyes)
                eye.Object.IsActive = value;
        }
    }

    protected override void OnUpdate()
    {
        if (!HasBlinkingEyes || Clock.UnscaledTime < _nextBlink)
            return;
        _nextBlink = Clock.UnscaledTime + SecondsBetweenBlinks.Pick(Dice.Effects);
        Dice.Effects.Pick(_eyes)
            .ScaleTo(new Vector3(1, 0.1f, 1), BlinkSeconds)
            .Loops(2, LoopKind.BackAndForth)
            .On(TimeSource.Unscaled);
    }

    public static Picture FlagPicture =>
        Picture.GetOrMake(
            "Little flag",
            100,
            100,
            drawing =>
            {
                var cloth = Shape.Parse("M 18 16 C 40 4 62 28 92 14 V 62 C 62 76 40 52 18 64 Z");
                drawing.Stroke(Shape.Parse("M 15 10 V 92"), Palette.Ink, 10);
                drawing.Fill(cloth.Transformed(0, 6), Palette.PlayerBlue.Darker());
                drawing.Fill(cloth, Palette.PlayerBlue.Lighter(0.2f), Palette.PlayerBlue);
            },
            overhang: 10
        );

    static Picture Eye => Picture.GetOrMake("Eye of a flag", 20, 30, drawing =>
        {
            drawing.Fill(Shape.Ellipse(10, 15, 10, 15), Colour.White);
            drawing.Fill(Shape.Ellipse(11, 17, 5, 8), Palette.Ink);
        });
}
