using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>The missions of a day that are not claimed yet. What is claimed leaves a gap until nothing flies any more.</summary>
public sealed class MissionsListView : Stack
{
    const float Gap = 18;
    const float CloseSeconds = 0.25f;
    const float SecondsBetweenCards = 0.2f;

    readonly List<MissionsListItemView> _cards = [];
    Kit _kit = null!;
    MissionsScreenView _screen = null!;
    float _width;
    Element _rest = null!;

    public static MissionsListView Make(Kit kit, MissionsScreenView screen, float width)
    {
        var list = New<MissionsListView>("Missions of the Day");
        (list._kit, list._screen, list._width) = (kit, screen, width);
        (list.Spacing, list.GlideSeconds) = (Gap, CloseSeconds);
        list.Add(
            list._rest = kit.Text(
                "WeeklyMissions/come_back",
                Lettering.Caption with
                {
                    Size = 46,
                },
                width,
                MissionsListItemView.CardHeight
            )
        );
        return list;
    }

    public void SetData(MissionDayModel day, bool isAnimated)
    {
        Clear(_cards);
        foreach (var mission in day.GetOrderedUnclaimedMissions())
        {
            var card = MissionsListItemView.Make(_kit, _screen, _width);
            card.SetData(mission);
            Add(card);
            if (isAnimated)
                card.Appear(_cards.Count * SecondsBetweenCards);
            _cards.Add(card);
        }
        _rest.Object.IsActive = day.IsClaimed;
    }

    /// <summary>Room for all missions of a day.</summary>
    public static float HeightOf(int cards) =>
        cards * (MissionsListItemView.CardHeight + Gap) - Gap;

    /// <summary>The others move up.</summary>
    public void CloseGaps()
    {
        if (_cards.Exists(static card => !card.IsLeaving))
            Presentation.Feedback.Play("MissionMove");
        Clear(_cards.FindAll(static card => card.IsLeaving));
    }

    void Clear(List<MissionsListItemView> cards)
    {
        foreach (var card in cards)
            card.Object.Destroy();
        _cards.RemoveAll(static card => card.IsDestroyed);
    }
}
