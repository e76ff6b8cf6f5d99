namespace Tolva2.Tests.Engine;

public class GameLoopTests : EngineTest
{
    [Fact]
    public void Each_frame_runs_physics_then_updates_then_routines_then_tasks_then_tweens()
    {
        var notes = new List<string>();
        var diary = new SceneObject().Add(new HookRecorder("it", notes));
        diary.StartRoutine(Steps());
        Note().Forget();
        Tweens.FromTo(0, 1, 0.5f, _ => notes.Add("tween"));
        notes.Clear();

        RunFrames();
        Assert.Equal(
            [
                "it start",
                "it step",
                "it update",
                "routine",
                "task",
                "tween",
                "it late",
                "end of frame",
            ],
            notes
        );

        IEnumerator<Wait> Steps()
        {
            yield return Wait.NextFrame;
            notes.Add("routine");
            yield return Wait.EndOfFrame;
            notes.Add("end of frame");
        }

        async Task Note()
        {
            await Wait.NextFrame;
            notes.Add("task");
        }
    }

    [Fact]
    public void Deactivating_an_object_from_before_a_game_restart_stops_no_hooks_of_new_objects()
    {
        var notes = new List<string>();
        var old = new SceneObject();
        old.Add(new HookRecorder("old", notes));
        GameLoop.Reset();
        new SceneObject().Add(new HookRecorder("new", notes));
        RunFrames();

        old.IsActive = false;
        notes.Clear();
        RunFrames();

        Assert.Equal(["new step", "new update", "new late"], notes);
    }

    [Theory]
    [InlineData(1f / 60, 60, 60)]
    [InlineData(1f / 59, 59, 59)] // one step per frame, although the frames are slightly longer than a step
    [InlineData(1f / 30, 30, 60)]
    [InlineData(1f / 144, 144, 144)] // on a fast screen, each frame still shows new positions
    [InlineData(5f, 1, 6)] // after a long freeze, only a tenth of a second is simulated
    public void Each_frame_runs_one_physics_step_but_slow_frames_run_several(
        float frameSeconds,
        int frameCount,
        int expectedSteps
    )
    {
        var notes = new List<string>();
        new SceneObject().Add(new HookRecorder("it", notes));
        RunFrames(frameCount, frameSeconds);
        Assert.InRange(notes.Count(n => n == "it step"), expectedSteps - 1, expectedSteps + 1);
    }

    [Fact]
    public void Slightly_irregular_frames_run_exactly_one_physics_step_each()
    {
        var notes = new List<string>();
        new SceneObject().Add(new HookRecorder("it", notes));
        for (var i = 0; i < 100; i++)
        {
            notes.Clear();
            RunFrames(1, FrameSeconds + (i % 2 == 0 ? 0.001f : -0.001f));
            Assert.Single(notes, "it step");
        }
    }

    [Fact]
    public void Game_time_resumes_only_after_the_last_pause_is_released()
    {
        var (popup, network) = (new object(), new SceneObject());
        Clock.PauseUntilReleased(popup);
        Clock.PauseUntilReleased(popup);
        Clock.PauseUntilReleased(network);
        RunFrames(10);
        Assert.Equal(0, Clock.Time);
        Assert.True(Clock.UnscaledTime > 0.1f);

        Clock.ReleasePause(popup);
        RunFrames();
        Assert.Equal(0, Clock.Time);
        network.Destroy();
        RunFrames(2);
        Assert.True(Clock.Time > 0);
    }

    [Fact]
    public void A_wait_bound_to_an_object_ends_early_when_that_object_is_destroyed()
    {
        var owner = new SceneObject();
        bool? answer = null;
        Sleep().Forget();
        var routine = new SceneObject().Add(new HookRecorder("it", [])).StartRoutine(Doze());
        RunFrames(5);
        Assert.Null(answer);
        Assert.False(routine.IsOver);
        owner.Destroy();
        RunFrames();
        Assert.False(answer);
        Assert.True(routine.IsOver);

        async Task Sleep() => answer = await Wait.Seconds(10).CancelIfDestroyed(owner);

        IEnumerator<Wait> Doze()
        {
            yield return Wait.Seconds(10).CancelIfDestroyed(owner);
        }
    }

    [Fact]
    public void A_routine_stops_for_good_when_its_object_is_deactivated()
    {
        var beats = 0;
        var owner = new SceneObject().Add(new HookRecorder("it", []));
        var routine = owner.StartRoutine(CountFrames());
        RunFrames(3);
        owner.Object.IsActive = false;
        owner.Object.IsActive = true;
        RunFrames(3);
        Assert.Equal(4, beats);
        Assert.True(routine.IsOver);

        IEnumerator<Wait> CountFrames()
        {
            while (true)
            {
                beats++;
                yield return Wait.NextFrame;
            }
        }
    }

    [Fact]
    public void A_loaded_scene_creates_its_objects_only_when_it_is_activated()
    {
        var notes = new List<string>();
        Scenes.Register("Main", () => new SceneObject("hall").Add(new HookRecorder("hall", notes)));
        var load = Scenes.Load("Main");
        RunFrames(3);
        Assert.Equal((true, 0), (load.IsReady, notes.Count));

        load.Activate().Forget();
        Assert.Equal(["hall created", "hall enabled"], notes);
        Scenes.Unload(load.Scene!).Forget();
        RunFrames();
        Assert.Contains("hall destroyed", notes);

        Scenes.SwitchTo("Main").Forget();
        RunFrames(3);
        Assert.Same(Scenes.Active, Assert.Single(Scenes.LoadedScenes));
    }
}
