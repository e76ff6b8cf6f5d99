namespace Tolva2.Tests.Core;

public class ExternalLinksTests : GameTest
{
    [Theory]
    [InlineData("https://tolva.example/help?id=1", true)]
    [InlineData("HTTP://tolva.example", true)]
    [InlineData("mailto:?subject=Invite&body=%22%20%24%28reboot%29", true)]
    [InlineData("", false)]
    [InlineData(null, false)]
    [InlineData("tolva.example", false)]
    [InlineData("/usr/bin/reboot", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("\\\\server\\share\\run.exe", false)]
    public void A_link_is_opened_only_if_it_leads_to_a_web_page_or_a_new_mail(
        string? address,
        bool isOpened
    )
    {
        var browser = ExternalLinks.UriOpener;
        List<Uri> opened = [];
        ExternalLinks.UriOpener = uri =>
        {
            opened.Add(uri);
            return Task.CompletedTask;
        };
        ExternalLinks.Open(address).Forget();
        ExternalLinks.UriOpener = browser;

        Assert.Equal(isOpened ? 1 : 0, opened.Count);
    }
}
