namespace Tolva2.Tests.Engine;

public class SystemLocaleTests
{
    [Theory]
    [InlineData("de_AT.UTF-8", "de", "AT")]
    [InlineData("pt-br", "pt", "BR")]
    [InlineData("zh-Hans-CN", "zh", "CN")]
    [InlineData("en", "en", "")]
    [InlineData("C.UTF-8", "", "")]
    [InlineData("", "", "")]
    public void Names_of_all_systems_are_understood(string name, string language, string country) =>
        Assert.Equal((language, country), SystemLocale.Parse(name));
}
