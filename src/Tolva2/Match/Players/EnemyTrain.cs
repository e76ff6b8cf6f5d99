using Tolva2.Skins;
using static Tolva2.Match.GameplayContainerController;

namespace Tolva2.Match;

/// <summary>The characters that somebody has killed. They follow their killer like the wagons of a train.</summary>
public interface IEnemyTrain
{
    /// <summary>The object that the first wagon follows: the character itself, or the end of its tail if it has one.</summary>
    SceneObject InitialWagonTarget { get; set; }

    void AddEnemy(EnemyTrainData data);
    void HideTrain();
    void ShowTrain();
}

/// <summary>A killed character that follows its killer as a wagon.</summary>
public sealed record EnemyTrainData(SkinModel? SkinModel, Vector3 InitialScale, Colour TrailColor)
{
    public SceneObject? Wagon { get; set; }
}

/// <summary>Lets the victims of a character follow it in a line, the latest one at the end.</summary>
public class EnemyTrain : Component, IEnemyTrain
{
    readonly List<EnemyTrainData> _enemies = [];

    public IReadOnlyList<EnemyTrainData> Enemies => _enemies;

    /// <summary>Raised after a wagon was added at the end.</summary>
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

/// <summary>Train in the normal mode and in battle royale. Each wagon makes the character a little faster.</summary>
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
