namespace Tolva2.Tests.Engine;

public class LifecycleTests : EngineTest
{
    readonly List<string> _notes = [];

    [Fact]
    public void A_template_creates_and_enables_inside_the_call_and_starts_later()
    {
        var template = new Template(() =>
        {
            var root = new SceneObject("root");
            var child = new SceneObject("child", root);
            child.Add(new Diary("child", _notes));
            root.Add(new Diary("root", _notes));
            return root;
        });

        template.Instantiate();
        Assert.Equal(
            ["root created", "child created", "root enabled", "child enabled"],
            TakeNotes()
        );

        Run();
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
            TakeNotes()
        );
    }

    [Fact]
    public void An_object_that_was_never_active_is_created_at_its_first_activation()
    {
        var thing = new SceneObject { IsActive = false };
        thing.Add(new Diary("it", _notes));
        Run();
        Assert.Empty(_notes);

        thing.IsActive = true;
        thing.IsActive = false;
        thing.IsActive = true;
        Assert.Equal(["it created", "it enabled", "it disabled", "it enabled"], _notes);
    }

    [Fact]
    public void A_destroyed_object_is_missing_at_once_and_taken_down_at_the_end_of_the_frame()
    {
        var parent = new SceneObject("parent");
        var thing = new SceneObject("thing", parent) { Tag = "Zone" };
        var diary = thing.Add(new Diary("it", _notes));
        var below = new SceneObject("below", thing).Add(new Diary("below", _notes));
        Run();
        TakeNotes();

        thing.Destroy();
        thing.Destroy();
        Assert.False(thing.IsAlive() || diary.IsAlive() || below.IsAlive());
        Assert.Equal(0, parent.ChildCount);
        Assert.Equal("Zone", diary.Object.Tag);
        Assert.Empty(_notes);

        var late = new SceneObject("late", thing);
        Run();
        Assert.False(late.IsAlive());
        Assert.Equal(
            ["it disabled", "below disabled", "it destroyed", "below destroyed"],
            TakeNotes()
        );
        Run();
        Assert.Empty(_notes);
    }

    [Fact]
    public void A_failing_hook_is_logged_and_stops_nothing_else()
    {
        var thing = new SceneObject("thing");
        thing.Add(new Diary("bad", _notes) { OnNote = hook => Fail(hook, "update") });
        thing.Add(new Diary("good", _notes));
        Run();
        Assert.Contains("good update", _notes);
        Assert.Contains("thing", ExpectError("no good").Message);

        static void Fail(string hook, string at)
        {
            if (hook == at)
                throw new InvalidOperationException("no good");
        }
    }

    [Fact]
    public void A_new_parent_may_keep_the_place_in_the_world()
    {
        var parent = new SceneObject
        {
            LocalPosition = new(10, 0, 0),
            LocalAngle = 90,
            LocalScale = new(2),
        };
        var child = new SceneObject { LocalPosition = new(10, 4, 0) };

        child.SetParent(parent);
        Assert.Equal(new(10, 4, 0), child.Position, new Near());
        Assert.Equal(new(2, 0, 0), child.LocalPosition, new Near());
        Assert.Equal(Vector3.One, child.WorldScale, new Near());

        parent.LocalPosition = Vector3.Zero;
        Assert.Equal(new(0, 4, 0), child.Position, new Near());
    }

    List<string> TakeNotes()
    {
        List<string> taken = [.. _notes];
        _notes.Clear();
        return taken;
    }
}
