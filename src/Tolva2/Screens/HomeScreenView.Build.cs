using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Screens;

/// <summary>What stands where.</summary>
public sealed partial class HomeScreenView
{
    static readonly Vector2 CountrySize = new(830, 720);

    protected internal override Element Build(Kit kit)
    {
        Blocker = Element.New<Element>("Blocker");
        Blocker.Stretch();
        Blocker.TakesPointer = true;
        Blocker.Object.IsActive = false;
        PlayButton = kit.Button("Play", Palette.Go, OnPlayButtonClicked, 500, 184);
        PlayButton.Object.Add(new ShineComponent());
        CountryView = CountryView.Make(kit, CountrySize);
        CountryView.SkinDisplayView.Add(MakeCharacterButton());
        return kit.Layers(
            JourneyController.IsEnabled ? Element.New<Element>("Planet") : SeaBackground.Make(),
            kit.Sides(
                JourneyController.IsEnabled ? CountryPlace = MakePlace() : CountryView,
                height: 205,
                ProgressBar = CountryProgressBarView.Make(kit).At(Top, y: -170),
                SidePlace = kit.Column().At(TopLeft, EventMargin, -EventTop),
                PlayButton.At(Bottom, y: 405),
                StartOffer = StartRVController.Make(kit).At(Bottom, y: 620)
            ),
            EventFrame = Element.New<WindowFrame>("Event Frame"),
            Blocker
        );
    }

    /// <summary>In the journey the country lies behind the screen, with the character on it.</summary>
    static Element MakePlace()
    {
        var place = Element.New<Element>("Country");
        place.SetSize(CountrySize);
        place.Add(MakeCharacterButton());
        return place;
    }

    static Button MakeCharacterButton()
    {
        var character = Element.New<Button>("Character");
        character.Click += EventBus.FireCharacterClick;
        character.Stretch();
        return character;
    }
}
