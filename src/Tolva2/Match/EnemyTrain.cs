using Tolva2.Skins;
using static Tolva2.Match.GameplayContainerController;

namespace Tolva2.Match;

/// <summary>What follows a character: the ones it has killed.</summary>
public interface IEnemyTrain
{
    /// <summary>What the first wagon follows: the character itself, unless it has a tail of its own.</summary>
    SceneObject InitialWagonTarget { get; set; }

    void AddEnemy(EnemyTrainData data);
    void HideTrain();
    void ShowTrain();
}

/// <summary>A victim as a wagon.</summary>
public sealed record EnemyTrainData(SkinModel? SkinModel, Vector3 InitialScale, Colour TrailColor)
{
    public SceneObject? Wagon { get; set; }
}

/// <summary>One victim behind the other, from the first to the last.</summary>
public class EnemyTrain : Component, IEnemyTrain
{
    readonly List<EnemyTrainData> _enemies = [];

    public IReadOnlyList<EnemyTrainData> Enemies => _enemies;

    /// <summary>A wagon was put at the end.</summary>
    public event Action<EnemyTrainData>? Added;

    public SceneObject InitialWagonTarget
    {
        get => field.AliveOrNull() ?? Object;
        set
        {
            field = value;
            if (_enemies is [{ Wagon: { } first }, ..])
                first.Get<Follow>()!.Target = value;
        }
    }

    public virtual void AddEnemy(EnemyTrainData data)
    {
        if (!FeatureManager.Configuration.EnemyTrain.IsEnabled)
            return;
        var container = ServiceController
            .Get<GameplayContainerController>()
            .GetContainer(ContainerEnum.Train);
        var previous = _enemies.Count == 0 ? InitialWagonTarget : _enemies[^1].Wagon;
        _enemies.Add(data);
        data.Wagon = new SceneObject($"TrainEnemy{_enemies.Count}", container)
        {
            LocalPosition = Position,
        };
        data.Wagon.Add(new Follow { Target = previous }).ForceImmediateCatchup();
        Safely.Raise(Added, data);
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

/// <summary>The train of the classic match; each wagon makes its owner a little faster.</summary>
public sealed class GameplayTrain : EnemyTrain
{
    public override void AddEnemy(EnemyTrainData data)
    {
        base.AddEnemy(data);
        Get<PlayerBase>()!.SpeedModel.AdditiveLinearSpeed =
            FeatureManager.Configuration.Gameplay.Config.PlayerSpeedIncrementPerKill
            * Enemies.Count;
    }
}
