using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.BattleRoyale;

/// <summary>Row with the number and the faces of the characters that are still playing. It can have several lines of faces.</summary>
sealed class BattleRoyaleSurvivorsView : Element
{
    const float FaceSize = 74;
    const float FaceSpacing = 83;
    const float FirstFaceX = 76;
    const float TitleHeight = 62;
    const float Margin = BattleRoyaleResultScreenItemView.RowHeight - FaceSpacing;
    const int FacesPerLine = 10;
    const int MaxLines = 6;

    readonly Label _count;
    readonly Image[] _faces = new Image[MaxLines * FacesPerLine];

    public BattleRoyaleSurvivorsView(UiKit kit, float width)
        : base("Survivors")
    {
        SetSize(new(width, BattleRoyaleResultScreenItemView.RowHeight));
        this.AddBackground(BattleRoyaleResultScreenItemView.MakeBody());
        Add(_count = kit.PlainText("", TextStyles.Numbers with { Size = 40 }, width - 60))
            .On(Top, y: -TitleHeight / 2 - 4);
        for (var i = 0; i < _faces.Length; i++)
            Add(_faces[i] = MakeFace(kit, i));
        this.FollowTextDirection();
    }

    /// <summary>Returns how many lines of faces fit into the given height. It is at least 1, but no line stays empty.</summary>
    public static int GetLineCount(int survivorCount, float maxHeight)
    {
        var neededLines = (survivorCount + FacesPerLine - 1) / FacesPerLine;
        var fittingLines = (int)((maxHeight - TitleHeight - Margin) / FaceSpacing);
        return Math.Clamp(Math.Min(neededLines, fittingLines), 1, MaxLines);
    }

    public static float GetHeight(int lineCount) => TitleHeight + Margin + lineCount * FaceSpacing;

    /// <summary>Shows the number of survivors, and as many of their faces as fit into the given number of lines.</summary>
    public void Show(Player[] survivors, int lineCount)
    {
        _count.Text = Localization.Get("BRStillPlaying", survivors.Length);
        var count = Math.Min(survivors.Length, lineCount * FacesPerLine);
        for (var i = 0; i < _faces.Length; i++)
        {
            _faces[i].Object.IsActive = i < count;
            if (i < count)
                _faces[i].Picture = survivors[i].ProfilePicture ?? ProfilePictures.Placeholder;
        }
    }

    static Image MakeFace(UiKit kit, int index)
    {
        var (line, column) = Math.DivRem(index, FacesPerLine);
        return kit.Icon(ProfilePictures.Placeholder, FaceSize)
            .On(
                new(0, 1),
                FirstFaceX + column * FaceSpacing,
                -TitleHeight - (Margin + FaceSpacing) / 2 - line * FaceSpacing
            );
    }
}
