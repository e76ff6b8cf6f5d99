using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>What lies over a running match.</summary>
public sealed class GameScreenView : UIScreenView
{
    public static Element Build(GameScreenView view, Kit kit) => kit.Layers();
}
