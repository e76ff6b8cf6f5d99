using System.Globalization;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Stage;

/// <summary>What each power changes in its staged match, on the first and on the highest level.</summary>
sealed class PowersTable : Component
{
    const int HighestLevel = 20;
    const float Run = 0.7f;
    const float Patience = 6;
    const string Hold = "table";

    readonly SortedDictionary<string, string> _victims = [];
    Player _player = null!;
    float _start;
    float _land;
    float _view;
    long _coins;
    float _fastest = 1;
    float _slowest = 1;
    float _widest = 1;

    static ZoneManager Zones => ServiceController.Get<ZoneManager>();

    static Camera Camera => ServiceController.Get<MainCameraController>().Camera;

    public static async Task Tell()
    {
        Console.WriteLine(
            """
            | power | level | land won | who died | own speed | others' speed | view | coins |
            | --- | --- | --- | --- | --- | --- | --- | --- |
            """
        );
        var centre = Zones.MainPlayer!.Position.XY();
        foreach (var type in PowersFactory.Types)
        foreach (var level in (int[])[1, HighestLevel])
        {
            await PowersStage.Prepare(type, level, centre);
            var row = new SceneObject("Table").Add(new PowersTable());
            await row.Watch();
            Console.WriteLine($"| {type} | {level} | {row} |");
            row.Object.Destroy();
        }
    }

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{_player.PlayerZone!.GetMeshArea() - _land:0} | {string.Join(", ", _victims.Values)} | {_fastest:0.##} | {_slowest:0.##} | {_widest:0.##} | {CurrenciesController.GetCurrency(Currency.CO) - _coins}"
        );

    /// <summary>The player runs on for a moment and stands still then.</summary>
    async Task Watch()
    {
        _player = Zones.MainPlayer!;
        foreach (var other in Zones.Players)
            if (other != _player)
                other.Died += (victim, _) =>
                    _victims[$"{victim.ID}"] = string.Create(
                        CultureInfo.InvariantCulture,
                        $"{victim.DeathReason} after {Clock.Time - _start:0.0} s"
                    );
        (_start, _land, _coins) = (
            Clock.Time,
            _player.PlayerZone!.GetMeshArea(),
            CurrenciesController.GetCurrency(Currency.CO)
        );
        _view = Camera.Size;
        await Steps.PressKey(Key.Space);
        await Wait.Seconds(Run);
        _player.SetMovementEnabled(false, Hold);
        await Wait.Seconds(Patience);
        _player.SetMovementEnabled(true, Hold);
    }

    protected override void OnUpdate()
    {
        if (_view == 0)
            return;
        _fastest = Math.Max(_fastest, ChangeOf(_player));
        _widest = Math.Max(_widest, Camera.Size / _view);
        foreach (var other in Zones.Players)
            if (other != _player)
                _slowest = Math.Min(_slowest, ChangeOf(other));
    }

    /// <summary>Victims that follow it make it faster too, but that is not the power's merit.</summary>
    static float ChangeOf(Player player) =>
        player.SpeedModel.GetLinearSpeed()
        / (player.SpeedModel.BaseLinearSpeed + player.SpeedModel.AdditiveLinearSpeed);
}
