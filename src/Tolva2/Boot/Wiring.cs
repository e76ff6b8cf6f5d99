using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>What folders ask of later ones, which they do not know: here each question finds who answers it.</summary>
static class Wiring
{
    /// <summary>Before the first scene.</summary>
    public static void Connect()
    {
        UIController.Views = static () => UIConfiguration.Views;
        UIController.IsInGame = static () => IGameModeController.Current is { IsInGame: true };
        UIController.GoHome = GameFlowController.GoHome;
    }
}
