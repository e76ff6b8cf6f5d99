using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>
/// The missions of a day that the player has not claimed yet. The place of a claimed mission stays empty until all animations
/// have ended.
/// </summary>
public sealed class MissionsListView : StackPanel
{
    const float CloseSeconds = 0.25f;
    const float SecondsBetweenCards = 0.2f;
    const float FigureSize = 330;

    readonly List<MissionsListItemView> _cards = [];
    readonly UiKit _kit;
    readonly MissionsScreenView _screen;
    readonly float _width;

    /// <summary>Message with the time until midnight. Visible when the player has completed the day.</summary>
    readonly Element _comeBackMessage;
    readonly Image _figure;
    readonly PillLabel _time;

    public MissionsListView(UiKit kit, MissionsScreenView screen, float width)
        : base("Missions of the Day")
    {
        _kit = kit;
        _screen = screen;
        _width = width;
        (Spacing, LayoutAnimationSeconds) = (18, CloseSeconds);
        _figure = kit.Icon(Icons.Cube(Palette.PlayerBlue), FigureSize);
        _time = kit.TimePill();
        var message = kit.Column(
            _figure,
            kit.Text("WeeklyMissions/come_back", TextStyles.Subtitle(46), width, 80),
            _time
        );
        message.Padding = new(0, 60, 0, 0);
        Add(_comeBackMessage = message);
    }

    public void SetData(MissionDayModel day, bool isAnimated)
    {
        Clear(_cards);
        foreach (var mission in day.GetOrderedUnclaimedMissions())
        {
            var card = new MissionsListItemView(_kit, _screen, _width);
            card.SetData(mission);
            Add(card);
            if (isAnimated)
                card.Appear(_cards.Count * SecondsBetweenCards);
            _cards.Add(card);
        }
        _comeBackMessage.Object.IsActive = day.IsClaimed;
        if (day.IsClaimed)
            ShowComeBackTomorrowMessage();
    }

    /// <summary>Whether there is neither a mission nor the message that asks the player to come back tomorrow.</summary>
    public bool IsEmpty => _cards.Count == 0 && !_comeBackMessage.Object.IsActive;

    /// <summary>Removes the cards of claimed missions, so that the cards below them move up.</summary>
    public void RemoveClaimedCards()
    {
        if (_cards.Exists(static card => !card.IsPendingRemoval))
            Feedback.Play("MissionMove");
        Clear(_cards.FindAll(static card => card.IsPendingRemoval));
    }

    void ShowComeBackTomorrowMessage()
    {
        var skin = CharactersManager.Selected?.Skin
            ?? ServiceController.Get<SkinController>().GetCurrentSkin();
        _figure.Picture = skin.Pictures.FullBody;
        var tomorrow = ServiceController.Get<ITimeController>().LocalNow.Date.AddDays(1);
        _time.StartCountdown(tomorrow);
    }

    void Clear(List<MissionsListItemView> cards)
    {
        foreach (var card in cards)
            card.Object.Destroy();
        _cards.RemoveAll(static card => card.IsDestroyed);
    }
}
