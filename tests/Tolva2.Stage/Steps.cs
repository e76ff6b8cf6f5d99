using System.Globalization;
using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Events;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.TeamBattle;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>The steps that a script can use, by name.</summary>
static class Steps
{
    const float MaxWaitSeconds = 30;

    static Vector2 _stick;

    public static readonly Dictionary<string, Func<string[], Task>> Table = new()
    {
        ["wait"] = words => WaitSeconds(ParseNumber(words[0])),
        ["until"] = words =>
            WaitUntilActive(words[0], words.Length > 1 ? ParseNumber(words[1]) : MaxWaitSeconds),
        ["key"] = words => PressKey(Enum.Parse<Key>(words[0], ignoreCase: true)),
        ["tap"] = words => SimulatedPointer.Tap(words[0]),
        ["debug"] = words => RunNow(() => UseDebugField(words[0], words[1], words[2..])),
        ["die"] = _ => RunNow(Die),
        ["powerup"] = words =>
            RunNow(() => ServiceController.Get<BonusManager>().UsePowerUp(GetPowerUp(words[0]))),
        ["power"] = words =>
            RunNow(() =>
                PowerTestMatch.GivePlayerChargedPower(
                    words[0],
                    words.Length > 1 ? (int)ParseNumber(words[1]) : 1
                )
            ),
        ["hero"] = words => RunNow(() => PowerTestMatch.Select(words[0])),
        ["give-random-powers"] = _ => RunNow(PowerTestMatch.GiveEverybodyRandomPowers),
        ["print-power-effects"] = _ => PowerEffectMeasurement.PrintPowerEffects(),
        ["screenshot-powers"] = words => PowerTestMatch.SavePowerScreenshots(words[0], words[1..]),
        ["pump"] = _ => RunNow(() => SpawnInFrontOfPlayer(GameplayColorPumpItem.Template)),
        ["pickup"] = words => RunNow(() => SpawnInFrontOfPlayer(GetPickupTemplate(words[0]))),
        ["own"] = words => RunNow(() => Own(ParseNumber(words[0]) / 100)),
        ["finish"] = words => RunNow(() => UseDebugField("Gameplay", "Die with %", words[0])),
        ["return-to-land"] = _ => ReturnToOwnLand(),
        ["invincible"] = _ => RunNow(MakePlayerInvincible),
        ["kill"] = _ => RunNow(KillNearestBot),
        ["print-buttons"] = _ => RunNow(PrintButtons),
        ["drag"] = words =>
            SimulatedPointer.DragElement(
                words[0],
                new(ParseNumber(words[1]), ParseNumber(words[2]))
            ),
        ["autopilot"] = words => RunNow(() => Autopilot.SetEnabled(words[0] == "on")),
        ["accept-revives"] = words =>
            RunNow(() => AutoRevive.AcceptFirstRevives((int)ParseNumber(words[0]))),
        ["draw-only-screenshots"] = _ => RunNow(() => GameWindow.DrawsOnlyForScreenshots = true),
        ["check-cut-off-elements"] = _ => RunNow(CutOffElementChecker.StartWatching),
        ["check-rules"] = _ => RunNow(MatchRuleChecker.StartWatching),
        ["open-chest"] = words => RunNow(() => OpenChest(Enum.Parse<ChestType>(words[0]))),
        ["choose-country"] = words => CountryChooser.Choose(words.FirstOrDefault()),
        ["tap-chests"] = _ => OpenAllChests(),
        ["print-chest-odds"] = words =>
            RunNow(() => ChestOdds.PrintTable((int)ParseNumber(words[0]))),
        ["simulate-heroes"] = words =>
            RunNow(() => CharacterCollectionSimulation.Play((int)ParseNumber(words[0]))),
        ["fill"] = words =>
            RunNow(() =>
                WorldDataModel.Instance.CurrentCountryProgressInt = (int)ParseNumber(words[0])
            ),
        ["country"] = words => RunNow(() => SetNextCountry(words[0])),
        ["pad"] = words => PressPadButton(ParsePadKey(words[0])),
        ["type"] = words => RunNow(() => Input.FeedText(string.Join(' ', words))),
        ["steer"] = words =>
            RunNow(() => HoldPadStick(new(ParseNumber(words[0]), ParseNumber(words[1])))),
        ["state"] = words => RunNow(() => GameStateReport.Write(words[0])),
        ["screenshot"] = words => GameHost.TakeScreenshot(words[0]),
        ["screenshot-new-views"] = words => ViewScreenshotRecorder.StartRecording(words[0]),
        ["screenshot-views"] = words => ViewTour.SaveScreenshots(words[0], words[1..]),
        ["open-views"] = ViewTour.VisitViews,
        ["check-arrow-keys"] = ViewTour.ExploreViewsWithArrowKeys,
        ["start-quest"] = _ => RunNow(ViewOpener.StartQuestMatch),
        ["simulate-seasons"] = words =>
            RunNow(() => SeasonSimulation.Play((int)ParseNumber(words[0]))),
        ["clock"] = words =>
            RunNow(() => Clock.SetUtc(Clock.UtcNow.AddHours(ParseNumber(words[0])))),
        ["match-count"] = words =>
            RunNow(() => AnalyticsHelper.SetGameCount((int)ParseNumber(words[0]))),
        ["random-clicks"] = words => MonkeyTester.PlayFor(ParseNumber(words[0])),
        ["matches"] = words =>
            MonkeyTester.PlayMatches(
                (int)ParseNumber(words[0]),
                words.Length > 1 ? Enum.Parse<GameMode>(words[1]) : null
            ),
        ["keyboard"] = words => PlayByKeys(usesGamepad: false, words),
        ["gamepad"] = words => PlayByKeys(usesGamepad: true, words),
        ["team-battles"] = words => EventMatchRunner.PlayTeamBattle((int)ParseNumber(words[0])),
        ["battle-royale"] = words => EventMatchRunner.PlayBattleRoyale((int)ParseNumber(words[0])),
        ["day"] = words =>
            ScriptedPlayer.PlayDay(
                (int)ParseNumber(words[0]),
                words.Contains("waits"),
                words.Contains("brief")
            ),
        ["start-match"] = _ => ScriptedPlayer.StartMatch(),
        ["conquer"] = words => ScriptedPlayer.ConquerCountries((int)ParseNumber(words[0])),
        ["check-earnings"] = _ => RunNow(EarningsChecker.Open),
        ["print-memory"] = _ => RunNow(MemoryReport.PrintMemoryUse),
        ["loading-overlay"] = words =>
            RunNow(() => ShowLoadingOverlay(Enum.Parse<LoadingView.LoadingViewType>(words[0]))),
        ["record-earnings"] = words => RunNow(() => ProgressLog.StartRecording(words[0])),
        ["server"] = _ =>
            RunNow(() => NakamaServer.ClientFactory ??= new FakeGameServer().NewClient),
        ["reload"] = _ => ReloadGame(),
        ["quit"] = _ => RunNow(App.Quit),
    };

    static GameplayController Match =>
        ServiceController.TryGet<GameplayController>() is { IsInGame: true } match
            ? match
            : throw new StageException("No match is running");

    static Player Player =>
        Match.MainPlayer ?? throw new StageException("The player is not in the arena yet");

    /// <summary>Presses a button or sets a value of the testers' menu, without opening the menu.</summary>
    static void UseDebugField(string page, string name, params string[] value)
    {
        var debugger = ServiceController.Get<TolvaDebugger>();
        var fields = debugger.BuildPage(page)
            ?? throw new StageException(
                $"There is no page '{page}'. Pages: {string.Join(", ", debugger.Titles)}"
            );
        var field = fields.Find(name)
            ?? throw new StageException(
                $"The page '{fields.Title}' has no field '{name}'. Fields: {string.Join(", ", fields.Fields.Select(known => known.Name))}"
            );
        if (!field.TrySimulateInput(value is [] ? null : string.Join(' ', value)))
            throw new StageException(
                $"{field.Name} does not accept '{string.Join(' ', value)}' now"
            );
    }

    /// <summary>Gives the player a round land with this share of the arena, from 0 to 1.</summary>
    public static void Own(float share)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var player = Player;
        var radius = MathF.Sqrt(share * arena.SurfaceArea / MathF.PI);
        var circle = VectorExtends.GetCirclePoints(player.Position.XY(), radius);
        player.PlayerZone!.GenerateZoneMesh(circle, checkOverflow: false);
        player.CutZones(circle);
    }

    static Task PlayByKeys(bool usesGamepad, string[] stepArguments) =>
        stepArguments.Contains("one-key")
            ? new ButtonMasher(usesGamepad).Play((int)ParseNumber(stepArguments[0]))
            : new KeyNavigator(usesGamepad).Play((int)ParseNumber(stepArguments[0]));

    /// <summary>Makes the player invincible, and hides the shield, because it would cover the character in screenshots.</summary>
    static void MakePlayerInvincible()
    {
        UseDebugField("Gameplay", "Hide Shield?", "on");
        UseDebugField("Gameplay", "Invincible Player", "on");
    }

    /// <summary>Kills the player as if a bot had done it. In a team battle, it is a bot of the other team.</summary>
    static void Die()
    {
        if (ServiceController.TryGet<TeamBattleZoneManager>() is { Player: { } player } teams)
            player.Die(deathReason: DeathReason.hit_trail, killer: teams.Enemies.FirstOrDefault());
        else
            Player.Hit(ServiceController.Get<ZoneManager>().Players.Find(other => other.IsAI));
    }

    /// <summary>Steers straight to the nearest border of the player's land, which closes the loop.</summary>
    static async Task ReturnToOwnLand()
    {
        var player = Player;
        while (player is { IsDead: false, IsPlayerInZone: false, PlayerZone: { } land })
        {
            // The middle of the land can lie outside it, for example if the land is a crescent. Its outline cannot.
            var (outline, position) = (land.ZonePoints, player.Position.XY());
            if (outline.Length > 0)
                Input.FeedStick(
                    (
                        outline[Territory.FindNearestPointIndex(outline, position)] - position
                    ).NormalizedOrZero()
                );
            await Wait.NextFrame;
        }
    }

    public static void KillNearestBot()
    {
        var player = Player;
        ServiceController
            .Get<ZoneManager>()
            .Players.Where(other => other is { IsAI: true, IsDead: false })
            .MinBy(other => Vector3.Distance(other.Position, player.Position))
            ?.Hit(player);
    }

    static void SpawnInFrontOfPlayer(Template template)
    {
        const float distance = 9;
        var player = Player;
        template.Instantiate<Spawnable>().Position = player.Position + player.Object.Up * distance;
    }

    static Template GetPickupTemplate(string kind) =>
        kind switch
        {
            "Key" => KeyCollectable.Template,
            "Coin" => ItemCoin.Template,
            "Charge" => BreakTimePickup.Template,
            "Season" => CollectToWinCollectibleView.MakeCollectibleTemplate(
                ServiceController.Get<CollectToWinController>().CurrentTheme
            ),
            _ => VisualBonusItem.MakePowerUpTemplate(GetPowerUp(kind)),
        };

    static BonusBase GetPowerUp(string kind) =>
        PowerUps.Find(kind)
        ?? throw new StageException(
            $"There is no power-up '{kind}'. Power-ups: {string.Join(", ", PowerUps.UsableInMatch.Select(known => known.PowerUpType))}"
        );

    static async Task WaitSeconds(float seconds) =>
        await Wait.Seconds(seconds, TimeSource.Unscaled);

    static async Task WaitUntilActive(string name, float maxSeconds)
    {
        var end = Clock.UnscaledTime + maxSeconds;
        while (!IsActive(name))
        {
            if (Clock.UnscaledTime > end)
                throw new StageException($"{name} did not appear within {maxSeconds} s");
            await Wait.NextFrame;
        }
    }

    /// <summary>Returns whether an element with this name or a component of this class is active. Views must be open.</summary>
    static bool IsActive(string name) =>
        UserInterface.Find(name) is not (null or UIView { IsOpen: false })
        || Scenes
            .FindComponents<Component>()
            .Exists(c =>
                c.IsActiveAndEnabled
                && c.GetType().Name == name
                && c is not UIView { IsOpen: false }
            );

    public static async Task PressKey(Key key)
    {
        Input.FeedKey(key, isDown: true);
        await Wait.NextFrame;
        await Wait.NextFrame;
        Input.FeedKey(key, isDown: false);
        await Wait.NextFrame;
    }

    /// <summary>Presses and releases a gamepad button. The stick keeps its position.</summary>
    public static async Task PressPadButton(Key button)
    {
        Pad.FeedState(_stick, button);
        await Wait.NextFrame;
        await Wait.NextFrame;
        Pad.FeedState(_stick);
        await Wait.NextFrame;
    }

    /// <summary>Returns the key for a button of the gamepad, such as "A", or for an arrow of its D-pad, such as "Left".</summary>
    static Key ParsePadKey(string name) =>
        Enum.TryParse<Key>($"Pad{name}", ignoreCase: true, out var button)
            ? button
            : Enum.Parse<Key>(name, ignoreCase: true);

    static void HoldPadStick(Vector2 stickPosition) => Pad.FeedState(_stick = stickPosition);

    static void OpenChest(ChestType type) =>
        ServiceController.Get<ChestsController>().Open(type, "stage");

    /// <summary>Taps until all chests that are waiting have been opened.</summary>
    static async Task OpenAllChests()
    {
        while (ServiceController.TryGet<ChestsController>() is { IsOpen: true })
        {
            ServiceController.Get<UIController>().CurrentPopup?.GoBack();
            await Wait.Seconds(0.1f, TimeSource.Unscaled);
        }
    }

    /// <summary>Sets the country of the next match, even if the game has not started and has no testers' menu yet.</summary>
    static void SetNextCountry(string countryCode)
    {
        var world = WorldDataModel.Instance;
        (world.OverrideFillingCountryTarget, world.IsOverrideFillingCountryActive) = (
            countryCode,
            true
        );
    }

    /// <summary>Shows a loading overlay, which disappears by itself.</summary>
    static void ShowLoadingOverlay(LoadingView.LoadingViewType type) =>
        ServiceController.Get<LoadingView>().Show(type, isFinished: static () => true);

    static void PrintButtons() =>
        Console.WriteLine(
            string.Join(", ", SimulatedPointer.GetClickableButtons().Select(b => b.Object.Name))
        );

    /// <summary>Loads the game again, and waits until the screens of the old one are gone.</summary>
    static async Task ReloadGame()
    {
        var oldScreens = ServiceController.Get<UIController>();
        GameSceneLoader.ReloadGame();
        await Wait.Until(() => oldScreens.IsDestroyed);
    }

    static Task RunNow(Action action)
    {
        action();
        return Task.CompletedTask;
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
