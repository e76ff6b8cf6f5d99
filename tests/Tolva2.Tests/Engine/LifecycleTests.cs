namespace Tolva2.Tests.Engine;

public class LifecycleTests : EngineTest
{
    readonly List<string> _notes = [];

    [Fact]
    public void Objects_made_from_a_template_are_enabled_at_once_and_started_in_the_next_frame()
    {
        var template = new Template(() =>
        {
            var root = new SceneObject("root");
            var child = new SceneObject("child", root);
            child.Add(new HookRecorder("child", _notes));
            root.Add(new HookRecorder("root", _notes));
            return root;
        });

        template.Instantiate();
        Assert.Equal(
            ["root created", "child created", "root enabled", "child enabled"],
            ReadAndClearNotes()
        );

        RunFrames();
        Assert.Equal(
            [
                "root start",
                "child start",
                "root step",
                "child step",
                "root update",
                "child update",
                "root late",
                "child late",
            ],
            ReadAndClearNotes()
        );
    }

    [Fact]
    public void OnCreated_runs_for_an_inactive_object_only_when_the_object_is_first_activated()
    {
        var thing = new SceneObject { IsActive = false };
        thing.Add(new HookRecorder("it", _notes));
        RunFrames();
        Assert.Empty(_notes);

        thing.IsActive = true;
        thing.IsActive = false;
        thing.IsActive = true;
        Assert.Equal(["it created", "it enabled", "it disabled", "it enabled"], _notes);
    }

    [Fact]
    public void Hooks_of_a_new_element_and_its_children_run_only_after_it_was_added_to_an_active_parent()
    {
        var (card, label) = (new Element(), new Element());
        card.Object.Add(new HookRecorder("card", _notes));
        label.Object.Add(new HookRecorder("label", _notes));
        card.Add(label);
        RunFrames();
        Assert.Empty(_notes);

        UserInterface.AddCanvas("Canvas").Add(card);
        Assert.Equal(["card created", "label created", "card enabled", "label enabled"], _notes);
    }

    [Fact]
    public void An_element_that_fills_its_parent_already_has_its_size_when_it_is_enabled()
    {
        var (page, areas) = (new Element(), new List<Rect>());
        page.FillParent();
        page.Object.Add(
            new HookRecorder("page", _notes) { OnHook = _ => areas.Add(page.CanvasArea) }
        );

        UserInterface.AddCanvas("Canvas").Add(page);

        Assert.Equal([new(0, 0, 1080, 1920), new(0, 0, 1080, 1920)], areas);
    }

    [Fact]
    public void A_destroyed_object_is_gone_at_once_but_its_OnDestroyed_runs_at_the_end_of_the_frame()
    {
        var parent = new SceneObject("parent");
        var thing = new SceneObject("thing", parent) { Tag = "Zone" };
        var diary = thing.Add(new HookRecorder("it", _notes));
        var below = new SceneObject("below", thing).Add(new HookRecorder("below", _notes));
        RunFrames();
        ReadAndClearNotes();

        thing.Destroy();
        thing.Destroy();
        Assert.False(thing.IsAlive() || diary.IsAlive() || below.IsAlive());
        Assert.Equal(0, parent.ChildCount);
        Assert.Equal("Zone", diary.Object.Tag);
        Assert.Empty(_notes);

        var late = new SceneObject("late", thing);
        RunFrames();
        Assert.False(late.IsAlive());
        Assert.Equal(
            ["it disabled", "below disabled", "it destroyed", "below destroyed"],
            ReadAndClearNotes()
        );
        RunFrames();
        Assert.Empty(_notes);
    }

    [Fact]
    public void An_exception_in_one_component_is_logged_and_the_other_components_still_run()
    {
        var thing = new SceneObject("thing");
        thing.Add(new HookRecorder("bad", _notes) { OnHook = hook => Fail(hook, "update") });
        thing.Add(new HookRecorder("good", _notes));
        RunFrames();
        Assert.Contains("good update", _notes);
        Assert.Contains("thing", ExpectError("no good").Message);

        static void Fail(string hook, string at)
        {
            if (hook == at)
                throw new InvalidOperationException("no good");
        }
    }

    [Fact]
    public void A_scene_object_keeps_its_world_position_and_scale_when_it_gets_a_new_parent()
    {
        var parent = new SceneObject
        {
            LocalPosition = new(10, 0, 0),
            LocalDegreesAboutZ = 90,
            LocalScale = new(2),
        };
        var child = new SceneObject { LocalPosition = new(10, 4, 0) };

        child.SetParent(parent);
        Assert.Equal(new(10, 4, 0), child.Position, new ToleranceComparer());
        Assert.Equal(new(2, 0, 0), child.LocalPosition, new ToleranceComparer());
        Assert.Equal(Vector3.One, child.WorldScale, new ToleranceComparer());

        parent.LocalPosition = Vector3.Zero;
        Assert.Equal(new(0, 4, 0), child.Position, new ToleranceComparer());
    }

    List<string> ReadAndClearNotes()
    {
        List<string> taken = [.. _notes];
        _notes.Clear();
        return taken;
    }
}
