using System.Globalization;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Stage;

/// <summary>
/// Measures what a power changes in a <see cref="PowerTestMatch"/>, for a table of all powers at their lowest and highest level.
/// </summary>
sealed class PowerEffectMeasurement : Component
{
    const int MaxLevel = 20;
    const float RunSeconds = 0.7f;
    const float SecondsAfterRun = 6;
    const string MovementLock = "table";

    readonly SortedDictionary<string, string> _deaths = [];
    Player _player = null!;
    float _startTime;
    float _startLandArea;
    float _view;
    long _startCoins;
    float _maxSpeedFactor = 1;
    float _minOpponentSpeedFactor = 1;
    float _maxViewFactor = 1;

    static ZoneManager Zones => ServiceController.Get<ZoneManager>();

    static Camera Camera => ServiceController.Get<MainCameraController>().Camera;

    public static async Task PrintPowerEffects()
    {
        Console.WriteLine(
            """
            | power | level | land won | who died | own speed | others' speed | view | coins |
            | --- | --- | --- | --- | --- | --- | --- | --- |
            """
        );
        var centre = Zones.MainPlayer!.Position.XY();
        foreach (var type in PowersFactory.Types)
        foreach (var level in (int[])[1, MaxLevel])
        {
            await PowerTestMatch.PlaceCharactersAndChargePower(type, level, centre);
            var row = new SceneObject("Table").Add(new PowerEffectMeasurement());
            await row.ReleaseAndMeasurePower();
            Console.WriteLine($"| {type} | {level} | {row} |");
            row.Object.Destroy();
        }
    }

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{_player.PlayerZone!.GetMeshArea() - _startLandArea:0} | {string.Join(", ", _deaths.Values)} | {_maxSpeedFactor:0.##} | {_minOpponentSpeedFactor:0.##} | {_maxViewFactor:0.##} | {CurrenciesController.GetCurrency(Currency.CO) - _startCoins}"
        );

    /// <summary>Releases the power. The player then runs on for a moment, and stands still until the effects are over.</summary>
    async Task ReleaseAndMeasurePower()
    {
        _player = Zones.MainPlayer!;
        foreach (var other in Zones.Players)
            if (other != _player)
                other.Died += (victim, _) =>
                    _deaths[$"{victim.ID}"] = string.Create(
                        CultureInfo.InvariantCulture,
                        $"{victim.DeathReason} after {Clock.Time - _startTime:0.0} s"
                    );
        (_startTime, _startLandArea, _startCoins) = (
            Clock.Time,
            _player.PlayerZone!.GetMeshArea(),
            CurrenciesController.GetCurrency(Currency.CO)
        );
        _view = Camera.Size;
        await Steps.PressKey(Key.Space);
        await Wait.Seconds(RunSeconds);
        _player.SetMovementEnabled(false, MovementLock);
        await Wait.Seconds(SecondsAfterRun);
        _player.SetMovementEnabled(true, MovementLock);
    }

    protected override void OnUpdate()
    {
        if (_view == 0)
            return;
        _maxSpeedFactor = Math.Max(_maxSpeedFactor, GetSpeedFactor(_player));
        _maxViewFactor = Math.Max(_maxViewFactor, Camera.Size / _view);
        foreach (var other in Zones.Players)
            if (other != _player)
                _minOpponentSpeedFactor = Math.Min(_minOpponentSpeedFactor, GetSpeedFactor(other));
    }

    /// <summary>Returns by how much powers change the player's speed. The bonus for kills does not count here.</summary>
    static float GetSpeedFactor(Player player) =>
        player.SpeedModel.GetLinearSpeed()
        / (player.SpeedModel.BaseLinearSpeed + player.SpeedModel.AdditiveLinearSpeed);
}
