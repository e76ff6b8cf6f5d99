using System.Diagnostics.CodeAnalysis;

namespace Tolva2.Ui;

/// <summary>Uses the second of two transitions if <see cref="Condition"/> is true, otherwise the first.</summary>
[UnusedInGame(Reason = "no view uses this transition")]
public class UIConditionalTransition : UITransition
{
    readonly UITransition _transition1;
    readonly UITransition _transition2;

    [SetsRequiredMembers]
    public UIConditionalTransition(UITransition transition1, UITransition transition2)
    {
        (_transition1, _transition2) = (transition1, transition2);
        Duration = transition1.Duration;
    }

    protected virtual bool Condition => FeatureManager.Configuration.CharacterPowers.IsEnabled;

    UITransition SelectedTransition => Condition ? _transition2 : _transition1;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) => SelectedTransition.InTransitionSequence(view, transitionParams);

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) => SelectedTransition.OutTransitionSequence(view, transitionParams);
}
