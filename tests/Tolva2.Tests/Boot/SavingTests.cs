using Tolva2.Boot;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Boot;

public sealed class SavingTests : MenuTest
{
    [Fact]
    public void Who_has_another_saved_state_hears_once_where_it_is()
    {
        for (var number = 0; number < 2; number++)
        {
            Preferences.WaitForDisk();
            File.WriteAllText(Path.Combine(Folder, "preferences"), $"Half a year, {number}");
            Preferences.SaveAndWait();
            ExpectError("is kept in");
            Run(Second);
            Assert.Equal(number == 0, Ui!.CurrentPopup is SaveMovedPopupView);
            Ui.CurrentPopup?.GoBack();
            Assert.Equal(number == 0, Preferences.QuarantineFolder is null);
        }
    }
}
