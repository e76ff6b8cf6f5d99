using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class UIButtonViewTests : InterfaceTest
{
    /// <summary>How long a button takes to shrink or grow, in frames.</summary>
    const int Step = Second * 15 / 100;

    readonly Button _button = new UiKit().TextButton("Later", () => { });

    public UIButtonViewTests() => Canvas.Add(_button);

    float Scale => _button.Object.LocalScale.X;

    [Fact]
    public void A_pulsing_button_shrinks_while_it_is_pressed_and_pulses_again_after_its_release()
    {
        _button.Object.Add(new UIScalingAnimation());
        RunFrames(Second / 2);
        Assert.InRange(Scale, 1.05f, 1.15f);

        MovePointer(_button.CanvasCentre, isDown: true);
        RunFrames(Step);
        Assert.Equal(0.9f, Scale, 0.001f);

        MovePointer(_button.CanvasCentre, isDown: false);
        RunFrames(Step - 1);
        Assert.Equal(1.1f, Scale, 0.001f);
        MovePointer(Vector2.Zero, isDown: false);
        RunFrames(Step);
        Assert.Equal(1, Scale, 0.01f);
        RunFrames(Second);
        Assert.Equal(1.2f, Scale, 0.01f);
    }

    [Fact]
    public void A_button_hidden_while_it_is_pressed_returns_to_full_size_and_can_be_pressed_again()
    {
        MovePointer(_button.CanvasCentre, isDown: true);
        RunFrames(Step);
        _button.Object.IsActive = false;
        RunFrames();
        _button.Object.IsActive = true;
        MovePointer(_button.CanvasCentre, isDown: false);
        Assert.Equal(1, Scale);

        MovePointer(_button.CanvasCentre, isDown: true);
        RunFrames(Step);
        Assert.Equal(0.9f, Scale, 0.001f);
    }
}
