using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Row of the activity log. It says which opponent attacked or took which country of the player.</summary>
public sealed class WorldActivityLogEntryView : Element
{
    public const float RowHeight = 128;

    const float RowWidth = 800;
    const float FaceSize = 84;
    const float IconSize = 72;

    static readonly Vector2 FlagSize = new(84, 56);

    readonly Image _background = new("Back");
    readonly Image _face;
    readonly Image _crown;
    readonly Label _descriptionLabel;
    readonly Image _icon;

    /// <summary>Makes an empty row.</summary>
    public WorldActivityLogEntryView(UiKit kit)
        : base("Entry")
    {
        SetSize(new(RowWidth, RowHeight));
        Add(_background);
        _background.FillParent();
        var (left, right) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        Add(_face = kit.Icon(Icons.Coin, FaceSize).On(left, 66));
        _face.Add(_crown = kit.Icon(Icons.Crown, 46).On(ElementLayout.Top, y: 4));
        var textStyle = TextStyles.BodyText with
        {
            Size = 32,
            MinFontSize = 22,
            Align = TextAlign.Start,
        };
        _descriptionLabel = kit.Text("", textStyle, RowWidth - 250, RowHeight - 16);
        Add(_descriptionLabel.On(left, 126 + (RowWidth - 250) / 2));
        Add(_icon = kit.Icon(Icons.LostShield, IconSize).On(right, -64));
        this.FollowTextDirection();
    }

    public void SetEntry(WorldV3AttackLogEntryModel entry)
    {
        _face.Picture = entry.Player.ProfilePicture ?? Icons.Cube(Palette.Danger);
        _crown.Object.IsActive = entry.Player.IsInLead;
        var isCountryLost = entry.Type == WorldAttackLogEntryTypes.Takeover;
        _background.Picture = ControlPictures.RoundedBox(
            (isCountryLost ? Palette.Danger : Palette.Green).Lighter(0.8f),
            30
        );
        _descriptionLabel.ShowTranslation(
            GetTranslationKey(entry.Type),
            entry.Player.PlayerName ?? "",
            entry.Country.LocalizedName
        );
        _icon.Picture = GetIcon(entry);
        _icon.SetSize(isCountryLost ? FlagSize : new Vector2(IconSize));
    }

    public static Picture GetIcon(WorldV3AttackLogEntryModel entry) =>
        entry.Type switch
        {
            WorldAttackLogEntryTypes.Takeover => Flags.GetBorderedFlag(entry.Country.Code),
            WorldAttackLogEntryTypes.AttackGoldenShield => Icons.GoldenShield,
            _ => Icons.LostShield,
        };

    static string GetTranslationKey(WorldAttackLogEntryTypes type) =>
        type switch
        {
            WorldAttackLogEntryTypes.Takeover => "Captured",
            WorldAttackLogEntryTypes.AttackGoldenShield => "AttackPrevented",
            _ => "Attacked",
        };
}
