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
        var character = Element.New<Button>("Character");
        character.Click += EventBus.FireCharacterClick;
        CountryView.SkinDisplayView.Add(character);
        character.Stretch();
        return kit.Layers(
            SeaBackground.Make(),
            kit.Sides(
                CountryView,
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
}
