using Tolva2.LevelEnd;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Screens;

static class HomeScreenTemplate
{
    static readonly Vector2 CountrySize = new(830, 720);

    public static Element Build(HomeScreenView view, Kit kit)
    {
        view.Blocker = Element.New<Element>("Blocker");
        view.Blocker.Stretch();
        view.Blocker.TakesPointer = true;
        view.Blocker.Object.IsActive = false;
        view.PlayButton = kit.Button("Play", Palette.Go, view.OnPlayButtonClicked, 500, 184);
        view.PlayButton.Object.Add(new ShineComponent());
        return kit.Layers(
            SeaBackground.Make(),
            view.CountryView = CountryView.Make(kit, CountrySize).At(Middle, y: 205),
            view.ProgressBar = CountryProgressBarView.Make(kit).At(Top, y: -170),
            view.PlayButton.At(Bottom, y: 405),
            view.StartOffer = StartRVController.Make(kit).At(Bottom, y: 620),
            view.Blocker
        );
    }
}
