using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class WidgetTests : GameTest
{
    [Fact]
    public void A_light_flare_crosses_the_screen_and_pauses_off_screen_before_it_returns()
    {
        var band = UserInterface.AddCanvas("Interface").Add(new Element("Band"));
        band.Object.Add(new PrismFlare { FlareDuration = 0.5f, PauseDuration = 0.5f });

        Assert.Equal(-1080, band.AnchoredPosition.X);
        RunFrames(Second / 4);
        Assert.Equal(270, band.AnchoredPosition.X, 1f);
        RunFrames(Second / 2);
        Assert.Equal(1620, band.AnchoredPosition.X, 1f);
        RunFrames(Second / 2);
        Assert.Equal(270, band.AnchoredPosition.X, 1f);
    }

    [Fact]
    public void A_countdown_label_shows_the_time_left_and_reports_its_end_only_once()
    {
        StartServices(new Tolva2.Boot.TimeProvider());
        var (clock, ends) = (ServiceController.Get<ITimeController>(), 0);
        var label = UserInterface.AddCanvas("Interface").Add(new Label("Label"));
        var timer = label.Object.Add(new TimerView());

        timer.Initialize(clock.LocalNow.AddSeconds(90.5f), () => ends++, setTextOnExpiration: true);
        RunFrames();
        Assert.Equal("1m 30s", label.Text);
        RunFrames(89, frameSeconds: 1);
        Assert.Equal(("1s", 0), (label.Text, ends));
        RunFrames(4, frameSeconds: 1);
        Assert.Equal(("Ended", 1), (label.TranslationKey, ends));

        timer.Initialize(clock.LocalNow.AddSeconds(30.5f), () => ends++);
        RunFrames();
        timer.Pause();
        RunFrames(60, frameSeconds: 1);
        Assert.Equal(("30s", 1), (label.Text, ends));
    }

    [Fact]
    public void A_button_is_pale_and_its_price_is_red_until_the_player_has_enough_coins()
    {
        var kit = new UiKit();
        var price = kit.CurrencyLabel(50);
        price.TurnsRedIfTooExpensive = true;
        var button = kit.Button("Play", Palette.Green).With(price);
        UserInterface.AddCanvas("Interface").Add(button);
        price.ShowPrice(new(Currency.CO, 10));
        Assert.True(button.IsTooExpensive);
        Assert.Equal("#FF2727", price.Label.Style.Colour);

        CurrenciesController.AddCurrency(Currency.CO, 10, Placement.store_purchase);

        Assert.False(button.IsTooExpensive);
        Assert.Equal(Colour.White, price.Label.Style.Colour);
    }

    [Fact]
    public void A_chest_that_is_closed_while_its_lid_still_rises_is_closed_in_the_end()
    {
        var chest = new ChestView(new UiKit());
        UserInterface.AddCanvas("Interface").Add(chest);
        chest.Init(ChestType.Gems);
        var lid = chest.Object.GetAll<Element>().Single(element => element.Name == "Lid");
        var place = lid.AnchoredPosition;

        chest.Open();
        RunFrames();
        chest.Close();
        RunFrames(Second);

        Assert.Equal((place, Vector3.One), (lid.AnchoredPosition, lid.Object.LocalScale));
    }

    [Fact]
    public void An_open_chest_shines_even_if_it_was_still_closing_when_the_player_opened_it_again()
    {
        var chest = new ChestView(new UiKit());
        UserInterface.AddCanvas("Interface").Add(chest);
        chest.Init(ChestType.Gems);
        chest.Open();
        RunFrames(Second);
        var lights = GetOpacities();

        chest.Close();
        RunFrames();
        chest.Rattle(1).Kill(complete: true);
        chest.Open();
        RunFrames(Second);

        Assert.Equal(lights, GetOpacities());

        float[] GetOpacities() =>
            [.. chest.Object.GetAll<Image>().Select(image => MathF.Round(image.Alpha, 3))];
    }

    [Fact]
    public void An_element_returns_to_its_own_angle_when_its_shaking_is_stopped()
    {
        var tag = UserInterface.AddCanvas("Interface").Add(new Element("Tag"));
        tag.Object.LocalDegreesAboutZ = -8;
        var shake = tag.Object.Add(
            new ShakeComponent { SecondsToFirstShake = (1, 1), SecondsBetweenShakes = (60, 60) }
        );

        RunFrames(Second + 5);
        Assert.NotEqual(-8, tag.Object.LocalDegreesAboutZ, 1f);
        shake.Enabled = false;
        Assert.Equal((-8, Vector3.One), (tag.Object.LocalDegreesAboutZ, tag.Object.LocalScale));
        RunFrames(Second * 2);
        Assert.Equal(-8, tag.Object.LocalDegreesAboutZ, 0.01f);
    }
}
