using Tolva2.LevelEnd;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Popup that says how to win the country of the active quest, and starts the match there.</summary>
public sealed class WorldQuestPopupView : UIPopupView
{
    static readonly Vector2 CountrySize = new(640, 370);

    /// <summary>Size of the sea around the country, with space for a flag above and for the country's sides below.</summary>
    static readonly Vector2 SeaSize = new(804, 550);

    readonly Label _title;
    readonly Label _objective;
    readonly Counter _timer;
    readonly CountryView _country;
    readonly NoThanksView _noThanks;
    WorldV3ActiveQuestModel? _quest;

    public WorldQuestPopupView()
    {
        var kit = new UiKit();
        var textStyle = TextStyles.Strong with { Size = 46 };
        var sea = kit.Icon(ControlPictures.RoundedBox(Palette.WaterTop, 40), 0);
        sea.SetSize(SeaSize);
        sea.Add(_country = new CountryView(kit, CountrySize).At(ElementLayout.Bottom, y: 54));
        SetContent(
            kit.Popup(
                _title = kit.PopupTitle(""),
                Close,
                _timer = kit.Counter("Time left", Icons.Stopwatch, 230),
                sea,
                _objective = kit.Text("", textStyle, 760, 130),
                kit.Button("Play", Palette.Amber, Start, 460),
                _noThanks = kit.NoThanks(Close)
            )
        );
    }

    protected override bool ClosesOnOutsideClick => true;

    public event Action? StartClick;

    public void Show(WorldV3ActiveQuestModel quest)
    {
        _quest = quest;
        _title.ShowTranslation("Challenge", quest.Country.LocalizedName);
        _country.SetCountry(quest.Country, showFlag: true);
        var skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        _country.SetColor(skin.ZoneColor, skin.Pattern);
        _country.AnimateProgressLoop();
        _country.IndicatorView.Object.IsActive = false;
        _objective.Text =
            $"{quest.Description}<br><size=80%>{Localization.Get("ChallengePrize")}</size>";
        _noThanks.ShowWithDefaultDelay();
    }

    protected override void OnUpdate()
    {
        if (_quest is null)
            return;
        _timer.Label.Text = WorldQuestIndicatorView.Format(_quest.RemainingSeconds);
        if (_quest.IsOver && IsOpen)
            Close();
    }

    void Start()
    {
        Close();
        Safely.Raise(StartClick);
    }
}
