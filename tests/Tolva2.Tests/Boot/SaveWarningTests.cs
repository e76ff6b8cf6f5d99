using Tolva2.Boot;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Boot;

public sealed class SaveWarningTests : FullGameTest
{
    [Fact]
    public void A_popup_tells_the_player_only_once_where_an_unreadable_save_was_moved()
    {
        for (var number = 0; number < 2; number++)
        {
            Preferences.WaitForPendingWrites();
            File.WriteAllText(Path.Combine(TestFolder, "preferences"), $"Half a year, {number}");
            Preferences.SaveAndWait();
            ExpectError("is kept in");
            RunFrames(Second);
            Assert.Equal(number == 0, Ui!.CurrentPopup is SaveMovedPopupView);
            Ui.CurrentPopup?.GoBack();
            Assert.Equal(number == 0, Preferences.QuarantineFolder is null);
        }
    }
}
