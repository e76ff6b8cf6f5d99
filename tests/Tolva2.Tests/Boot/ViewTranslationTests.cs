using Tolva2.Boot;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.Ui;

namespace Tolva2.Tests.Boot;

public sealed class ViewTranslationTests : FullGameTest
{
    [Fact]
    public void Every_screen_and_popup_can_be_created_without_missing_translations()
    {
        foreach (var view in UIConfiguration.Views)
        {
            var template = Assets.Load<Template>(view.Address);
            var made = template.Result!.Instantiate<UIView>();
            made.AttachToController(Ui!, view, template);
            made.Object.Destroy();
        }

        Assert.Empty(LocalizationManager.MissingTranslationKeys);
    }
}
