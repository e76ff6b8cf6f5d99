using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Presentation;

public sealed class QuestMatchTests : FullGameTest
{
    readonly WorldV3ActiveQuestModel _quest;

    public QuestMatchTests()
        : base("with-season.json")
    {
        var countries = ServiceController.Get<WorldCountryController>();
        countries.TryConquerCountry(countries.GetCountryByCode("mx")!, byQuest: false);
        var quests = ServiceController.Get<WorldQuestController>();
        quests.TrySetQuestAvailable(force: true);
        quests.SetQuestBeingPlayedNow(true);
        _quest = quests.LatestQuest!;
        Match.Play();
        RunFrames(2 * Second);
    }

    [Fact]
    public void The_revive_offer_shows_the_quest_of_the_match_instead_of_the_killer()
    {
        RunUntil(() => ServiceController.Get<ZoneManager>().Players.Count > 1);
        var killer = ServiceController.Get<ZoneManager>().Players.Find(player => player.IsAI)!;

        Match.MainPlayer!.Hit(killer);
        RunUntil(() => Ui!.CurrentPopup is RevivePopupView);

        Assert.Contains(Ui!.CurrentPopup!.Object.GetAll<Label>(), label =>
            label.Text == _quest.Description
        );
        Assert.Null(UserInterface.Find("Killed By"));
    }
}
