using Tolva2.Debugging;
using Tolva2.Economy;

namespace Tolva2.EconomyUi;

/// <summary>Warns testers in the debug menu if the game uses amounts that are not defined.</summary>
public sealed class EconomyDebugger : IService, IDebuggable
{
    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Economy");

    public void DrawDebuggerMenu(FieldGroup group)
    {
        string[] missing = [.. ServiceController.Get<EconomyController>().UndefinedAmountIds];
        group.StoplightField(
            "Amounts",
            () => missing is [] ? StoplightState.GreenLight : StoplightState.RedLight,
            () => ("All currencies present", "", $"Missing: {string.Join(", ", missing)}")
        );
    }
}
