using Tolva2.Screens;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>Says for which country the next matches are played.</summary>
public sealed class NextCountryPopupView : UIPopupView
{
    static readonly Vector2 CountrySize = new(560, 340);
    static readonly Vector2 SeaMargin = new(200, 250);

    /// <summary>It stands at the upper right end of the country and flies beyond it.</summary>
    static readonly Vector2 RoomForFlag = new(40, 48);

    CountryView _country = null!;
    Label _name = null!;

    protected override bool ClosesBeside => true;

    protected internal override Element Build(Kit kit) =>
        kit.Popup(
            "NextCountry",
            GoBack,
            MakeSea(_country = CountryView.Make(kit, CountrySize)),
            _name = kit.Plain(
                "",
                Lettering.Reading with
                {
                    Weight = TextWeight.Heavy,
                    Size = 64,
                },
                760
            ),
            kit.Button("LetsGo", Palette.Go, Play, 460)
        );

    void Play()
    {
        Close();
        ServiceController.Get<HomeController>()!.Play();
    }

    static Image MakeSea(CountryView country)
    {
        var sea = New<Image>("Sea");
        sea.Picture = Surface.Panel(Palette.WaterTop, 42);
        sea.SetSize(country.Size + SeaMargin);
        sea.Add(country.On(Placing.Middle, x: -RoomForFlag.X, y: -RoomForFlag.Y));
        return sea;
    }

    public void Show(WorldV3CountryModel next)
    {
        _country.IndicatorView.IsEnabled = false;
        _country.SetCountry(next, showFlag: true);
        _name.Text = next.LocalizedName;
    }
}
