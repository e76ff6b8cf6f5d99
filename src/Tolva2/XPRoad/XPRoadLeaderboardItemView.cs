using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.XPRoad;

/// <summary>A row of the board.</summary>
public sealed class XPRoadLeaderboardItemView : LeaderboardItemView
{
    public static XPRoadLeaderboardItemView Make(Kit kit, float width) =>
        Make<XPRoadLeaderboardItemView>(kit, width, Icons.Experience);

    /// <param name="place">From 1 on.</param>
    /// <param name="isMoving">It has not been seen here before.</param>
    public void SetData(
        int place,
        XPRoadLeaderboardEntry entry,
        Picture picture,
        bool isPlayer,
        bool isMoving
    )
    {
        Show(place, picture, entry.PlayerName, entry.XpValue, isPlayer);
        Tweens.Kill(this, complete: true);
        if (isMoving)
            this.Punch(0.08f, seconds: 0.5f).On(Pace.Unscaled);
    }
}

/// <summary>One of the first three, above the board.</summary>
public sealed class XPRoadPodiumView : Element
{
    const float PictureSize = 120;

    Image _picture = null!;
    Label _name = null!;

    /// <param name="place">From 0 on.</param>
    public static XPRoadPodiumView Make(Kit kit, int place)
    {
        var view = New<XPRoadPodiumView>($"Podium {place + 1}");
        var block = kit.PodiumBlock(place).At(Bottom);
        var height = block.Height;
        view.SetSize(new(Podium.BlockWidth, height + PictureSize + 70));
        view.Add(block);
        view.Add(
            view._name = kit.Plain(
                "",
                Lettering.Strong with
                {
                    Size = 34,
                    Wraps = false,
                },
                Podium.BlockWidth
            )
        );
        view._name.At(Bottom, y: height + 6);
        view.Add(view._picture = kit.Icon(Icons.Crown, PictureSize).At(Bottom, y: height + 54));
        return view;
    }

    public void SetData(XPRoadLeaderboardEntry entry, Picture picture, bool isPlayer)
    {
        (_picture.Picture, _name.Text) = (picture, entry.PlayerName);
        _name.Style = _name.Style with { Colour = isPlayer ? Palette.You : Palette.Ink };
    }
}
