using Tolva2.Characters;
using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>The elements of the popup.</summary>
public sealed partial class PowersChestPopupView
{
    const int TapCount = 5;

    /// <summary>How much the island with the chest is enlarged at most in a wide window.</summary>
    const float MaxStageScale = 1.7f;

    static readonly Vector2 StagePosition = new(0, -215);

    readonly ThemedBackground _sky;

    /// <summary>The island with the chest. Both leave the screen together when the chest is empty.</summary>
    readonly Element _stage;
    readonly IslandView _island = new();
    readonly ChestView _chest;
    readonly PowersChestLayoutController _cards = new();
    readonly Label _title;
    readonly Counter _counter;
    readonly Steps _progress;
    readonly Label _hint;

    public PowersChestPopupView()
    {
        var kit = new UiKit();
        var screen = kit.SkyScreen(
            "OpenChest",
            Tap,
            kit.ScalingLayers(
                MaxStageScale,
                new(0.5f, 0.34f),
                _stage = kit.Layers(
                    _island.On(Middle),
                    _chest = new ChestView(kit).On(Middle, y: 43)
                )
            ),
            _cards,
            _title = kit.Headline("").On(Middle, y: 770),
            _counter = kit.Counter("Cards", Icons.Cards).On(Middle, y: 640),
            _progress = kit.Steps(TapCount, Palette.Gold, 84, 34).On(Middle, y: -735),
            _hint = kit.Text("TapToOpen", TextStyles.Subtitle(48), 900).On(Middle, y: -830)
        );
        _progress.MissingPicture = ControlPictures.HudPlate(17);
        _sky = screen.Sky;
        SetContent(screen);
    }

    /// <summary>Resets all elements for a new chest, and creates its cards, which stay hidden at first.</summary>
    void ResetPopup()
    {
        foreach (var element in (Element[])[_title, _counter, _progress, _hint])
        {
            // The last chest has hidden them by shrinking them.
            Tweens.Kill(element);
            element.Object.LocalScale = Vector3.One;
            element.Object.IsActive = true;
        }
        Tweens.Kill(_stage);
        _stage.Object.IsActive = true;
        _stage.On(Middle, StagePosition.X, StagePosition.Y);
        _counter.Show(_data.GetCardCountAfterTaps(_tapsTaken));
        _progress.Show(_tapsTaken);
        _hint.TranslationKey = "CharacterPowers/cp_tap_to_upgrade";
        SetRarity(Rarity);
        var kit = new UiKit();
        _cards.Initialize(_data.Characters.Select(entry => new PowersChestCardView(kit, entry)));
    }

    void SetRarity(CharacterRarityType rarity)
    {
        _chest.Init(rarity.Chest);
        _title.SetRarityText(rarity);
        _title.Style = TextStyles.Headline with { Colour = rarity.Colour.Lighter(0.45f) };
        _island.Show(rarity.Colour);
        _sky.Theme = rarity.Theme;
    }

    /// <summary>Shows a text such as "+10", which rises beside the chest and fades. Each tap uses the other side.</summary>
    void ShowAddedCardsText(int count)
    {
        var added = new UiKit().PlainText($"+{count}", TextStyles.Headline, 300);
        _stage.Add(added.On(Middle, _tapsTaken % 2 == 0 ? -400 : 400, 250));
        added.FloatAwayAndDestroy(new(0, 150), seconds: 0.9f);
    }
}
