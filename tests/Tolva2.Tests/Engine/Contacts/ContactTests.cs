namespace Tolva2.Tests.Engine;

public class ContactTests : EngineTest
{
    static readonly Vector2[] Square = [new(-5, -5), new(5, -5), new(5, 5), new(-5, 5)];
    static readonly Vector2[] Triangle = [new(-5, -5), new(5, -5), new(0, 5)];

    readonly List<string> _events = [];

    /// <summary>
    /// The scenario has a physics step at each semicolon, and commands of one step are separated by commas. In the expected
    /// events, + means that a contact began for this object, and - that it ended.
    /// </summary>
    [Theory]
    [InlineData("in; out", "body+ land+; body- land-")]
    [InlineData("in; new outline", "body+ land+;")]
    [InlineData("in; land off, land on", "body+ land+;")]
    [InlineData("in; body off, body on", "body+ land+;")]
    [InlineData("in; land off; land on", "body+ land+; body-; body+ land+")]
    [InlineData("in; body off; body on", "body+ land+; land-; land+")]
    [InlineData("in; body hidden; body shown", "body+ land+; land-; land+")]
    [InlineData("in; body off; out; body on", "body+ land+; land-; ; body-")]
    [InlineData("in; body off; land destroyed; body on", "body+ land+; land-; ; body-")]
    [InlineData("in; land destroyed", "body+ land+; body-")]
    [InlineData("in; body destroyed", "body+ land+; land-")]
    [InlineData("in; ignore", "body+ land+; body- land-")]
    [InlineData("ignore, in", "")]
    [InlineData("separate layers, in", "")]
    public void Contacts_begin_and_end_as_colliders_move_or_are_disabled_or_destroyed(
        string scenario,
        string expected
    )
    {
        var body = AddContactRecorder("body", position: new(20, 0));
        var circle = body.Add(new CircleCollider());
        var mover = body.Add<PhysicsBody>();
        var land = AddContactRecorder("land");
        land.Layer = 3;
        var outline = land.Add<PolygonCollider>();
        outline.SetOutline(Square);

        var steps = new List<string>();
        foreach (var step in scenario.Split(';'))
        {
            foreach (var command in step.Split(','))
                ExecuteCommand(command.Trim());
            RunFrames();
            steps.Add(ReadAndClearEvents());
        }

        Assert.Equal(expected, string.Join("; ", steps).TrimEnd());

        void ExecuteCommand(string command)
        {
            Action action = command switch
            {
                "in" => () => body.Position = Vector3.Zero,
                "out" => () => body.Position = new(20, 0, 0),
                "new outline" => () => outline.SetOutline(Triangle),
                "body off" => () => circle.Enabled = false,
                "body on" => () => circle.Enabled = true,
                "body hidden" => () => body.IsActive = false,
                "body shown" => () => body.IsActive = true,
                "body destroyed" => body.Destroy,
                "land off" => () => outline.Enabled = false,
                "land on" => () => outline.Enabled = true,
                "land destroyed" => land.Destroy,
                "ignore" => () => mover.IgnoreCollisionsWith(outline),
                "separate layers" => () => ContactLayers.DisableContacts(0, 3),
                _ => throw new ArgumentException(command),
            };
            action();
        }
    }

    [Fact]
    public void An_object_created_in_a_physics_step_starts_and_reports_contacts_in_the_same_step()
    {
        var body = AddContactRecorder("body");
        body.Add(new CircleCollider());
        var template = new Template(() =>
        {
            var tower = new SceneObject("tower");
            tower.Add<CircleCollider>();
            tower.Add(new Tower(_events));
            return tower;
        });
        body.Add(new FirstStepAction(() => template.Instantiate()));

        RunFrames();

        Assert.Equal("body+ tower started tower+", ReadAndClearEvents(sorted: true));
    }

    [Fact]
    public void Contacts_that_end_are_reported_before_contacts_that_begin()
    {
        var land = AddNamedObject("land", new PolygonCollider());
        land.Get<PolygonCollider>()!.SetOutline(Square);
        var trail = AddNamedObject("trail", new ChainCollider { Radius = 0.5f });
        trail.Get<ChainCollider>()!.SetPoints(new(-5, 0), new(5, 0));
        var home = AddNamedObject("home", new PolygonCollider());
        home.Get<PolygonCollider>()!.SetBox(new(4, 4), new(20, 0));
        var body = AddContactRecorder("", position: new(20, 0));
        body.Add(new CircleCollider());
        body.Get<ContactRecorder>()!.RecordsOtherNames = true;
        RunFrames();
        ReadAndClearEvents();

        body.Position = Vector3.Zero;
        RunFrames();

        Assert.Equal("home- trail+ land+", ReadAndClearEvents());
    }

    [Fact]
    public void OnContactEnded_can_still_read_the_tag_and_components_of_a_destroyed_object()
    {
        var body = AddContactRecorder("body");
        body.Add(new CircleCollider());
        var land = AddContactRecorder("land");
        land.Tag = "Zone";
        land.Add(new CircleCollider());
        RunFrames();
        ReadAndClearEvents();
        var seen = "";
        body.Get<ContactRecorder>()!.OnEnd = other =>
            seen = $"{other.Object.Tag} {other.Get<ContactRecorder>()?.Label}";

        land.Destroy();
        RunFrames(count: 2);

        Assert.Equal("Zone land", seen);
    }

    [Fact]
    public void Contact_handlers_can_destroy_and_create_objects_or_throw_without_losing_contacts()
    {
        var body = AddContactRecorder("body");
        body.Add(new CircleCollider());
        var victims = new[] { AddContactRecorder("first"), AddContactRecorder("second") };
        foreach (var victim in victims)
            victim.Add(new CircleCollider());
        victims[0].Get<ContactRecorder>()!.OnBegin = _ =>
        {
            victims[0].Get<ContactRecorder>()!.OnBegin = null;
            victims[1].Destroy();
            AddContactRecorder("heir").Add<PolygonCollider>().SetOutline(Square);
            throw new InvalidOperationException("and fails");
        };

        RunFrames();
        // The body was created first, so its contacts with both victims begin before the second victim is destroyed.
        Assert.Equal("body+ body+ first+", ReadAndClearEvents());
        ExpectError("and fails");
        RunFrames();
        Assert.Equal("body- body+ first+ heir+ heir+", ReadAndClearEvents());
    }

    [Fact]
    public void A_lasting_contact_is_reported_once_per_step_without_allocating_memory()
    {
        var body = new SceneObject();
        var count = body.Add<Counter>();
        body.Add(new CircleCollider());
        body.Add<PhysicsBody>().Velocity = new(0.01f, 0);
        var land = new SceneObject().Add<PolygonCollider>();
        land.SetOutline(Square);
        var trail = new SceneObject().Add<ChainCollider>();
        trail.SetPoints(new(20, 0), new(21, 0));
        RunFrames(count: 100);
        Assert.Equal(99, count.StayCount);

        var before = GC.GetAllocatedBytesForCurrentThread();
        RunFrames(count: 100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    SceneObject AddContactRecorder(string label, Vector2 position = default)
    {
        var thing = new SceneObject(label) { Position = position.WithZ(0) };
        thing.Add(new ContactRecorder(label, _events));
        return thing;
    }

    static SceneObject AddNamedObject(string name, Collider collider)
    {
        var thing = new SceneObject(name);
        thing.Add(collider);
        return thing;
    }

    string ReadAndClearEvents(bool sorted = false)
    {
        if (sorted)
            _events.Sort();
        var heard = string.Join(' ', _events);
        _events.Clear();
        return heard;
    }

    sealed class ContactRecorder(string label, List<string> events) : Component
    {
        public string Label => label;
        public bool RecordsOtherNames { get; set; }
        public Action<Collider>? OnBegin { get; set; }
        public Action<Collider>? OnEnd { get; set; }

        protected override void OnContactBegan(Collider own, Collider other)
        {
            events.Add($"{(RecordsOtherNames ? other.Name : label)}+");
            OnBegin?.Invoke(other);
        }

        protected override void OnContactEnded(Collider own, Collider other)
        {
            events.Add($"{(RecordsOtherNames ? other.Name : label)}-");
            OnEnd?.Invoke(other);
        }
    }

    sealed class Tower(List<string> events) : Component
    {
        protected override void OnStart() => events.Add("tower started");

        protected override void OnContactBegan(Collider own, Collider other) =>
            events.Add("tower+");
    }

    sealed class FirstStepAction(Action action) : Component
    {
        Action? _action = action;

        protected override void OnPhysicsStep()
        {
            _action?.Invoke();
            _action = null;
        }
    }

    sealed class Counter : Component
    {
        public int StayCount { get; private set; }

        protected override void OnContactStayed(Collider own, Collider other) => StayCount++;
    }
}
