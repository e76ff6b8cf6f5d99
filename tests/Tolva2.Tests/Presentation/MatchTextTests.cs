using Tolva2.Presentation;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Presentation;

/// <summary>Tests for the texts that appear during a match.</summary>
public sealed class MatchTextTests : GameTest
{
    readonly FlyingTextController _texts;
    readonly GamePlayTextEffectController _headlines;
    readonly List<(float Value, float Time)> _shown = [];

    public MatchTextTests()
    {
        var canvas = UserInterface.AddCanvas("Interface");
        _texts = canvas.Add(new FlyingTextController());
        _texts.FlyingTextTriggered += text => _shown.Add((text.Value, Clock.Time));
        _headlines = new() { ScreenView = canvas.Add(new GamePlayTextEffectView()) };
        StartServices(_texts, _headlines);
    }

    [Fact]
    public void Flying_texts_in_a_match_appear_one_after_another_and_not_all_at_once()
    {
        ShowGainText(1);
        ShowGainText(2, customInterval: 1);
        ShowGainText(3);

        RunFrames(120);

        Assert.Equal([1, 2, 3], _shown.Select(text => text.Value));
        Assert.Equal(0.35f, _shown[1].Time - _shown[0].Time, tolerance: 0.03f);
        Assert.Equal(1, _shown[2].Time - _shown[1].Time, tolerance: 0.03f);
    }

    [Fact]
    public void Hiding_all_flying_texts_also_removes_queued_ones_but_new_texts_still_appear()
    {
        ShowGainText(1, delay: 0.5f);
        ShowGainText(2);
        RunFrames(6);

        _texts.ForceHideAll();
        ShowGainText(3);
        RunFrames(60);

        Assert.Equal([3], _shown.Select(text => text.Value));
    }

    [Theory]
    [InlineData(GameplayFlyingTextType.PercentageGain, 2.5f, "+2.5%")]
    [InlineData(GameplayFlyingTextType.Coins, 12, "+12[CO]")]
    [InlineData(GameplayFlyingTextType.SubtleGems, -40, "-40[GE]")]
    public void Flying_texts_show_amounts_with_plus_or_minus_and_a_percent_sign_or_currency_icon(
        GameplayFlyingTextType type,
        float value,
        string expected
    )
    {
        var text = new FlyingTextData(type, value, Colour.White).Text;

        Assert.Equal(expected, ReplaceTags(text));
    }

    [Fact]
    public void A_headline_that_is_not_interruptible_cannot_be_replaced_by_one_about_a_kill()
    {
        var view = _headlines.ScreenView;
        _headlines.ShowTextEffect(new("Speed!", Colour.White, 0.5f, 1.5f, IsInterruptable: false));
        _headlines.ShowTextEffect(new("Double!", Colour.White, 0.5f, 1));
        RunFrames(30);
        Assert.Equal("Speed!", view.Text);

        RunFrames(150);
        Assert.False(view.IsShowing);

        _headlines.ShowTextEffect(new("Double!", Colour.White, 0.5f, 1));
        _headlines.ShowTextEffect(new("Triple!", Colour.White, 0.5f, 1));
        Assert.Equal("Triple!", view.Text);
    }

    [Fact]
    public void A_headline_shown_during_a_match_disappears_as_soon_as_that_match_ends()
    {
        _texts.OnServiceInitialize();
        _headlines.ShowTextEffect(new("Speed!", Colour.White, 0.5f, 1.5f, IsInterruptable: false));

        EventBus.FireGameFinishedAllModes(GameMode.Default);

        Assert.False(_headlines.IsShowing);
    }

    [Fact]
    public void Headlines_about_kills_are_animated_more_strongly_the_more_kills_they_announce()
    {
        var shouts = new KillTextEffectModel
        {
            KillToastTexts =
            [
                new(1, "KillToast/First", "One"),
                new(3, "KillToast/Triple", "Three"),
            ],
        };

        Assert.Equal(0.1f, shouts.GetKillToastTextEffect(1)!.Percent, tolerance: 1e-5f);
        Assert.Equal(0.55f, shouts.GetKillToastTextEffect(3)!.Percent, tolerance: 1e-5f);
        Assert.Null(shouts.GetKillToastTextEffect(2));
    }

    void ShowGainText(float value, float delay = 0, float customInterval = 0) =>
        _texts.ShowText(
            new(GameplayFlyingTextType.PercentageGain, value, Colour.White, delay, customInterval)
        );

    static string ReplaceTags(string text)
    {
        var icons = System.Text.RegularExpressions.Regex.Replace(
            text,
            "<sprite name=(.*?)>",
            "[$1]"
        );
        return System.Text.RegularExpressions.Regex.Replace(icons, "<.*?>", "");
    }
}
