using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <param name="Unlocked">The continent that opened with it.</param>
public sealed record NextCountryModel(WorldV3CountryModel Country, WorldV3ContinentModel? Unlocked);

/// <summary>Says for which country the next matches are played.</summary>
public sealed class NextCountryPopupView : UIPopupView
{
    static readonly Vector2 CountrySize = new(560, 400);
    static readonly Vector2 SeaMargin = new(200, 190);

    CountryView _country = null!;
    Label _name = null!;
    Label _continent = null!;

    protected override bool ClosesBeside => true;

    internal static Element Build(NextCountryPopupView view, Kit kit) =>
        kit.Card(
            860,
            kit.Headline("NextCountry", 760),
            view._continent = kit.Plain("", Kit.Reading, 760),
            MakeSea(view._country = CountryView.Make(kit, CountrySize)),
            view._name = kit.Plain(
                "",
                Kit.Reading with
                {
                    Weight = TextWeight.Heavy,
                    Size = 64,
                },
                760
            ),
            kit.Button("LetsGo", Palette.Go, view.Play, 460)
        );

    void Play()
    {
        Close();
        ServiceController.Get<HomeController>()!.Play();
    }

    static Image MakeSea(CountryView country)
    {
        var sea = Element.New<Image>("Sea");
        sea.Picture = Surface.Panel(Palette.WaterTop, 42);
        sea.SetSize(country.Size + SeaMargin);
        sea.Add(country);
        return sea;
    }

    public void Show(NextCountryModel next)
    {
        _country.IndicatorView.IsEnabled = false;
        _country.SetCountry(next.Country, showFlag: true);
        _name.Text = next.Country.LocalizedName;
        _continent.Object.IsActive = next.Unlocked is not null;
        if (next.Unlocked is not { } continent)
            return;
        LocalizationParametersController.SetParameter("CONTINENT", continent.Title);
        _continent.Text = LocalizationManager.GetTranslation("ContinentUnlocked");
        Feedback.Play("ConfettiBig");
    }
}
