using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Page with the daily presents, and with all missions of the season below them.</summary>
public sealed class SeasonTabMissionsView : ScrollView
{
    const float Gap = 20;

    readonly DailyBonusSection _dailyBonus;
    readonly SeasonPassMissionsSectionView[] _sections;

    public SeasonTabMissionsView(UiKit kit, SeasonPassScreenHeader header, float width)
        : base("Missions")
    {
        _sections =
        [
            .. ServiceController
                .Get<SeasonMissionsController>()
                .Sections.Select(section => new SeasonPassMissionsSectionView(
                    kit,
                    header,
                    section,
                    width
                )),
        ];
        var parts = kit.Column([_dailyBonus = new DailyBonusSection(kit, width), .. _sections]);
        parts.Spacing = Gap;
        parts.LayoutAnimationSeconds = 0.2f;
        parts.Padding = new(0, 6, 0, Gap);
        SetContent(parts);
    }

    public void Setup()
    {
        _dailyBonus.Setup();
        foreach (var section in _sections)
            section.Setup();
    }

    /// <summary>Updates the progress on the cards. A present or reward with character cards may have changed it.</summary>
    public void RefreshMissions()
    {
        foreach (var section in _sections)
            section.RefreshMissions();
    }

    /// <summary>Updates the progress on the cards when the player opens this page.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        RefreshMissions();
    }
}
