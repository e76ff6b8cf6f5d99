namespace Tolva2.Ui;

/// <summary>Gives several labels the same font size: the largest size at which all their texts fit.</summary>
public sealed class FontsizeSynchronizer(params Label[] labels) : Component
{
    readonly float[] _sizes = Array.ConvertAll(labels, label => label.Style.Size);

    /// <summary>Updates the font size after a text has changed. Changes of the language are detected automatically.</summary>
    public void Refresh()
    {
        // Start from the original sizes, because a shorter text may fit in a larger size again.
        for (var i = 0; i < labels.Length; i++)
            SetFontSize(labels[i], _sizes[i]);
        var smallest = float.PositiveInfinity;
        foreach (var label in labels)
            smallest = Math.Min(smallest, label.FontSize);
        foreach (var label in labels)
            SetFontSize(label, smallest);
    }

    protected override void OnCreated() => Localization.Changed += OnLanguageChanged;

    protected override void OnStart() => Refresh();

    protected override void OnDestroyed() => Localization.Changed -= OnLanguageChanged;

    /// <summary>Waits for one frame, because some labels may change their texts only after this call.</summary>
    void OnLanguageChanged() => DelayedCall.NextFrame(Refresh, owner: this);

    static void SetFontSize(Label label, float size) =>
        label.Style = label.Style with { Size = size };
}
