namespace Tolva2.Stage;

/// <summary>Scene "Empty": an object that reacts to keys and gamepad. This is enough to try the steps of a script.</summary>
static class MinimalTestScene
{
    public static void Register() => Scenes.Register("Empty", BuildScene);

    static void BuildScene()
    {
        var runner = new SceneObject("runner").Add<ControllableCharacter>();
        GameStateReport.Add("runner", () => new
            {
                x = runner.Position.X,
                y = runner.Position.Y,
                runner.Jumps,
                rest = Preferences.GetInt("rests"),
            });
    }

    sealed class ControllableCharacter : Component
    {
        const float UnitsPerSecond = 5;

        public int Jumps { get; private set; }

        protected override void OnStart() =>
            Preferences.Set("rests", Preferences.GetInt("rests") + 1);

        protected override void OnUpdate()
        {
            if (Input.WasPressed(Key.Space))
                Jumps++;
        }

        protected override void OnPhysicsStep()
        {
            var heading = new Vector2(Input.GetAxis("Horizontal"), Input.GetAxis("Vertical"));
            var gust = Dice.Game.PickPointInUnitCircle() * 0.1f;
            Position += ((heading + gust) * UnitsPerSecond * Clock.Step).WithZ(0);
        }
    }
}
