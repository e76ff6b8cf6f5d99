using Tolva2.Debugging;

namespace Tolva2.ArenaItems;

/// <summary>Sets the upgrades of all power-ups when a tester switches to a save state, such as MediumProgression.</summary>
public sealed class PowerUpSaveStateController : IService, ISaveStateDelegate
{
    public void OnServiceInitialize() =>
        ServiceController.Get<SaveStateController>().AddDelegate(nameof(PowerupController), this);

    /// <summary>Gives the power-ups as many upgrades as a typical player has in this save state, spread evenly.</summary>
    public void ApplySaveState(SaveStateIds id)
    {
        var upgrades = id switch
        {
            SaveStateIds.MediumProgression => 7,
            SaveStateIds.AdvancedProgression => 20,
            SaveStateIds.CompletedProgression => 23,
            SaveStateIds.CompletedWithGoldenShield => 30,
            _ => 0,
        };
        var (each, rest) = Math.DivRem(upgrades, PowerUps.All.Count);
        for (var i = 0; i < PowerUps.All.Count; i++)
            PowerUps.All[i].CurrentUpgradeTier = each + (i < rest ? 1 : 0);
    }

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
        PowerUps.All.Select(bonus =>
            KeyValuePair.Create<string, object>(bonus.TitleName, bonus.CurrentUpgradeTier)
        );

    public void ResetToValue(IReadOnlyDictionary<string, object> state)
    {
        foreach (var bonus in PowerUps.All)
            if (state.TryGetValue(bonus.TitleName, out var tier))
                bonus.CurrentUpgradeTier = Convert.ToInt32(tier);
    }
}
