using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>The present of the day, and below it all missions.</summary>
public sealed class SeasonTabMissionsView : ScrollView
{
    const float Gap = 44;

    DailyBonusSection _daily = null!;
    SeasonPassMissionsSectionView[] _sections = [];

    public static SeasonTabMissionsView Make(Kit kit, SeasonPassScreenHeader header, Vector2 size)
    {
        var tab = New<SeasonTabMissionsView>("Missions");
        tab.SetSize(size);
        tab._daily = DailyBonusSection.Make(kit, size.X);
        tab._sections =
        [
            .. ServiceController
                .Get<SeasonMissionsController>()
                .Sections.Select(section =>
                    SeasonPassMissionsSectionView.Make(kit, header, section, size.X)
                ),
        ];
        var parts = kit.Column([tab._daily, .. tab._sections]);
        (parts.Spacing, parts.GlideSeconds) = (Gap, 0.2f);
        parts.Padding = new(0, 16, 0, Gap);
        tab.SetContent(parts);
        return tab;
    }

    public void Setup()
    {
        _daily.Setup();
        foreach (var section in _sections)
            section.Setup();
    }

    /// <summary>Cards from a present or from the road may have finished a mission meanwhile.</summary>
    public void ShowProgress()
    {
        foreach (var section in _sections)
            section.ShowProgress();
    }

    /// <summary>The player has turned to this page.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowProgress();
    }
}
