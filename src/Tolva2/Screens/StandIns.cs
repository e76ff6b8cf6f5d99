namespace Tolva2.Screens;

[StandIn("the screen of a match")]
public sealed class GameScreenController : IService
{
    public void OnServiceInitialize() { }

    public void Open() { }
}
