namespace Tolva2.Ui;

/// <summary>Gives labels that stand together one size of letters: that of the one that had to shrink most.</summary>
public sealed class FontsizeSynchronizer(params Label[] labels) : Component
{
    readonly float[] _sizes = Array.ConvertAll(labels, label => label.Style.Size);

    /// <summary>To be called when one of them says something else; a new language is noticed.</summary>
    public void Refresh()
    {
        // Each tries its own size first, as shorter words may have room for it again.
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

    /// <summary>Some of the labels may hear of it only after this.</summary>
    void OnLanguageChanged() => DelayedCall.NextFrame(Refresh, owner: this);

    static void SetFontSize(Label label, float size) =>
        label.Style = label.Style with { Size = size };
}
