using Tolva2.Debugging;

namespace Tolva2.ArenaItems;

/// <summary>Debug menu in which testers choose the prizes of the next matches.</summary>
public sealed class MilestoneDebugger : IService, IDebuggable, IDisposable
{
    const int MostPrizes = 4;
    const string SwitchKey = "GM.UseDebugPrizes";

    readonly List<GameplayMilestonesPrize> _prizes =
    [
        new() { PowerupName = "Fever", Position = 0.1f },
    ];

    /// <summary>Index of the last added prize in the table of all possible prizes.</summary>
    int _entry;

    static bool UseDebugPrizes
    {
        get => Preferences.GetInt(SwitchKey) == 1;
        set
        {
            Preferences.Set(SwitchKey, value ? 1 : 0);
            PreferencesSaver.Save();
        }
    }

    /// <summary>Prizes that a tester has chosen for the next match, or null if the game chooses the prizes.</summary>
    public IReadOnlyList<GameplayMilestonesPrize>? PrizesOverride
    {
        get
        {
            foreach (var prize in _prizes)
                prize.Reached = false;
            return UseDebugPrizes ? _prizes : null;
        }
    }

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Gameplay Milestones", order: 1);

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField("Use debug rewards", UseDebugPrizes, isOn => UseDebugPrizes = isOn);
        group.SpinnerField("Select prize", _entry, Select, () => _entry);
        group.FloatField(
            "Set %",
            _prizes[^1].Position,
            share => _prizes[^1].Position = share,
            () => _prizes[^1].Position
        );
        group.ButtonField("Generate Prizes", Generate);
        group.ButtonField("Add Prize", () => Add(0), () => _prizes.Count < MostPrizes);
        group.ButtonField("Remove Prize", RemoveLastPrize, () => _prizes.Count > 1);
        for (var i = 0; i < MostPrizes; i++)
        {
            var index = i;
            group.LabelField($"Prize {i}: ", () => Describe(_prizes.ElementAtOrDefault(index)));
        }
    }

    void Generate()
    {
        _prizes.Clear();
        _prizes.AddRange(MilestonePrizeGenerator.Generate(Dice.Game).Take(MostPrizes));
        if (_prizes.Count == 0)
            Add(0);
    }

    void Add(int entry) => _prizes.Add(MilestonePrizeGenerator.MakePrizeByIndex(_entry = entry));

    void RemoveLastPrize() => _prizes.RemoveAt(_prizes.Count - 1);

    /// <summary>Replaces the last prize in the tester's list with this entry of the table of possible prizes.</summary>
    void Select(int entry)
    {
        RemoveLastPrize();
        Add(Math.Clamp(entry, 0, MilestonePrizeGenerator.AvailablePrizeCount - 1));
    }

    static string Describe(GameplayMilestonesPrize? prize) =>
        prize is null
            ? "Empty"
            : $"{prize.PrizeType} {prize.CurrencyAmount.Quantity} at {prize.Position:0.##}";
}
