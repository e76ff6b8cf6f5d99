using Tolva2.Characters;
using Tolva2.Powers;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Card with the name and description of a power. Shown when the player has just unlocked a hero.</summary>
sealed class DiscoveredPowerCard : Element
{
    const float IconSize = 146;
    const float LockSize = 62;

    /// <summary>Width beside the name for the level that unlocks the power.</summary>
    const float UnlockLevelWidth = 250;
    const float Margin = 20;
    const float TextLeft = 200;

    /// <summary>Text colour for a power that the hero unlocks later.</summary>
    static readonly Colour LockedTint = "#C5CCFF";

    /// <param name="unlockLevel">Level of the hero that unlocks the power.</param>
    public DiscoveredPowerCard(UiKit kit, CharacterPowerModel power, int unlockLevel, Vector2 size)
    {
        var isLearned = power.Level > 0;
        var textColour = isLearned ? Palette.Ink : LockedTint;
        var back = new Image("Back");
        back.Picture = isLearned
            ? ControlPictures.Panel(Colour.White, 40)
            : ControlPictures.RoundedBox(Palette.Ink.WithAlpha(0.75f), 40);
        var width = size.X - TextLeft - 3 * Margin;
        Add(back);
        Add(
            kit.PlainText(
                    CharactersUtils.GetPowerName(power.Type),
                    TextStyles.Strong with
                    {
                        Size = 46,
                        Colour = textColour,
                        Align = TextAlign.Start,
                        Wraps = false,
                    },
                    isLearned ? width : width - UnlockLevelWidth
                )
                .At(new(0, 1), TextLeft, -26)
        );
        Add(Description(kit, power, textColour, width, size.Y - 120).At(new(0, 1), TextLeft, -92));
        if (power.Icon is { } icon)
        {
            var picture = kit.Icon(icon, IconSize).On(new(0, 0.5f), (TextLeft + Margin) / 2);
            Add(picture);
            if (!isLearned)
                picture.Add(kit.Icon(Icons.LockBadge, LockSize).On(BottomRight, -22, 22));
        }
        if (!isLearned)
            Add(MakeUnlockLevel(kit, unlockLevel).At(new(1, 1), -2 * Margin, -26));
        SetSize(size);
        back.FillParent(new Insets(Margin, 0, Margin, 0));
        this.FollowTextDirection();
    }

    static PillLabel MakeUnlockLevel(UiKit kit, int level)
    {
        var pill = kit.PillLabel("", Palette.PlayerBlue, 52);
        pill.Label.Style = pill.Label.Style with { Size = 32 };
        pill.Label.Text = LocalizationManager
            .GetTranslation("CharacterPowers/cp_ui_level_shortened")
            .Replace("{X}", $"{level}");
        return pill;
    }

    static Label Description(
        UiKit kit,
        CharacterPowerModel power,
        Colour textColour,
        float width,
        float height
    )
    {
        var label = kit.Text(
            "",
            TextStyles.BodyText with
            {
                Size = 36,
                Colour = textColour,
                Align = TextAlign.Start,
            },
            width,
            height
        );
        label.Text = CharactersUtils.GetPowerDescription(power.Type);
        return label;
    }
}
