using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Page with all missions of the season. In a tall window, the daily presents are above them.</summary>
public sealed class SeasonTabMissionsView : ScrollView
{
    const float Gap = 20;

    SeasonPassMissionsSectionView[] _sections = [];

    public static SeasonTabMissionsView Make(UiKit kit, SeasonPassScreenHeader header, Vector2 size)
    {
        var tab = New<SeasonTabMissionsView>("Missions");
        tab.SetSize(size);
        tab._sections =
        [
            .. ServiceController
                .Get<SeasonMissionsController>()
                .Sections.Select(section =>
                    SeasonPassMissionsSectionView.Make(kit, header, section, size.X)
                ),
        ];
        var parts = kit.Column([.. tab._sections]);
        (parts.Spacing, parts.LayoutAnimationSeconds) = (Gap, 0.2f);
        parts.Padding = new(0, 6, 0, Gap);
        tab.SetContent(parts);
        return tab;
    }

    public void AddAboveMissions(Element element)
    {
        Content!.Add(element);
        element.Object.SiblingIndex = 0;
    }

    public void Setup()
    {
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
