using Tolva2.Cloud;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class WidgetTests : GameTest
{
    static readonly Vector2 Start = new(500, 900);

    [Theory]
    [InlineData(250, 40, 12, "Horizontal False")]
    [InlineData(-250, 40, 12, "Horizontal True")]
    [InlineData(40, -250, 12, "Vertical True")]
    [InlineData(250, 40, 13, "")] // too slow
    [InlineData(250, -250, 5, "")] // neither this nor that
    [InlineData(190, 0, 5, "")] // too short
    [InlineData(250, 40, 5, "", false)] // the mouse moves on after a click
    [InlineData(250, 40, 5, "Horizontal False", true, 3000)] // it began on the element
    [InlineData(250, 40, 5, "", true, 100)] // it began beside it
    public void A_swipe(
        float x,
        float y,
        int frames,
        string seen,
        bool holds = true,
        float size = 0
    )
    {
        var element = Interface.AddCanvas("Interface");
        var (swipes, touches) = ("", 0);
        var detector = element.Object.Add(new SwipeDetector { FilterDownInRect = size > 0 });
        if (size > 0)
            element.SetSize(new(size));
        detector.OnSwipe += (axis, isNegative) => swipes += $"{axis} {isNegative}";
        detector.OnTouchDown += () => touches++;

        Input.FeedPointer(Start, isDown: true);
        Run();
        Input.FeedPointer(Start, holds);
        Run(frames - 1);
        Input.FeedPointer(Start + new Vector2(x, y), holds);
        Run(3);

        Assert.Equal((seen, 1), (swipes, touches));
    }

    [Theory]
    [InlineData("page", 1)]
    [InlineData("slider", 0)]
    [InlineData("popup", 0)]
    public void A_swipe_counts_only_where_it_was_meant(string on, int expected)
    {
        var swipes = 0;
        var page = Interface.AddCanvas("Page");
        page.Object.Add(new SwipeDetector()).OnSwipe += (_, _) => swipes++;
        var pressed = on switch
        {
            "slider" => Element.New<Slider>("Slider", page.Object),
            "popup" => Interface.AddCanvas("Popup"),
            _ => page,
        };
        pressed.TakesPointer = true;
        pressed.SetSize(Camera.Canvas);
        pressed.Object.Position = page.Object.Position;

        for (var x = 0; x < 5; x++)
        {
            Input.FeedPointer(Start + new Vector2(x * 70, 0), isDown: true);
            Run();
        }

        Assert.Equal(expected, swipes);
    }

    [Fact]
    public void Letters_jump_one_after_another_and_rest()
    {
        var label = Element.New<Label>("Label", Interface.AddCanvas("Interface").Object);
        (label.FitsText, label.Text) = (true, "WAVE");
        label.Object.Add(
            new WaveJumpsAnimation
            {
                JumpHeight = 30,
                JumpDuration = 0.2f,
                StepDelay = 0.2f,
                PauseDuration = 0.2f,
            }
        );

        Run(Second); // the first wave begins after the pause and a step for each letter
        Assert.All(label.Letters.ToArray(), letter => Assert.Equal(0, letter.Offset.Y, 0.1f));
        for (var i = 0; i < 8; i++)
        {
            Run(Second / 10);
            for (var at = 0; at < 4; at++)
                Assert.Equal(i == at * 2 ? 30 : 0, label.Letters[at].Offset.Y, 0.1f);
        }
    }

    [Fact]
    public void A_flare_crosses_the_screen_and_waits_out_of_sight()
    {
        var band = Element.New<Element>("Band", Interface.AddCanvas("Interface").Object);
        band.Object.Add(new PrismFlare { FlareDuration = 0.5f, PauseDuration = 0.5f });

        Assert.Equal(-1080, band.AnchoredPosition.X);
        Run(Second / 4);
        Assert.Equal(270, band.AnchoredPosition.X, 1f);
        Run(Second / 2);
        Assert.Equal(1620, band.AnchoredPosition.X, 1f);
        Run(Second / 2);
        Assert.Equal(270, band.AnchoredPosition.X, 1f);
    }

    [Fact]
    public void A_countdown_ends_once_and_can_be_set_anew()
    {
        Serve(new Tolva2.Boot.TimeProvider());
        var (clock, ends) = (ServiceController.Get<ITimeController>(), 0);
        var label = Element.New<Label>("Label", Interface.AddCanvas("Interface").Object);
        var timer = label.Object.Add(new TimerView());

        timer.Initialize(clock.LocalNow.AddSeconds(90.5f), () => ends++, setTextOnExpiration: true);
        Run();
        Assert.Equal("1m 30s", label.Text);
        Run(89, each: 1);
        Assert.Equal(("1s", 0), (label.Text, ends));
        Run(4, each: 1);
        Assert.Equal(("Ended", 1), (label.Term, ends));

        timer.Initialize(clock.LocalNow.AddSeconds(30.5f), () => ends++);
        Run();
        timer.Pause();
        Run(60, each: 1);
        Assert.Equal(("30s", 1), (label.Text, ends));
    }

    [Fact]
    public void What_shakes_comes_back_to_its_own_place()
    {
        var tag = Element.New<Element>("Tag", Interface.AddCanvas("Interface").Object);
        tag.Object.LocalAngle = -8;
        var shake = tag.Object.Add(new ShakeComponent { FirstWait = (1, 1), NextWait = (60, 60) });

        Run(Second + 5);
        Assert.NotEqual(-8, tag.Object.LocalAngle, 1f);
        shake.Enabled = false;
        Assert.Equal((-8, Vector3.One), (tag.Object.LocalAngle, tag.Object.LocalScale));
        Run(Second * 2);
        Assert.Equal(-8, tag.Object.LocalAngle, 0.01f);
    }
}
