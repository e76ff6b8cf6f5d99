using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.WorldUi;

/// <summary>The player's character cheers in the light, above what there is to celebrate.</summary>
public abstract class CelebrationView : UIPopupView
{
    const float MascotSize = 420;
    const float CrownSize = 230;

    static readonly TextStyle MessageStyle = new()
    {
        Size = 88,
        SmallestSize = 44,
        Colour = Palette.Gold,
        Outline = Palette.Ink,
        OutlineWidth = 22,
        Drop = 7,
    };

    Element _mascot = null!;
    Image _figure = null!;
    Image _glow = null!;
    Label _message = null!;
    Action? _done;

    protected override bool ClosesBeside => true;

    /// <summary>A tap goes on at once.</summary>
    public override void GoBack() => _done?.Invoke();

    public void Show(string message, Action done)
    {
        _done = done;
        _message.Text = message;
        _figure.Picture = ServiceController.Get<SkinController>()!.GetCurrentSkin().Pictures.Whole;
        _ = _mascot.PopIn(0.35f).Delay(0.15f);
        _ = _glow.PopIn(0.5f).Delay(0.3f);
        _ = _message.PopIn().Delay(0.55f);
        Call.After(0.3f, Cheer, Pace.Unscaled, owner: this);
    }

    protected static Element Build(CelebrationView view, Kit kit)
    {
        view._mascot = kit.Layers(
            view._figure = kit.Icon(Icons.Cube(Palette.You), MascotSize),
            kit.Icon(Icons.Crown, CrownSize).On(Middle, y: MascotSize / 2 + 20)
        );
        return kit.Layers(
            view._glow = kit.Icon(Glow, 1300).On(Middle, y: 120),
            view._mascot.On(Middle, y: 120),
            view._message = kit.Plain("", MessageStyle, 980).On(Middle, y: -290)
        );
    }

    void Cheer()
    {
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        _ = _mascot.PunchPosition(new(0, 70, 0), 1.4f, vibrato: 4, elasticity: 0).On(Pace.Unscaled);
    }

    static Picture Glow =>
        Picture.Of("Celebration glow", 400, 400, drawing =>
            drawing.Shadow(Shape.Circle(200, 200, 105), Palette.Gold.WithAlpha(0.85f), 42, 0)
        );
}

/// <summary>The whole arena is the player's.</summary>
public sealed class CountryInstantWinView : CelebrationView
{
    internal static Element Build(CountryInstantWinView view, Kit kit) =>
        CelebrationView.Build(view, kit);
}

/// <summary>Another continent can be played on.</summary>
public sealed class ContinentUnlockedView : CelebrationView
{
    internal static Element Build(ContinentUnlockedView view, Kit kit) =>
        CelebrationView.Build(view, kit);
}
