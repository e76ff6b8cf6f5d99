using Tolva2.Skins;
using static Tolva2.Match.GameplayContainerController;

namespace Tolva2.Match;

/// <summary>What follows a character: the ones it has killed.</summary>
public interface IEnemyTrain
{
    void AddEnemy(EnemyTrainData data);
    void HideTrain();
    void ShowTrain();
}

/// <summary>A victim as a wagon.</summary>
public sealed record EnemyTrainData(SkinModel? SkinModel, Vector3 InitialScale, Colour TrailColor)
{
    public SceneObject? Wagon { get; set; }
}

/// <summary>The train of the classic match; each wagon makes its owner a little faster.</summary>
public sealed class GameplayTrain : Component, IEnemyTrain
{
    readonly List<EnemyTrainData> _enemies = [];

    public IReadOnlyList<EnemyTrainData> Enemies => _enemies;

    /// <summary>A wagon was put at the end.</summary>
    public event Action<EnemyTrainData>? Added;

    public void AddEnemy(EnemyTrainData data)
    {
        if (!FeatureManager.Configuration.EnemyTrain.IsEnabled)
            return;
        var container = ServiceController
            .Get<GameplayContainerController>()!
            .GetContainer(ContainerEnum.Train);
        var previous = _enemies.Count == 0 ? Object : _enemies[^1].Wagon;
        _enemies.Add(data);
        data.Wagon = new SceneObject($"TrainEnemy{_enemies.Count}", container)
        {
            LocalPosition = Position,
        };
        data.Wagon.Add(new Follow { Target = previous }).ForceImmediateCatchup();
        Get<Player>()!.SpeedModel.AdditiveLinearSpeed =
            FeatureManager.Configuration.Gameplay.Config.PlayerSpeedIncrementPerKill
            * _enemies.Count;
        Safely.Raise(Added, data, nameof(Added));
    }

    public void HideTrain()
    {
        foreach (var enemy in _enemies)
            if (enemy.Wagon.IsAlive())
                enemy.Wagon.IsActive = false;
    }

    public void ShowTrain()
    {
        foreach (var enemy in _enemies)
        {
            if (!enemy.Wagon.IsAlive())
                continue;
            enemy.Wagon.IsActive = true;
            enemy.Wagon.Get<Follow>()?.ForceImmediateCatchup();
        }
    }

    public void DestroyTrain()
    {
        foreach (var enemy in _enemies)
            enemy.Wagon?.Destroy();
        _enemies.Clear();
    }

    protected override void OnDestroyed() => DestroyTrain();
}
