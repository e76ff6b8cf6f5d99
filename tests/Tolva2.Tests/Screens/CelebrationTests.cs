using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class CelebrationTests : FullGameTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Enter_or_a_click_on_the_character_skips_a_celebration_and_then_closes_it(
        bool usesKeyboard
    )
    {
        ServiceController.Get<InstantWinController>().ShowCountryInstantWin(() => { });
        var celebration = Ui!.CurrentPopup!;
        RunFrames(Second / 2);

        SkipOrClose();
        RunFrames(Second / 2);
        Assert.Same(celebration, Ui.CurrentPopup);
        Assert.True(celebration.Object.GetInChildren<CharacterFigure>()!.HasCrown);

        SkipOrClose();
        RunFrames(Second / 2);
        Assert.Null(Ui.CurrentPopup);

        void SkipOrClose()
        {
            if (usesKeyboard)
                Type(Key.Enter);
            else
                TapAt(celebration.Object.GetInChildren<CharacterFigure>()!.CanvasCentre);
        }
    }

    [Fact]
    public void A_celebration_starts_the_confetti_after_300_ms_and_shows_its_texts_after_450_and_550_ms()
    {
        var confetti = ServiceController
            .Get<PersistentConfettiView>()
            .Object.GetInChildren<ParticleEmitter>(includeInactive: true)!;
        ServiceController.Get<InstantWinController>().ShowCountryInstantWin(() => { });
        var labels = Ui!.CurrentPopup!.Object.GetAll<Label>(includeInactive: true).ToArray();
        var start = Clock.UnscaledTime;

        AssertStartsAfter(0.3f, () => confetti.IsPlaying);
        AssertStartsAfter(0.45f, () => labels.Any(IsVisible));
        AssertStartsAfter(0.55f, () => labels.All(IsVisible));

        static bool IsVisible(Label label) => UserInterface.IsVisible(label);

        void AssertStartsAfter(float seconds, Func<bool> hasStarted)
        {
            RunUntil(hasStarted);
            Assert.Equal(seconds, Clock.UnscaledTime - start, tolerance: 0.04f);
        }
    }
}
