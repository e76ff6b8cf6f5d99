using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Boot;

/// <summary>Loading screen that the player sees until the game is ready.</summary>
public sealed class UILoadingScreenView(ProgressBar bar) : Component
{
    const float FillSeconds = 3;
    const float InitialFillFraction = 0.3f;
    const float FadeSeconds = 0.2f;
    const float CubeSize = 130;

    /// <summary>Drawing order in front of the interface, which is built behind the loading screen.</summary>
    const int CanvasOrder = 50;

    static readonly Vector2 Right = new(1, 0.5f);

    static readonly TextStyle Title = new()
    {
        Size = 190,
        Weight = FontWeight.Heavy,
        OutlineWidth = 14,
        OutlineColour = Palette.Ink,
    };

    public static void Show()
    {
        var kit = new UiKit();
        var canvas = UserInterface.AddCanvas("Loading", order: CanvasOrder);
        var sea = new SeaBackground();
        sea.IsPointerTarget = true;
        canvas.Add(sea);
        canvas.Add(kit.PlainText("TOLVA 2", Title, 1000).At(Middle, y: 120));
        var bar = kit.ProgressBar("Progress", Palette.Amber, 620).At(Middle, y: -160);
        canvas.Add(bar);
        bar.Fill.Add(
            kit.Icon(Icons.Cube(Palette.PlayerBlue), CubeSize).On(Right, y: CubeSize * 0.6f)
        );
        bar.SetFillFraction(InitialFillFraction);
        bar.FillTo(1, FillSeconds);
        canvas.Object.Add(new UILoadingScreenView(bar));
    }

    protected override void OnStart() => StartRoutine(Atlas.AllocatePages());

    /// <summary>Fades the loading screen out. Meanwhile, the player can already click the game behind it.</summary>
    public void FadeOutAndDestroy()
    {
        var canvas = Get<Element>()!;
        canvas.IgnoresPointer = true;
        Scenes.MakePersistent(Object);
        bar.FillTo(1, FadeSeconds);
        _ = canvas.FadeTo(0, FadeSeconds).Delay(FadeSeconds).OnComplete(Object.Destroy);
    }
}
