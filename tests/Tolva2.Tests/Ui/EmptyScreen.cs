using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

/// <summary>Base class for screens that show nothing.</summary>
public abstract class EmptyScreen : UIScreenView
{
    protected EmptyScreen() => SetContent(new());
}
