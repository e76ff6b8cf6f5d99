using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Popups and flying coins of the <see cref="UiKitGallery"/>.</summary>
static class UiKitGalleryPopups
{
    static readonly ParticleSettings FlyingCoin = new(Icons.Coin)
    {
        Size = 70,
        Speed = (200, 700),
        LifetimeSeconds = (0.6f, 0.9f),
        SizeOverLife = new((0, 1), (1, 0.8f)),
    };

    /// <summary>Shows a popup over the canvas. Its builder receives the callback that closes the popup.</summary>
    public static void Open(UiKit kit, Element canvas, Func<UiKit, Action, Element> buildPopup)
    {
        Element? shade = null;
        var page = buildPopup(kit, () => shade?.Object.Destroy());
        shade = kit.WithBackdrop(page);
        canvas.Add(shade);
        shade.FillParent();
        page.Object.LocalScale = new(0.6f);
        page.ScaleTo(1, 0.3f, Ease.OutBack).On(TimeSource.Unscaled);
    }

    /// <summary>Makes coins that burst out of an element and fly to the counter. Each adds 5 to the counter.</summary>
    public static ParticleEmitter MakeCoinBurst(Element from, Counter counter)
    {
        var air = from.Add(new Element("Flying coins"));
        air.Order = 1;
        var coins = air.Object.Add(
            new ParticleEmitter
            {
                ParticleSettings = FlyingCoin,
                ParticlesPerBurst = 8,
                Target = counter.Icon.Object,
                PlaysWhenEnabled = false,
                TimeSource = TimeSource.Unscaled,
            }
        );
        coins.ParticleArrived += arrival =>
        {
            counter.Show(counter.Value + 5);
            if (arrival.IsFirst || arrival.IsLast)
                counter.Pulse();
        };
        return coins;
    }

    public static Element Settings(UiKit kit, Action close) =>
        kit.Popup(
            "SETTINGS",
            close,
            kit.LabelledRow("Music", kit.Slider("MusicVolume", 0.5f, _ => { }, 454)),
            kit.LabelledRow("Sounds", kit.Slider("SoundVolume", 0.8f, _ => { }, 454)),
            kit.LabelledRow("Full screen", kit.ToggleSwitch("FullScreen", false, _ => { })),
            kit.LabelledRow("Map on the left", kit.ToggleSwitch("MapLeft", true, _ => { })),
            kit.LabelledRow("Language", kit.ValueButton("ChosenLanguage", "English", () => { })),
            kit.LabelledRow("Name", kit.TextField("PlayerName", "Player 1", _ => { })),
            kit.TextButton("Help", colour: Palette.PlayerBlue)
        );

    public static Element Prizes(UiKit kit, Action close) =>
        kit.Column(
            kit.Text("34% PAINTED!", TextStyles.Headline with { Colour = Palette.Gold }, 980, 130),
            kit.ProgressRing(320, Palette.Danger, kit.Icon(Icons.Crown, 170)),
            kit.Row(
                kit.Prize(new(Currency.CO, 120)),
                kit.Prize(new(Currency.GE, 5)),
                kit.Prize(new(Currency.CHEST, 1))
            ),
            kit.Button("COLLECT", Palette.Green, close, 500, 170),
            kit.TextButton("NoThanks", close)
        );
}
