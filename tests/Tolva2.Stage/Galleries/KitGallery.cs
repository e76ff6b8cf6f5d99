using Tolva2.Economy;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Every control in every state.</summary>
static class KitGallery
{
    public static void Register() => Scenes.Register("Kit", Build);

    internal static void Build()
    {
        var kit = new Kit();
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20.01f }
        );
        new SceneObject("Sea").Add(new Presentation.SeaView { Camera = camera });
        var canvas = Interface.AddCanvas("Canvas");
        var pressed = kit.Button("OPEN", Palette.You, Nothing, 300);
        var locked = kit.Button("LEVEL 5", "#AEB9D6", Nothing, 300);
        locked.IsLocked = true;
        var free = kit.Button("FREE", Palette.Go, Nothing, 300);
        var bar = kit.Bar("Steps", Palette.Gold, 600);
        bar.SetShare(0.4f);
        bar.Label.Text = "8 / 20";
        var coins = kit.Counter("Coins", Icons.Coin, 160);
        coins.Show(950);
        var gems = kit.Counter("Gems", Icons.Gem, 150);
        gems.Show(12);
        canvas.Add(
            kit.Column(
                kit.Row(
                    kit.Button("PLAY", Palette.Go, Nothing, 330),
                    kit.Button("CLAIM", Palette.Gain, Nothing, 300),
                    kit.Button("OPEN", Palette.You, Nothing, 300)
                ),
                kit.Row(kit.Button("LATER", "#93A3CC", Nothing, 330), locked, pressed),
                kit.Row(
                    kit.PriceButton(
                        "CoinPrice",
                        new(Currency.CO, 1200),
                        Palette.Gain,
                        Nothing,
                        330
                    ),
                    kit.PriceButton("GemPrice", new(Currency.GE, 15), "#A65BFF", Nothing, 300),
                    free
                ),
                kit.Row(
                    kit.Switch("On", true, _ => { }),
                    kit.Switch("Off", false, _ => { }),
                    kit.Slider("Volume", 0.62f, _ => { })
                ),
                kit.Row(bar, coins, gems),
                kit.Headline("FRANCE"),
                kit.Card(
                    860,
                    kit.Text("Paint 30 % in a match", Kit.Reading, 700),
                    kit.Row(
                        kit.Icon(Icons.Cube(Palette.Danger), 120),
                        kit.Icon(Icons.Chest("#C97A2B"), 160),
                        kit.Icon(Icons.Crown, 120)
                    )
                ),
                kit.Row(
                    kit.Icon(Icons.Globe, 100),
                    kit.Icon(Icons.Ticket, 100),
                    kit.Icon(Icons.Lock, 100),
                    kit.IconButton("Settings", Icons.Gear, "#93A3CC", Nothing),
                    kit.IconButton("Close", Icons.Cross, Palette.Danger, Nothing)
                )
            )
        );
        kit.Badge(free, "1");
        Interface.Settle();
    }

    static void Nothing() { }
}
