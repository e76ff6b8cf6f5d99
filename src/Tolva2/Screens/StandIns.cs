namespace Tolva2.Screens;

[StandIn("the home screen")]
public sealed class HomeController : IService
{
    public void OnServiceInitialize() { }

    public void Open() { }
}

[StandIn("the screen of a match")]
public sealed class GameScreenController : IService
{
    public void OnServiceInitialize() { }

    public void Open() { }
}
