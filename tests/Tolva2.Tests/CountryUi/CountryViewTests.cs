using Tolva2.CountryUi;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Tests.CountryUi;

public sealed class CountryViewTests : GameTest
{
    readonly CountryView _view;

    public CountryViewTests()
    {
        _view = new CountryView(new UiKit(), new(800, 600));
        UserInterface.AddCanvas("Interface").Add(_view);
    }

    [Fact]
    public void The_outline_of_a_country_is_scaled_to_fill_its_box_without_distortion()
    {
        Vector2[] hill = [new(0, 0), new(4, 0), new(2, 1)];

        var shape = new CountryOutline("a hill", hill, new(800, 600));

        Assert.Equal(new Vector2(800, 200), shape.Size);
        Assert.Equal((0, 100), shape.GetEdgesAt(0.25f));
        Assert.Null(shape.GetEdgesAt(1.5f));
    }

    [Theory]
    [InlineData(0.125f, "12%", true)] // 12.5 is rounded to 12, because halves go to the even number
    [InlineData(0.375f, "38%", true)]
    [InlineData(0.005f, "0%", false)]
    [InlineData(1, "100%", true)]
    public void The_painted_percentage_of_a_country_is_rounded_and_hidden_at_0_percent(
        float paintedShare,
        string text,
        bool isShown
    )
    {
        _view.SetProgress(paintedShare, instantly: true);
        RunFrames(20);

        var label = _view.IndicatorView.Object.GetInChildren<Label>()!;
        Assert.Equal(text, label.Text);
        Assert.Equal(isShown ? 1 : 0, label.Object.LocalScale.X);
    }

    [Theory]
    [InlineData(0.01f)]
    [InlineData(0.49f)]
    [InlineData(0.97f)]
    [InlineData(1)]
    public void The_painted_percentage_of_a_country_covers_no_land_or_flag_and_stands_beside_unpainted_land(
        float paintedShare
    )
    {
        foreach (var country in WorldAssets.Countries)
        {
            _view.SetCountry(country, showFlag: true);
            _view.SetProgress(paintedShare, instantly: true);

            var percentage = _view.IndicatorView;
            var place = percentage.AnchoredPosition;
            var shape = new CountryOutline(country.Code, country.Points, _view.Size);
            Assert.DoesNotContain(shape.Points, point =>
                Math.Abs(point.X - place.X) < percentage.HalfWidth && point.Y < place.Y
            );
            Assert.True(
                place.X + percentage.HalfWidth < _view.AttractorTarget.AnchoredPosition.X + 1,
                country.Code
            );
            var cloth = _view.FlagView.Object.GetAll<Image>().Last();
            var text = Rect.Around(percentage.CanvasCentre, new(2 * percentage.HalfWidth, 60));
            Assert.False(cloth.CanvasArea.Overlaps(text), country.Code);
        }
    }

    [Fact]
    public void The_flag_of_every_country_stands_on_its_northern_coast()
    {
        foreach (var country in WorldAssets.Countries)
        {
            _view.SetCountry(country, showFlag: true);
            var shape = new CountryOutline(country.Code, country.Points, _view.Size);
            var foot = _view.FlagView.AnchoredPosition;
            Assert.Equal(shape.GetEdgesAt(foot.X / shape.Size.X)!.Value.Upper, foot.Y, 0.1f);
        }
    }

    [Fact]
    public void The_land_of_every_skin_has_another_colour_than_the_background()
    {
        foreach (var skin in new SkinController().AllSkinsIncludingNonPurchasable)
        {
            var theme = ScreenTheme.GetContrastWith(skin.ZoneColor);
            foreach (var colour in (Colour[])[theme.Top, theme.Bottom])
                Assert.False(colour.IsNearlySameAs(skin.ZoneColor), skin.Id);
        }
    }

    [Fact]
    public void The_character_shown_on_a_country_covers_less_than_30_percent_of_its_land()
    {
        var character = _view.SkinDisplayView;
        foreach (var country in WorldAssets.Countries)
        {
            _view.SetCountry(country, showFlag: false);
            var shape = new CountryOutline(country.Code, country.Points, _view.Size);
            Vector2[] land =
            [
                .. Enumerable
                    .Range(0, 900)
                    .Select(i => new Vector2(i % 30 + 0.5f, i / 30 + 0.5f) / 30 * shape.Size)
                    .Where(shape.Contains),
            ];

            var hidden = land.Count(place =>
                Math.Abs(place.X - character.AnchoredPosition.X) < character.Width / 2
                && Math.Abs(place.Y - character.AnchoredPosition.Y) < character.Height / 2
            );

            Assert.True(hidden < land.Length * 0.3f, country.Code);
        }
    }

    [Fact]
    public void The_paint_animation_of_a_country_ends_exactly_at_the_requested_share()
    {
        _view.SetCountry(WorldAssets.Countries[0], showFlag: true);
        _view.SetProgress(0.2f, instantly: true);

        var filling = _view.AnimateProgressTo(0.7f, seconds: 0.5f);
        RunFrames(30);
        Assert.False(filling.IsCompleted); // the waves on the paint still move
        RunFrames(60);

        Assert.True(filling.IsCompleted);
        Assert.Equal(0.7f, _view.Progress);
    }

    [Fact]
    public void The_character_on_a_country_jumps_once_when_its_new_skin_becomes_visible()
    {
        var skins = new SkinController();
        var figure = _view.SkinDisplayView.Object.Children[0].Get<Element>()!;
        _view.SetSkin(skins.GetSkinById("SHARK"));
        RunFrames(Second * 2);

        _view.SetEnabled(false);
        _view.SetSkin(skins.GetSkinById("FOX"));
        RunFrames(Second * 2);
        _view.SetEnabled(true);
        RunFrames(5);
        Assert.True(figure.AnchoredPosition.Y > 10);

        RunFrames(Second * 2);
        _view.SetSkin(skins.GetSkinById("FOX"));
        RunFrames(5);
        Assert.Equal(0, figure.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void A_character_with_a_tall_hat_does_not_stick_out_above_the_picture_of_the_country()
    {
        _view.SetSkin(new SkinController().GetSkinById("WIZARD"));
        var character = _view.SkinDisplayView;
        foreach (var country in WorldAssets.Countries)
        {
            _view.SetCountry(country, showFlag: false);
            var top = character.CanvasCentre.Y + character.HeightAboveCentre;
            Assert.True(top < _view.CanvasArea.Top + 1, country.Code);
        }
    }
}
