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
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Every step by its first word.</summary>
static class Steps
{
    const float Patience = 30;

    static Vector2 _stick;

    public static readonly Dictionary<string, Func<string[], Task>> Table = new()
    {
        ["wait"] = words => Sleep(Number(words[0])),
        ["until"] = words => Until(words[0], words.Length > 1 ? Number(words[1]) : Patience),
        ["key"] = words => Press(Enum.Parse<Key>(words[0], ignoreCase: true)),
        ["tap"] = words => Pointer.Tap(words[0]),
        ["test"] = words => Now(() => Test(words[0], words[1], words[2..])),
        ["die"] = _ => Now(Die),
        ["powerup"] = words =>
            Now(() => ServiceController.Get<BonusManager>().UsePowerUp(PowerUpOf(words[0]))),
        ["power"] = words =>
            Now(() => PowersStage.Charge(words[0], words.Length > 1 ? (int)Number(words[1]) : 1)),
        ["character"] = words => Now(() => PowersStage.Select(words[0])),
        ["powerful"] = _ => Now(PowersStage.EmpowerEverybody),
        ["effects"] = _ => PowersTable.Tell(),
        ["powers"] = words => PowersStage.Photograph(words[0], words[1..]),
        ["pump"] = _ => Now(() => PutInTheWay(GameplayColorPumpItem.Template)),
        ["pickup"] = words => Now(() => PutInTheWay(PickupOf(words[0]))),
        ["own"] = words => Now(() => Own(Number(words[0]) / 100)),
        ["finish"] = words => Now(() => Test("Gameplay", "Die with %", words[0])),
        ["home"] = _ => ComeHome(),
        ["invincible"] = _ => Now(BeInvincible),
        ["kill"] = _ => Now(KillNextBot),
        ["buttons"] = _ => Now(TellButtons),
        ["drag"] = words => Pointer.Drag(words[0], new(Number(words[1]), Number(words[2]))),
        ["autopilot"] = words => Now(() => Autopilot.Set(words[0] == "on")),
        ["comebacks"] = words => Now(() => Comebacks.Allow((int)Number(words[0]))),
        ["fast"] = _ => Now(() => GameWindow.DrawsOnlyForScreenshots = true),
        ["edges"] = _ => Now(CutThings.Watch),
        ["referee"] = _ => Now(Referee.Watch),
        ["chest"] = words => Now(() => OpenChest(Enum.Parse<ChestType>(words[0]))),
        ["choose"] = words => Traveller.Choose(words.FirstOrDefault()),
        ["chests"] = _ => EmptyChests(),
        ["odds"] = words => Now(() => ChestOdds.Tell((int)Number(words[0]))),
        ["collect"] = words => Now(() => Collector.Play((int)Number(words[0]))),
        ["fill"] = words =>
            Now(() => WorldDataModel.Instance.CurrentCountryProgressInt = (int)Number(words[0])),
        ["country"] = words => Now(() => PlayFor(words[0])),
        ["pad"] = words => PressPad(PadKey(words[0])),
        ["type"] = words => Now(() => Input.FeedText(string.Join(' ', words))),
        ["steer"] = words => Now(() => Steer(new(Number(words[0]), Number(words[1])))),
        ["state"] = words => Now(() => StateReport.Write(words[0])),
        ["shot"] = words => Performance.Shot(words[0]),
        ["album"] = words => Now(() => Album.Begin(words[0])),
        ["tour"] = words => Tour.Take(words[0], words[1..]),
        ["look"] = Tour.Look,
        ["walk"] = Tour.Walk,
        ["quest"] = _ => Now(Ways.PlayQuest),
        ["seasons"] = words => Now(() => SeasonWalker.Play((int)Number(words[0]))),
        ["clock"] = words => Now(() => Clock.SetUtc(Clock.UtcNow.AddHours(Number(words[0])))),
        ["games"] = words => Now(() => AnalyticsHelper.SetGameCount((int)Number(words[0]))),
        ["fidget"] = words => RestlessHand.PlayFor(Number(words[0])),
        ["matches"] = words =>
            RestlessHand.PlayMatches(
                (int)Number(words[0]),
                words.Length > 1 ? Enum.Parse<GameMode>(words[1]) : null
            ),
        ["keys"] = words => PlayByKeys(isPad: false, words),
        ["pads"] = words => PlayByKeys(isPad: true, words),
        ["teams"] = words => EventMatches.PlayForTeam((int)Number(words[0])),
        ["lava"] = words => EventMatches.PlayInLava((int)Number(words[0])),
        ["day"] = words =>
            Regular.PlayDay(
                (int)Number(words[0]),
                words.Contains("breaks"),
                words.Contains("brief")
            ),
        ["begin"] = _ => Regular.BeginMatch(),
        ["conquer"] = words => Regular.Conquer((int)Number(words[0])),
        ["books"] = _ => Now(Bookkeeper.Open),
        ["weigh"] = _ => Now(Scales.Weigh),
        ["cover"] = words => Now(() => Cover(Enum.Parse<LoadingView.LoadingViewType>(words[0]))),
        ["fortune"] = words => Now(() => Fortune.NoteIn(words[0])),
        ["server"] = _ => Now(() => NakamaServer.Connect ??= new MemoryServer().NewClient),
        ["reload"] = _ => Now(GameSceneLoader.ReloadGame),
        ["quit"] = _ => Now(App.Quit),
    };

    static GameplayController Match =>
        ServiceController.TryGet<GameplayController>() is { IsInGame: true } match
            ? match
            : throw new StageException("There is no match yet");

    static Player Player =>
        Match.MainPlayer ?? throw new StageException("The player is not in the arena yet");

    /// <summary>Uses a field of the testers' menu, without opening that.</summary>
    static void Test(string page, string name, params string[] value)
    {
        var debugger = ServiceController.Get<TolvaDebugger>();
        var fields = debugger.Draw(page)
            ?? throw new StageException(
                $"There is no page '{page}', but {string.Join(", ", debugger.Titles)}"
            );
        var field = fields.Find(name)
            ?? throw new StageException(
                $"{fields.Title} has no '{name}', but {string.Join(", ", fields.Fields.Select(known => known.Name))}"
            );
        if (!field.TrySimulateInput(value is [] ? null : string.Join(' ', value)))
            throw new StageException($"{field.Name} does not take '{string.Join(' ', value)}' now");
    }

    /// <summary>Gives the player a round piece of this share of the arena.</summary>
    public static void Own(float share)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var player = Player;
        var radius = MathF.Sqrt(share * arena.Area / MathF.PI);
        var circle = VectorExtends.GetCirclePoints(player.Position.XY(), radius);
        player.PlayerZone!.GenerateZoneMesh(circle, checkOverflow: false);
        player.CutZones(circle);
    }

    static Task PlayByKeys(bool isPad, string[] words) =>
        words.Contains("hasty")
            ? new HastyHand(isPad).Play((int)Number(words[0]))
            : new KeyHand(isPad).Play((int)Number(words[0]));

    /// <summary>Without the shield, which would stand before whatever shots show.</summary>
    static void BeInvincible()
    {
        Test("Gameplay", "Hide Shield?", "on");
        Test("Gameplay", "Invincible Player", "on");
    }

    /// <summary>Somebody else has killed the player.</summary>
    static void Die()
    {
        var others = ServiceController.Get<ZoneManager>().Players;
        Player.Die(killer: others.FirstOrDefault(player => player.IsAI));
    }

    /// <summary>Straight back to the own land, which closes the loop.</summary>
    static async Task ComeHome()
    {
        var player = Player;
        while (player is { IsDead: false, IsPlayerInZone: false, PlayerZone: { } land })
        {
            Input.FeedStick(
                Vector2.Normalize(Bounds.Of(land.ZonePoints).Centre - player.Position.XY())
            );
            await Wait.NextFrame;
        }
    }

    /// <summary>The player kills whoever is nearest.</summary>
    public static void KillNextBot()
    {
        var player = Player;
        ServiceController
            .Get<ZoneManager>()
            .Players.Where(other => other is { IsAI: true, IsDead: false })
            .MinBy(other => Vector3.Distance(other.Position, player.Position))
            ?.Hit(player);
    }

    /// <summary>Something to take, right before the player.</summary>
    static void PutInTheWay(Template template)
    {
        const float distance = 9;
        var player = Player;
        template.Instantiate<Spawnable>().Position = player.Position + player.Object.Up * distance;
    }

    static Template PickupOf(string kind) =>
        kind switch
        {
            "Key" => KeyCollectable.Template,
            "Coin" => ItemCoin.Template,
            "Charge" => BreakTimePickup.Template,
            "Season" => CollectToWinCollectibleView.MakeCollectibleTemplate(
                ServiceController.Get<CollectToWinController>().CurrentTheme
            ),
            _ => VisualBonusItem.MakePowerUpTemplate(PowerUpOf(kind)),
        };

    static BonusBase PowerUpOf(string kind) =>
        PowerUps.Find(kind)
        ?? throw new StageException(
            $"There is no '{kind}', but {string.Join(", ", PowerUps.UsableInMatch.Select(known => known.PowerUpType))}"
        );

    static async Task Sleep(float seconds) => await Wait.Seconds(seconds, TimeSource.Unscaled);

    static async Task Until(string name, float patience)
    {
        var end = Clock.UnscaledTime + patience;
        while (!IsThere(name))
        {
            if (Clock.UnscaledTime > end)
                throw new StageException($"{name} did not appear within {patience} s");
            await Wait.NextFrame;
        }
    }

    /// <summary>A control that can be seen, or something of this class; views count once they are open.</summary>
    static bool IsThere(string name) =>
        UserInterface.Find(name) is not (null or UIView { IsOpen: false })
        || Scenes
            .FindComponents<Component>()
            .Exists(c =>
                c.IsActiveAndEnabled
                && c.GetType().Name == name
                && c is not UIView { IsOpen: false }
            );

    public static async Task Press(Key key)
    {
        Input.FeedKey(key, isDown: true);
        await Wait.NextFrame;
        await Wait.NextFrame;
        Input.FeedKey(key, isDown: false);
        await Wait.NextFrame;
    }

    /// <summary>Presses a button of the pad while its stick stays as it is.</summary>
    public static async Task PressPad(Key button)
    {
        Pad.FeedState(_stick, button);
        await Wait.NextFrame;
        await Wait.NextFrame;
        Pad.FeedState(_stick);
        await Wait.NextFrame;
    }

    /// <summary>"A" is the button on the pad, "Left" its arrow.</summary>
    static Key PadKey(string name) =>
        Enum.TryParse<Key>($"Pad{name}", ignoreCase: true, out var button)
            ? button
            : Enum.Parse<Key>(name, ignoreCase: true);

    static void Steer(Vector2 stick) => Pad.FeedState(_stick = stick);

    static void OpenChest(ChestType type) =>
        ServiceController.Get<ChestsController>().Open(type, "stage");

    /// <summary>Taps until no chest is left.</summary>
    static async Task EmptyChests()
    {
        while (ServiceController.TryGet<ChestsController>() is { IsOpen: true })
        {
            ServiceController.Get<UIController>().CurrentPopup?.GoBack();
            await Wait.Seconds(0.1f, TimeSource.Unscaled);
        }
    }

    /// <summary>Also before the game has started, when there is no menu for testers yet.</summary>
    static void PlayFor(string code)
    {
        var world = WorldDataModel.Instance;
        (world.OverrideFillingCountryTarget, world.IsOverrideFillingCountryActive) = (code, true);
    }

    /// <summary>Shows a loading overlay, which goes again by itself.</summary>
    static void Cover(LoadingView.LoadingViewType type) =>
        ServiceController.Get<LoadingView>().Show(type, isFinished: static () => true);

    static void TellButtons() =>
        Console.WriteLine(string.Join(", ", Pointer.Reachable().Select(b => b.Object.Name)));

    static Task Now(Action action)
    {
        action();
        return Task.CompletedTask;
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
