using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Boot;

/// <summary>Loading screen that the player sees until the game is ready.</summary>
public sealed class UILoadingScreenView(Element titleAndBar, ProgressBar bar) : Component
{
    const float FillSeconds = 3;
    const float InitialFillFraction = 0.3f;
    const float FadeSeconds = 0.2f;
    const float MaxScale = 1.6f;

    /// <summary>Drawing order in front of the interface, which is built behind the loading screen.</summary>
    const int CanvasOrder = 50;

    static readonly TextStyle Title = TextStyles.Headline with { Size = 190, OutlineWidth = 44 };

    public static void Show()
    {
        var kit = new UiKit();
        var canvas = UserInterface.AddCanvas("Loading", order: CanvasOrder);
        var sea = new SeaBackground();
        sea.IsPointerTarget = true;
        canvas.Add(sea);
        var title = kit.PlainText("TOLVA 2", Title, 1000).At(Middle, y: 105);
        var bar = kit.ProgressBar("Progress", Palette.Amber, 620).At(Middle, y: -205);
        var titleAndBar = canvas.Add(kit.ScalingLayers(MaxScale, Middle, title, bar));
        bar.SetFillFraction(InitialFillFraction);
        bar.FillTo(1, FillSeconds);
        canvas.Object.Add(new UILoadingScreenView(titleAndBar, bar));
    }

    protected override void OnStart() => StartRoutine(Atlas.AllocatePages());

    /// <summary>Fades the loading screen out. Meanwhile, the player can already click the game behind it.</summary>
    public void FadeOutAndDestroy()
    {
        var canvas = Get<Element>()!;
        canvas.IgnoresPointer = true;
        Scenes.MakePersistent(Object);
        bar.FillTo(1, FadeSeconds / 2);
        // Otherwise, the title would shine through the home screen. In a tall window, it has no room to grow first.
        _ = titleAndBar.GrowTo(0, FadeSeconds, Ease.InQuad);
        _ = canvas.FadeTo(0, FadeSeconds).Delay(FadeSeconds).OnComplete(Object.Destroy);
    }
}
