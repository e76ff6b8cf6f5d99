using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class TransitionTests : GameTest
{
    readonly UIController _ui;

    public TransitionTests() =>
        _ui = Interface
            .AddCanvas("Interface")
            .Object.Add(
                new UIController
                {
                    Configuration =
                    [
                        UIViewConfig.Of<Left>(Nothing, UIViewLayerType.MainScreens, Slide, true),
                        UIViewConfig.Of<Right>(Nothing, UIViewLayerType.MainScreens, Slide, true),
                    ],
                }
            );

    static UISlideTransition Slide => new() { Duration = 0.1f, EaseType = Ease.Linear };

    [Theory]
    [InlineData(1, 3, 1080)] // the next tab comes from the right
    [InlineData(3, 1, -1080)]
    [InlineData(2, 2, 0)]
    [InlineData(-1, 2, 0)] // there was no tab before: it is there at once
    public void Screens_slide_like_their_tabs(int from, int to, float start)
    {
        var left = _ui.OpenScreenSync<Left>()!;

        var right = _ui.OpenScreenSync<Right>(
            transitionParams: new UISlideTransitionParams(from, to)
        )!;

        Assert.Equal(start, right.AnchoredPosition.X);
        Run(10);
        Assert.Equal(0, right.AnchoredPosition.X);
        Assert.Equal(from == -1 ? -1080 : -start, left.AnchoredPosition.X);
        Assert.Equal((false, true), (left.IsOpen, right.IsOpen));

        _ui.OpenScreenSync<Left>();
        Assert.Equal(0, left.AnchoredPosition.X);
    }

    static Element Nothing(UIView view, Kit kit) => Element.New<Element>("Content");

    sealed class Left : UIScreenView;

    sealed class Right : UIScreenView;
}
