using Tolva2.ArenaItems;
using Tolva2.LevelEnd;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Popup that says how to win the country of the active quest, and starts the match there.</summary>
public sealed class WorldQuestPopupView : UIPopupView
{
    static readonly Vector2 CountrySize = new(640, 370);

    /// <summary>Size of the country with its flag above and its sides below.</summary>
    static readonly Vector2 SceneSize = new(700, 498);

    /// <summary>Width of the picture in a wide window.</summary>
    const float PictureWidth = 700;

    const float ObjectiveWidth = 760;
    const float ObjectiveFontSize = 46;

    /// <summary>Size of the task's text beside the icon of a power-up.</summary>
    const float WidthBesidePowerUp = 660;
    const float FontSizeBesidePowerUp = 39;
    const float PowerUpSize = 110;

    readonly Label _title;
    readonly Image _powerUp;
    readonly Label _objective;
    readonly PillLabel _timer;
    readonly CountryView _country;
    readonly NoThanksView _noThanks;
    WorldV3ActiveQuestModel? _quest;

    public WorldQuestPopupView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        var textStyle = TextStyles.Strong with { Size = ObjectiveFontSize };
        var scene = kit.Layers(
            _country = new CountryView(kit, CountrySize).At(ElementLayout.Bottom, y: 28)
        );
        scene.SetSize(SceneSize);
        SetContent(
            kit.Popup(
                _title = kit.PopupTitle(""),
                Close,
                kit.PopupPicture(scene, Palette.WaterTop, PictureWidth),
                _timer = kit.TimePill(),
                kit.Row(
                    _powerUp = kit.Icon(Icons.QuestionMark, PowerUpSize),
                    _objective = kit.Text("", textStyle, ObjectiveWidth, 130)
                ),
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
        _objective.Text =
            $"{quest.Description}<br><size=80%>{Localization.Get("OneMatchWinsCountry")}</size>";
        ShowPowerUp(quest);
        _noThanks.ShowWithDefaultDelay();
    }

    /// <summary>If the player must find a power-up in the arena, shows its icon beside the task.</summary>
    void ShowPowerUp(WorldV3ActiveQuestModel quest)
    {
        var powerUp = PowerUps.UsableInMatch.FirstOrDefault(powerUp =>
            powerUp.TrackingIds.Quest == quest.TaskModel.Task
        );
        _powerUp.Object.IsActive = powerUp is not null;
        if (powerUp is not null)
            _powerUp.Picture = powerUp.Icon;
        _objective.Width = powerUp is null ? ObjectiveWidth : WidthBesidePowerUp;
        _objective.Style = _objective.Style with
        {
            Size = powerUp is null ? ObjectiveFontSize : FontSizeBesidePowerUp,
            Align = powerUp is null ? TextAlign.Centre : TextAlign.Start,
        };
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
