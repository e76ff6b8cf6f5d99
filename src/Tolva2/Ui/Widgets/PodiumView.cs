using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>Podium with the first three players of a leaderboard, and the best one in the middle.</summary>
public sealed class PodiumView : StackPanel
{
    public const int PlaceCount = 3;

    readonly RankView[] _ranks = new RankView[PlaceCount];

    public static PodiumView Make(UiKit kit)
    {
        var podium = New<PodiumView>("Podium");
        (podium.IsHorizontal, podium.Spacing, podium.ChildAlignment) = (true, 30, Vector2.Zero);
        for (var place = 0; place < PlaceCount; place++)
            podium._ranks[place] = RankView.Make(kit, place);
        foreach (var place in (ReadOnlySpan<int>)[1, 0, 2])
            podium.Add(podium._ranks[place]);
        return podium;
    }

    /// <summary>Shows a player on the podium.</summary>
    /// <param name="rank">Rank of the player, from 0 to 2.</param>
    public void Show(int rank, string name, Picture picture, bool isPlayer) =>
        _ranks[rank].Show(name, picture, isPlayer);

    sealed class RankView : Element
    {
        const float PictureSize = 120;

        static readonly TextStyle NameStyle = TextStyles.Strong with { Size = 34, Wraps = false };

        Image _picture = null!;
        Label _name = null!;

        public static RankView Make(UiKit kit, int rank)
        {
            var view = New<RankView>($"Place {rank + 1}");
            var block = kit.PodiumBlock(rank).At(Bottom);
            var height = block.Height;
            view.SetSize(new(PodiumPictures.BlockWidth, height + PictureSize + 70));
            view.Add(block);
            view.Add(view._name = kit.PlainText("", NameStyle, PodiumPictures.BlockWidth));
            view._name.At(Bottom, y: height + 6);
            view.Add(view._picture = kit.Icon(Icons.Crown, PictureSize).At(Bottom, y: height + 54));
            return view;
        }

        public void Show(string name, Picture picture, bool isPlayer)
        {
            (_picture.Picture, _name.Text) = (picture, name);
            _name.Style = _name.Style with { Colour = isPlayer ? Palette.PlayerBlue : Palette.Ink };
        }
    }
}
