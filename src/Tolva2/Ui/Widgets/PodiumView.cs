using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>Podium with the first three players of a leaderboard, and the best one in the middle.</summary>
public sealed class PodiumView : StackPanel
{
    public const int PlaceCount = 3;

    readonly RankView[] _ranks = new RankView[PlaceCount];

    public PodiumView(UiKit kit)
        : base("Podium")
    {
        IsHorizontal = true;
        Spacing = 12;
        ChildAlignment = Vector2.Zero;
        for (var place = 0; place < PlaceCount; place++)
            _ranks[place] = new RankView(kit, place);
        foreach (var place in (ReadOnlySpan<int>)[1, 0, 2])
            Add(_ranks[place]);
    }

    /// <summary>Shows a player on the podium.</summary>
    /// <param name="rank">Rank of the player, from 0 to 2.</param>
    public void Show(int rank, string name, Picture picture, bool isPlayer) =>
        _ranks[rank].Show(name, picture, isPlayer);

    sealed class RankView : Element
    {
        const float PictureSize = 130;

        static readonly TextStyle NameStyle = TextStyles.Strong with { Size = 34, Wraps = false };

        readonly Image _picture;
        readonly Label _name;

        public RankView(UiKit kit, int rank)
            : base($"Place {rank + 1}")
        {
            var block = kit.PodiumStep(rank).At(Bottom);
            var height = block.Height;
            SetSize(new(PodiumPictures.BlockWidth, height + PictureSize + 70));
            Add(block);
            Add(_name = kit.PlainText("", NameStyle, PodiumPictures.BlockWidth));
            _name.At(Bottom, y: height + 6);
            Add(_picture = kit.Icon(Icons.Crown, PictureSize).At(Bottom, y: height + 54));
        }

        public void Show(string name, Picture picture, bool isPlayer)
        {
            _picture.Picture = picture;
            _name.Text = name;
            _name.Style = _name.Style with { Colour = isPlayer ? Palette.PlayerBlue : Palette.Ink };
        }
    }
}
