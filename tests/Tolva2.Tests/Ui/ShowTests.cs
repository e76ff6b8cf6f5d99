using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class ShowTests : GameTest
{
    static readonly List<string> RecordedSteps = [];

    readonly UIController _ui;
    readonly PrizePopup _popup;

    public ShowTests()
    {
        RecordedSteps.Clear();
        _ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(
                new UIController
                {
                    Configuration =
                    [
                        UIViewConfig.Make<PrizePopup>(UIViewLayerType.Popups, isCached: true),
                    ],
                }
            );
        _popup = _ui.OpenPopup<PrizePopup>()!;
    }

    [Fact]
    public void A_tap_skips_a_prize_animation_and_another_tap_right_after_it_is_ignored()
    {
        _popup.Play();
        RunFrames(2);
        Assert.Equal(["stored"], RecordedSteps);

        _popup.GoBack();
        RunFrames(5);
        _popup.GoBack();
        Assert.Equal(["stored", "flown", "counted"], RecordedSteps);

        RunFrames(Second / 2);
        _popup.GoBack();
        Assert.Equal("went on", RecordedSteps[^1]);
    }

    [Fact]
    public void The_player_can_continue_if_a_prize_animation_fails()
    {
        _popup.FailsHalfway = true;
        _popup.Play();
        RunFrames(2 * Second);

        ExpectError("cannot be shown");
        Assert.Equal(["stored", "flown", "released"], RecordedSteps);
    }

    [Fact]
    public void Closing_a_popup_stops_its_prize_animation()
    {
        _popup.Play();
        RunFrames(2);
        _popup.Close();
        _ui.OpenPopup<PrizePopup>();
        _popup.Play();
        RunFrames(3 * Second);

        Assert.Equal(["stored", "stored", "flown", "counted"], RecordedSteps);
    }

    sealed class PrizePopup : UIPopupView
    {
        readonly Show _show;

        public PrizePopup()
        {
            _show = new(this, onFailure: () => RecordedSteps.Add("released"));
            SetContent(new());
        }

        public bool FailsHalfway { get; set; }

        public void Play() =>
            _show.Play(
                () => RecordedSteps.Add("stored"),
                async () =>
                {
                    await _show.Pause(1);
                    RecordedSteps.Add("flown");
                    if (FailsHalfway)
                        throw new NotSupportedException();
                    await _show.WaitFor(this.FadeTo(1, 1));
                    RecordedSteps.Add("counted");
                }
            );

        public override void GoBack()
        {
            if (!_show.TrySkip())
                RecordedSteps.Add("went on");
        }
    }
}
