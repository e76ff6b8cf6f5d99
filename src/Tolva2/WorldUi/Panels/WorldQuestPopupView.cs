using Tolva2.CountryUi;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Popup that says how to win the country of the active quest, and starts the match there.</summary>
public sealed class WorldQuestPopupView : UIPopupView
{
    static readonly Vector2 CountrySize = new(570, 370);

    /// <summary>Size of the country with its flag above and its sides below.</summary>
    static readonly Vector2 SceneSize = new(700, 498);

    readonly Label _title;
    readonly Label _objective;
    readonly PillLabel _timer;
    readonly CountryView _country;
    readonly NoThanksView _noThanks;
    WorldV3ActiveQuestModel? _quest;

    public WorldQuestPopupView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        var textStyle = TextStyles.Strong with { Size = 46 };
        var scene = kit.Layers(
            _country = new CountryView(kit, CountrySize).At(ElementLayout.Bottom, y: 28)
        );
        scene.SetSize(SceneSize);
        SetContent(
            kit.Popup(
                _title = kit.PopupTitle(""),
                Close,
                kit.PopupPicture(scene, Palette.WaterTop),
                _timer = kit.TimePill(),
                _objective = kit.Text("", textStyle, 760, 130),
                kit.MainButton("Play", Start),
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
        _objective.Text = quest.Description;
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
