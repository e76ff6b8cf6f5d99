using Tolva2.Characters;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Header above a group of heroes in the collection. It can say how many of them the player has.</summary>
public sealed class CharacterSelectionHeaderView : Element
{
    const float BandWidth = 1020;
    public const float RowHeight = 96;
    const float IconSize = 84;

    readonly CharacterHeaderBackground _band;
    readonly Image _icon;
    readonly Label _count;

    public CharacterSelectionHeaderView(UiKit kit)
        : base("Header")
    {
        _band = new CharacterHeaderBackground(kit, "", BandWidth);
        _band.Add(_icon = kit.Icon(CharacterClassType.Paint.Badge, IconSize).On(new(0, 0.5f), 70));
        _band.Add(
            _count = kit.PlainText("", TextStyles.Numbers with { Size = 46 }, 160)
                .On(new(1, 0.5f), -96)
        );
        Add(_band.At(Top));
    }

    /// <summary>Makes the band as wide as the cards below the header.</summary>
    protected override void OnResized() => _band.SetSize(new(Width, RowHeight));

    public void Show(CharacterSelectionGroup group)
    {
        var title = LocalizationManager.GetTranslation(group.TitleTranslationKey);
        if (group.Rarity is { } rarity)
        {
            _band.SetRarity(rarity);
            _band.Label.Text =
                rarity == CharacterRarityType.Legendary
                    ? LegendaryTextFormatter.FormatLegendaryLabel(title)
                    : title;
        }
        else
        {
            _band.SetBackground(group.Background);
            _band.SetAnimation(
                group.Background == CharacterHeaderBackground.BackgroundType.Legacy
                    ? CharacterHeaderBackground.AnimationType.None
                    : CharacterHeaderBackground.AnimationType.Waves
            );
            _band.Label.Text = title;
        }
        _icon.Object.IsActive = group.Class != CharacterClassType.None;
        if (_icon.Object.IsActive)
            _icon.Picture = group.Class.Badge;
        if (group.ShowsUnlockedCharacterCount)
            _count.SetText($"{group.UnlockedCharacterCount}/{group.Characters.Count}");
        else
            _count.Text = "";
    }
}
