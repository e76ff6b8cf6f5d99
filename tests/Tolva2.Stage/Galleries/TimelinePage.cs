using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Page that tests animations: gifts that grow one after another, and a cube that changes colour.</summary>
static class TimelinePage
{
    public static Element Build(UiKit kit, Action<Func<UiKit, Action, Element>> showPage)
    {
        Element[] gifts = [.. Enumerable.Range(0, 4).Select(_ => kit.Icon(Icons.Gift, 190))];
        var parade = gifts[0].Object.Add(new TweenAnimation());
        foreach (var gift in gifts)
            parade.Tweens.Add(
                new TweenLocalScale
                {
                    Target = gift.Object,
                    Duration = 0.4f,
                    StartValue = new(0.3f),
                    EndValue = new(1),
                    Curve = new((0, 0), (0.7f, 1.2f), (1, 1)),
                }
            );
        for (var i = 1; i < gifts.Length; i++)
            parade.SetTweenLink(parade.Tweens[i - 1], parade.Tweens[i]);
        var cube = new Element("Cube");
        cube.SetSize(new(300, 300));
        cube.Object.Add(new Sprite { Picture = Icons.Crown, Size = new(260, 0) });
        var looks = cube.Object.Add(new TweenAnimatorController());
        looks.AddNewSpriteSheetAnimation(
            "Cold",
            [.. MakeCubeFrames(Palette.PlayerBlue, Palette.WaterTop)]
        );
        looks.AddNewSpriteSheetAnimation(
            "Warm",
            [.. MakeCubeFrames(Palette.Danger, Palette.Gold, Palette.Amber)]
        );
        return kit.Column(
            kit.TitleBand("Time lines", Palette.Gold, Palette.Danger),
            kit.Row([.. gifts]),
            kit.Row(
                kit.Button("FORWARD", Palette.Amber, () => parade.Play(), 370),
                kit.Button("BACK", Palette.PlayerBlue, () => parade.PlayBackward(), 270),
                kit.Button("SWING", Palette.Green, () => TogglePingPong(parade), 290)
            ),
            cube,
            kit.Row(
                kit.Button("COLD", Palette.PlayerBlue, () => looks.Play("Cold"), 300),
                kit.Button("WARM", Palette.Danger, () => looks.Play("Warm"), 300),
                kit.Button("PAINT", Palette.Green, () => showPage(PaintingPage.Build), 300)
            )
        );

        static IEnumerable<FrameData> MakeCubeFrames(params Colour[] colours) =>
            colours.Select(colour => new FrameData(Icons.Cube(colour)));
    }

    static void TogglePingPong(TweenAnimation animation)
    {
        animation.Loop = animation.Loop == LoopType.None ? LoopType.PingPong : LoopType.None;
        animation.Play();
    }
}
