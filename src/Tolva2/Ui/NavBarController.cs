namespace Tolva2.Ui;

/// <summary>The tabs at the foot of the menu.</summary>
[StandIn("the nav bar")]
public sealed class NavBarController : Component, IService
{
    public void OnServiceInitialize() { }

    public void Show() { }

    public void Hide(bool clean) { }

    public bool IsNavBarScreen<T>()
        where T : UIScreenView => false;

    public void SetTabActive<T>()
        where T : UIScreenView { }
}
