using System.Diagnostics;
using Tolva2.Boot;
using Tolva2.Characters;
using Tolva2.CharacterUi;
using Tolva2.EconomyUi;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.Bench;

/// <summary>Measures how long screens take to open, for the first time and again, and what they allocate per frame.</summary>
static class ScreenOpeningBenchmarks
{
    const int AnimationFrames = 40;
    const int MeasuredFrames = 300;
    const int FramesToScrollThrough = 900;
    const float UnitsPerFrame = 15;

    static readonly DrawList Screen = new();

    public static void RunAll()
    {
        if (!Bench.MatchesFilter("opening screens"))
            return;
        var folder = Directory.CreateTempSubdirectory("tolva-bench").FullName;
        SaveFolder.Open(folder);
        StartupPreloader.StartPreloading().Wait();
        GameScenes.LaunchGame();
        var opening = 0.0;
        while (ServiceController.TryGet<UIController>()?.CurrentScreen is not HomeScreenView)
            opening = MeasureOpening(static () => { });
        var ui = ServiceController.Get<UIController>();
        WaitForAnimations();
        MeasureAllocations("home");
        ui.OpenPopup<SettingsPopupViewV2>();
        WaitForAnimations();
        MeasureAllocations("the settings over it");
        ui.CurrentPopup!.Close();
        WaitForAnimations();
        ui.Clear();
        PrintTimes(
            "Home and match",
            opening,
            MeasureOpening(() => ServiceController.Get<HomeController>().Open())
        );
        MeasureScreen(
            "Settings",
            () => ui.OpenPopup<SettingsPopupViewV2>(),
            () => ui.CurrentPopup!.Close()
        );
        MeasureScreen(
            "Languages",
            () => ui.OpenPopup<LanguagePopupView>(),
            () => ui.ClosePopup<LanguagePopupView>(true, true)
        );
        var map = ServiceController.Get<WorldMapView>();
        MeasureScreen(
            "The map",
            () =>
            {
                map.SetEnabled(true);
                map.Clear();
                map.UpdateView();
            },
            () => map.SetEnabled(false)
        );
        MeasureScreen(
            "Not enough",
            () =>
                ServiceController
                    .Get<NotEnoughPopUpController>()
                    .Show(Currency.CO, 900, Placement.upgrade),
            () => ui.GetPopupSync<NotEnoughPopUpView>()!.GoBack()
        );
        MeasureCharacterScreens(ui);
        GameLoop.Shutdown();
        Preferences.Close();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Measures the character collection while it opens and scrolls, and the screen of a character. All characters are unlocked.
    /// </summary>
    static void MeasureCharacterScreens(UIController ui)
    {
        UnlockAllCharacters();
        ServiceController.Get<HomeController>().Open();
        WaitForAnimations();
        MeasureScreen(
            "The collection",
            () => ui.OpenScreenSync<CharacterSelectionScreenView>(),
            ui.Clear
        );
        var list = ui.OpenScreenSync<CharacterSelectionScreenView>()!
            .Object.GetInChildren<CardGrid>()!
            .List;
        WaitForAnimations();
        var scrollStep = new Vector2(0, UnitsPerFrame);
        for (var i = 0; i < FramesToScrollThrough; i++)
        {
            ScrollCollection();
            RunAndDrawFrame();
        }
        MeasureAllocations("it, while it scrolls", ScrollCollection);
        MeasureScreen(
            "A character",
            () => ServiceController.Get<CharacterUiController>().OpenSelectedCharacterScreen(),
            ui.Clear
        );

        void ScrollCollection()
        {
            var before = list.Offset;
            list.Offset += scrollStep;
            if (list.Offset == before)
                scrollStep = -scrollStep;
        }
    }

    /// <summary>Unlocks all characters and opens the screen that lists them.</summary>
    public static void OpenCharacterCollection(UIController ui)
    {
        UnlockAllCharacters();
        ui.OpenScreenSync<CharacterSelectionScreenView>();
    }

    static void UnlockAllCharacters()
    {
        foreach (var character in ServiceController.Get<CharactersManager>().GetAllCharacters())
            character.AddLevels(2);
    }

    static void MeasureScreen(string name, Action open, Action close)
    {
        var first = MeasureOpening(open);
        WaitForAnimations();
        close();
        WaitForAnimations();
        PrintTimes(name, first, MeasureOpening(open));
        WaitForAnimations();
        close();
        WaitForAnimations();
    }

    static void PrintTimes(string name, double first, double next) =>
        Bench.PrintNote($"{name, -20} opens in {first:0.0} ms, the next time in {next:0.0} ms");

    /// <summary>Prints how much memory each frame allocates. If the player only looks at a screen, it should be none.</summary>
    static void MeasureAllocations(string screenName, Action? eachFrame = null)
    {
        var bytes = new long[MeasuredFrames];
        for (var i = 0; i < bytes.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            eachFrame?.Invoke();
            RunAndDrawFrame();
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Bench.PrintNote(
            $"{screenName, -20} allocates {bytes.Order().ElementAt(MeasuredFrames / 2)} bytes a frame, and in {bytes.Count(some => some > 0)} of {MeasuredFrames} frames something"
        );
    }

    /// <summary>Returns how many milliseconds it takes to open a screen and run the first two frames.</summary>
    static double MeasureOpening(Action open)
    {
        // A garbage collection takes longer than opening most screens, so it must not happen to fall into the measurement.
        GC.Collect();
        var start = Stopwatch.GetTimestamp();
        open();
        RunAndDrawFrame();
        RunAndDrawFrame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static void WaitForAnimations()
    {
        for (var i = 0; i < AnimationFrames; i++)
            RunAndDrawFrame();
    }

    static void RunAndDrawFrame()
    {
        GameLoop.RunFrame(1.0 / 60);
        Screen.Clear();
        UserInterface.Draw(Screen);
    }
}
