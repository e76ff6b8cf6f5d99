namespace Tolva2.Tests.Engine;

public class ContactTests : EngineTest
{
    static readonly Vector2[] Square = [new(-5, -5), new(5, -5), new(5, 5), new(-5, 5)];
    static readonly Vector2[] Triangle = [new(-5, -5), new(5, -5), new(0, 5)];

    readonly List<string> _heard = [];

    /// <summary>
    /// What stands before a semicolon happens within one call, then a step follows. A plus is a begin that this side
    /// heard, a minus an end.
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
        string story,
        string expected
    )
    {
        var body = Listener("body", at: new(20, 0));
        var circle = body.Add(new CircleCollider());
        var mover = body.Add<Body>();
        var land = Listener("land");
        land.Layer = 3;
        var outline = land.Add<PolygonCollider>();
        outline.SetOutline(Square);

        var steps = new List<string>();
        foreach (var step in story.Split(';'))
        {
            foreach (var deed in step.Split(','))
                Do(deed.Trim());
            Run();
            steps.Add(TakeHeard());
        }

        Assert.Equal(expected, string.Join("; ", steps).TrimEnd());

        void Do(string deed)
        {
            Action action = deed switch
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
                "ignore" => () => mover.Ignore(outline),
                "separate layers" => () => ContactLayers.DisableContacts(0, 3),
                _ => throw new ArgumentException(deed),
            };
            action();
        }
    }

    [Fact]
    public void An_object_created_in_a_physics_step_starts_and_reports_contacts_in_the_same_step()
    {
        var body = Listener("body");
        body.Add(new CircleCollider());
        var template = new Template(() =>
        {
            var tower = new SceneObject("tower");
            tower.Add<CircleCollider>();
            tower.Add(new Tower(_heard));
            return tower;
        });
        body.Add(new Once(() => template.Instantiate()));

        Run();

        Assert.Equal("body+ tower started tower+", TakeHeard(sorted: true));
    }

    [Fact]
    public void Contacts_that_end_are_reported_before_contacts_that_begin()
    {
        var land = Named("land", new PolygonCollider());
        land.Get<PolygonCollider>()!.SetOutline(Square);
        var trail = Named("trail", new ChainCollider { Radius = 0.5f });
        trail.Get<ChainCollider>()!.SetPoints(new(-5, 0), new(5, 0));
        var home = Named("home", new PolygonCollider());
        home.Get<PolygonCollider>()!.SetBox(new(4, 4), new(20, 0));
        var body = Listener("", at: new(20, 0));
        body.Add(new CircleCollider());
        body.Get<Ear>()!.Names = true;
        Run();
        TakeHeard();

        body.Position = Vector3.Zero;
        Run();

        Assert.Equal("home- trail+ land+", TakeHeard());
    }

    [Fact]
    public void OnContactEnded_can_still_read_the_tag_and_components_of_a_destroyed_object()
    {
        var body = Listener("body");
        body.Add(new CircleCollider());
        var land = Listener("land");
        land.Tag = "Zone";
        land.Add(new CircleCollider());
        Run();
        TakeHeard();
        var seen = "";
        body.Get<Ear>()!.OnEnd = other => seen = $"{other.Object.Tag} {other.Get<Ear>()?.Label}";

        land.Destroy();
        Run(frames: 2);

        Assert.Equal("Zone land", seen);
    }

    [Fact]
    public void Contact_handlers_can_destroy_and_create_objects_or_throw_without_losing_contacts()
    {
        var body = Listener("body");
        body.Add(new CircleCollider());
        var victims = new[] { Listener("first"), Listener("second") };
        foreach (var victim in victims)
            victim.Add(new CircleCollider());
        victims[0].Get<Ear>()!.OnBegin = _ =>
        {
            victims[0].Get<Ear>()!.OnBegin = null;
            victims[1].Destroy();
            Listener("heir").Add<PolygonCollider>().SetOutline(Square);
            throw new InvalidOperationException("and fails");
        };

        Run();
        // The body is the eldest and has met both when the second one goes.
        Assert.Equal("body+ body+ first+", TakeHeard());
        ExpectError("and fails");
        Run();
        Assert.Equal("body- body+ first+ heir+ heir+", TakeHeard());
    }

    [Fact]
    public void A_lasting_contact_is_reported_once_per_step_without_allocating_memory()
    {
        var body = new SceneObject();
        var count = body.Add<Counter>();
        body.Add(new CircleCollider());
        body.Add<Body>().Velocity = new(0.01f, 0);
        var land = new SceneObject().Add<PolygonCollider>();
        land.SetOutline(Square);
        var trail = new SceneObject().Add<ChainCollider>();
        trail.SetPoints(new(20, 0), new(21, 0));
        Run(frames: 100);
        Assert.Equal(99, count.Stays);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(frames: 100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    SceneObject Listener(string label, Vector2 at = default)
    {
        var thing = new SceneObject(label) { Position = at.WithZ(0) };
        thing.Add(new Ear(label, _heard));
        return thing;
    }

    static SceneObject Named(string name, Collider collider)
    {
        var thing = new SceneObject(name);
        thing.Add(collider);
        return thing;
    }

    string TakeHeard(bool sorted = false)
    {
        if (sorted)
            _heard.Sort();
        var heard = string.Join(' ', _heard);
        _heard.Clear();
        return heard;
    }

    sealed class Ear(string label, List<string> heard) : Component
    {
        public string Label => label;
        public bool Names { get; set; }
        public Action<Collider>? OnBegin { get; set; }
        public Action<Collider>? OnEnd { get; set; }

        protected override void OnContactBegan(Collider own, Collider other)
        {
            heard.Add($"{(Names ? other.Name : label)}+");
            OnBegin?.Invoke(other);
        }

        protected override void OnContactEnded(Collider own, Collider other)
        {
            heard.Add($"{(Names ? other.Name : label)}-");
            OnEnd?.Invoke(other);
        }
    }

    sealed class Tower(List<string> heard) : Component
    {
        protected override void OnStart() => heard.Add("tower started");

        protected override void OnContactBegan(Collider own, Collider other) => heard.Add("tower+");
    }

    sealed class Once(Action action) : Component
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
        public int Stays { get; private set; }

        protected override void OnContactStayed(Collider own, Collider other) => Stays++;
    }
}
