using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Tests.Core;

public sealed class FormattingTests : IDisposable
{
    public void Dispose() => LocalizationManager.SetLanguage(SupportedLanguage.English);

    [Theory]
    [InlineData(SupportedLanguage.English, "1.25K", "12.35K", "1.50K", "7.<size=70%>05%")]
    [InlineData(SupportedLanguage.German, "1,25K", "12,35K", "1,50K", "7,<size=70%>05%")]
    public void Numbers_on_the_screen_use_the_decimal_separator_of_the_selected_language(
        SupportedLanguage language,
        string price,
        string wealth,
        string product,
        string share
    )
    {
        LocalizationManager.SetLanguage(language);
        var counter = new UiKit().Counter("Coins", Icons.Coin);
        counter.Show(12_345);

        Assert.Equal(price, new UiKit().CurrencyLabel(40, new(Currency.CO, 1250)).Label.Text);
        Assert.Equal(wealth, counter.Label.Text);
        Assert.Equal(product, 1500.FormatCurrency());
        Assert.Equal(share, GameplayLeaderboardRowView.Percent(7.05f));
        Assert.Equal(0, MeasureAllocatedBytes(() => counter.Show(counter.Value + 10)));
        Assert.Equal("1.5", Json.Serialize(1.5f));
        Assert.Equal("1.5", $"{1.5f}");
    }

    static long MeasureAllocatedBytes(Action action)
    {
        action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    [Theory]
    [InlineData(-5, "0.##", "0")]
    [InlineData(999.9, "0.##", "999")]
    [InlineData(1234, "0.##", "1.23K")]
    [InlineData(1_500_000, "0.##", "1.5M")]
    [InlineData(999_999_999, "0.##", "1B")]
    [InlineData(1e15, "0.##", "1aa")]
    [InlineData(1e18, "0.##", "1ab")]
    [InlineData(12, "0.?", "12")]
    [InlineData(1500, "0.?", "1.5K")]
    public void Amounts_from_1000_upwards_are_shortened_with_a_suffix_such_as_K_or_M(
        double amount,
        string format,
        string text
    ) => Assert.Equal(text, SuperNumber.ConvertToSuperNumber(amount).ToLine(format));

    [Theory]
    [InlineData(30, "az")]
    [InlineData(31, "ba")]
    [InlineData(680, "zz")]
    [InlineData(681, "aaa")]
    public void The_letter_suffix_of_a_huge_amount_goes_on_from_az_to_ba_and_from_zz_to_aaa(
        int power,
        string suffix
    ) => Assert.Equal($"1{suffix}", new SuperNumber(1, power).ToLine("0"));

    [Theory]
    [InlineData("1.05:03:00", 2, false, "01d 05h")]
    [InlineData("1.00:00:00", 2, false, "01d 00h")]
    [InlineData("23:59:59", 2, false, "23h 59m")]
    [InlineData("00:45:07", 9, false, "45m 07s")]
    [InlineData("00:00:30", 0, false, "00m 30s")]
    [InlineData("00:00:30", 2, true, "30s")]
    [InlineData("02:00:00", 3, true, "2h 0m 0s")]
    public void A_countdown_shows_only_its_largest_time_units(
        string left,
        int digits,
        bool isShort,
        string text
    ) =>
        Assert.Equal(
            text,
            TextFormatHelper.TimeSpanToString(TimeSpan.Parse(left), digits, shortFormat: isShort)
        );

    [Theory]
    [InlineData(1994, "MCMXCIV")]
    [InlineData(4000, "MMMM")]
    [InlineData(0, "")]
    public void Numbers_are_converted_to_Roman_numerals(int number, string text) =>
        Assert.Equal(text, StringUtils.IntToRoman(number));
}
