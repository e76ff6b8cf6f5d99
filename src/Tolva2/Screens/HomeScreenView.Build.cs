using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Screens;

/// <summary>What stands where.</summary>
public sealed partial class HomeScreenView
{
    static readonly Vector2 CountrySize = new(830, 720);

    /// <summary>In a tall window, buttons hang at both sides of the country.</summary>
    static readonly Edges SideButtons = new(105, 0, 57, 0);

    protected internal override Element Build(Kit kit)
    {
        Blocker = Element.New<Element>("Blocker");
        Blocker.Stretch();
        Blocker.TakesPointer = true;
        Blocker.Object.IsActive = false;
        PlayButton = kit.Button("Play", Palette.Go, OnPlayButtonClicked, 500, 184);
        PlayButton.Object.Add(new ShineComponent());
        var sides = kit.Sides(
            CountryPlace = MakeCountry(kit),
            height: 205,
            ProgressBar = CountryProgressBarView.Make(kit).At(Top, y: -170),
            SidePlace = kit.Column().At(TopLeft, EventMargin, -EventTop),
            PlayButton.At(Bottom, y: 405),
            StartOffer = StartRVController.Make(kit).At(Bottom, y: 620)
        );
        sides.Clearance = SideButtons;
        return kit.Layers(
            JourneyController.IsEnabled ? Element.New<Element>("Planet") : SeaBackground.Make(),
            sides,
            EventFrame = Element.New<WindowFrame>("Event Frame"),
            Blocker
        );
    }

    /// <summary>In the journey it lies behind the screen, on a planet and with the character on it, and only its place is here.</summary>
    Element MakeCountry(Kit kit)
    {
        CountryView = CountryView.Make(kit, CountrySize);
        CountryView.SetEnabled(!JourneyController.IsEnabled);
        var place = kit.Layers(CountryView);
        place.SetSize(CountrySize);
        CountryView.Stretch();
        var character = Element.New<Button>("Character");
        character.Click += EventBus.FireCharacterClick;
        (JourneyController.IsEnabled ? place : CountryView.SkinDisplayView).Add(character);
        character.Stretch();
        return place;
    }
}
