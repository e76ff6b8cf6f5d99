namespace Tolva2.Presentation;

/// <summary>Lets a button answer to taps, and say no while it is locked.</summary>
public sealed class TapSound : Component
{
    public HapticGroups HapticGroup { get; set; } = HapticGroups.UiDefaultClick;

    protected override void OnCreated()
    {
        var button = Get<Button>()!;
        button.Click += OnClick;
        button.LockedClick += OnLockedClick;
    }

    void OnClick()
    {
        Feedback.Play("Tap");
        Feedback.Play(HapticGroup);
    }

    static void OnLockedClick()
    {
        Feedback.Play("Tap_Locked");
        Feedback.Play(HapticGroups.UiFail);
    }
}
