using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class ShowTests : GameTest
{
    static readonly List<string> Notes = [];

    readonly UIController _ui;
    readonly PrizePopup _popup;

    public ShowTests()
    {
        Notes.Clear();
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
    public void A_tap_hurries_and_only_a_later_one_leads_on()
    {
        _popup.Play();
        RunFrames(2);
        Assert.Equal(["stored"], Notes);

        _popup.GoBack();
        RunFrames(5);
        _popup.GoBack();
        Assert.Equal(["stored", "flown", "counted"], Notes);

        RunFrames(Second / 2);
        _popup.GoBack();
        Assert.Equal("went on", Notes[^1]);
    }

    [Fact]
    public void What_fails_lets_the_player_go_on()
    {
        _popup.Fails = true;
        _popup.Play();
        RunFrames(2 * Second);

        ExpectError("cannot be shown");
        Assert.Equal(["stored", "flown", "released"], Notes);
    }

    [Fact]
    public void A_view_that_closes_takes_its_show_along()
    {
        _popup.Play();
        RunFrames(2);
        _popup.Close();
        _ui.OpenPopup<PrizePopup>();
        _popup.Play();
        RunFrames(3 * Second);

        Assert.Equal(["stored", "stored", "flown", "counted"], Notes);
    }

    sealed class PrizePopup : UIPopupView
    {
        readonly Show _show;

        public PrizePopup() => _show = new(this, onFailure: () => Notes.Add("released"));

        public bool Fails { get; set; }

        public void Play() =>
            _show.Play(
                () => Notes.Add("stored"),
                async () =>
                {
                    await _show.Pause(1);
                    Notes.Add("flown");
                    if (Fails)
                        throw new NotSupportedException();
                    await _show.WaitFor(this.FadeTo(1, 1));
                    Notes.Add("counted");
                }
            );

        public override void GoBack()
        {
            if (!_show.TrySkip())
                Notes.Add("went on");
        }
    }
}
