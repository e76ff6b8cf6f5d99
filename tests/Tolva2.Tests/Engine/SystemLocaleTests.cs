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
    public void Language_and_country_are_read_from_the_locale_names_of_all_operating_systems(
        string name,
        string language,
        string country
    ) => Assert.Equal((language, country), SystemLocale.Parse(name));
}
