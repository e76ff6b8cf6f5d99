using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.Ui;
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
        // In the first match, the player would be told how to steer instead.
        AnalyticsHelper.SetGameCount(15);
        Match.Play();
        RunFrames(2 * Second);
    }

    static string Headline => Assert.Single(Scenes.FindComponents<GamePlayTextEffectView>()).Text;

    static Label Hint =>
        Assert
            .Single(Scenes.FindComponents<MatchHintView>())
            .Object.GetInChildren<Label>(includeInactive: true)!;

    [Fact]
    public void Completing_a_quest_says_at_once_and_in_the_revive_offer_that_the_country_is_won()
    {
        var message = $"{_quest.Country.LocalizedName}: all yours!";

        ServiceController.Get<WorldMapQuestTaskManager>().Complete();
        RunFrames(Second);
        Assert.Equal(message, Headline);
        Match.MainPlayer!.Die();
        RunUntil(() => Ui!.CurrentPopup is RevivePopupView);

        Assert.Contains(Ui!.CurrentPopup!.Object.GetAll<Label>(), label => label.Text == message);
    }

    [Fact]
    public void A_hint_says_for_some_seconds_that_the_match_goes_on_after_its_quest_is_completed()
    {
        var hint = Hint;
        Assert.NotEqual("ChallengeWon", hint.TranslationKey);

        ServiceController.Get<WorldMapQuestTaskManager>().Complete();
        RunFrames(Second);
        Assert.Equal("ChallengeWon", hint.TranslationKey);
        Assert.True(hint.Object.IsActiveInHierarchy);
        RunFrames(11 * Second);

        Assert.False(hint.Object.IsActiveInHierarchy && hint.TranslationKey == "ChallengeWon");
    }

    [Fact]
    public void The_hint_about_the_first_key_waits_until_the_player_knows_that_the_match_goes_on()
    {
        var hint = Hint;
        Match.MainPlayer!.SetMovementEnabled(false, "test");
        Match.MainPlayer.SetInvincible(true);
        var spawner = ServiceController.Get<SpawnManager>();
        spawner.RemoveSpawnedObjects();

        ServiceController.Get<WorldMapQuestTaskManager>().Complete();
        spawner.Spawn(
            new("test", KeyCollectable.Template) { CountPerLevel = 1, MinimapIcon = Icons.Key },
            Match.MainPlayer.Position.XY() + new Vector2(60, 0)
        );
        RunFrames(9 * Second);
        Assert.Equal("ChallengeWon", hint.TranslationKey);
        RunFrames(7 * Second);

        Assert.Equal("FirstKey", hint.TranslationKey);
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

    [Fact]
    public void An_arrow_leads_to_a_colour_pump_while_the_quest_asks_for_one()
    {
        var spawner = ServiceController.Get<SpawnManager>();
        Match.MainPlayer!.SetMovementEnabled(false, "test");
        Match.MainPlayer.SetInvincible(true);
        RunUntil(() => spawner.SpawnedObjects.Any(thing => thing is GameplayColorPumpItem));
        RunFrames(Second);
        Assert.False(HasArrowToPump());

        ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = new()
        {
            Task = WorldMapQuestTasks.UseXTimesColorPump,
            RequiredCount = 1,
        };
        RunUntil(HasArrowToPump);
        ServiceController.Get<WorldMapQuestTaskManager>().Complete();
        RunFrames(Second);

        Assert.False(HasArrowToPump());
    }

    static bool HasArrowToPump() =>
        Scenes
            .FindComponents<SpawnableFollower>()
            .Any(arrow => arrow.Spawnable is GameplayColorPumpItem);
}
