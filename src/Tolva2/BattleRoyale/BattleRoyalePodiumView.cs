using System.Globalization;
using Tolva2.Events;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.BattleRoyale;

/// <summary>
/// Island in a ring of lava. At the end of the match, the best three arrive there on a podium. In front of it is the prize of the
/// player or, if they are not among the best, their sad character. While bots are still playing, it is alone on the island.
/// </summary>
sealed class BattleRoyalePodiumView : Element
{
    const int PlaceCount = PodiumView.PlaceCount;

    const float IslandY = -195;
    const float StepY = -150;
    const float StepDistance = 252;
    const float RaysY = 60;
    const float PrizeSize = 200;
    const float PrizeY = -277;
    const float PedestalY = -367;
    const float LoserSize = 560;
    const float LoserY = -60;

    /// <summary>Height of the sad character in front of the podium. The numbers on the steps stay visible.</summary>
    const float LoserYAtPodium = -325;
    const float LoserScaleAtPodium = 0.37f;
    const float LoserDegrees = 16;
    const float StepBackSeconds = 0.4f;
    const float PrizeDelay = 0.7f;
    const float SecondsBetweenArrivals = 0.2f;

    /// <summary>Places of the three steps: 0 is the middle, -1 the left, 1 the right.</summary>
    static readonly int[] StepSides = [0, -1, 1];

    readonly Place[] _places = new Place[PlaceCount];
    readonly Image _rays;
    readonly Element _prizeStage;
    readonly VictoryPrizeView _prize;
    readonly CharacterFigure _loser = new(LoserSize)
    {
        FacingDegrees = LoserDegrees,
    };
    bool _isPodiumShown;

    public BattleRoyalePodiumView(UiKit kit)
        : base("Podium")
    {
        Add(_rays = LavaSea.MakeRays(kit).On(Middle, y: RaysY));
        Add(new IslandView(Island.MakeLavaRing()).On(Middle, y: IslandY));
        for (var rank = PlaceCount - 1; rank >= 0; rank--)
            Add(_places[rank] = new Place(kit, rank))
                .On(Middle, StepSides[rank] * StepDistance, StepY);
        // Names are in front of the wings and ears of neighbours.
        foreach (var place in _places)
            Add(place.Tag);
        Add(_prizeStage = kit.Layers().On(Middle));
        var pedestal = new Image("Pedestal") { Picture = PodiumPictures.PrizePedestal };
        pedestal.SetSize(pedestal.Picture.Size);
        _prizeStage.Add(pedestal.On(Middle, y: PedestalY));
        _prizeStage.Add(_prize = new VictoryPrizeView(kit, PrizeSize).On(Middle, y: PrizeY));
        Add(_loser.On(Middle));
    }

    /// <summary>Removes the podium, and shows the player's prize or their character on the island.</summary>
    /// <param name="rank">Rank of the player, 1 for the winner.</param>
    public void Reset(int rank, GrantedPrizes? prize)
    {
        _isPodiumShown = false;
        foreach (var place in _places)
            place.Clear();
        _rays.Object.IsActive = rank <= PlaceCount;
        _loser.Object.IsActive = rank > PlaceCount;
        _loser.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        Tweens.Kill(_loser);
        _loser.Object.LocalScale = Vector3.One;
        _loser.AnchoredPosition = new(0, LoserY);
        _prizeStage.Object.IsActive = prize is { All.Count: > 0 };
        if (prize is not { All: [var amount, ..] })
            return;
        _prize.Show(new(amount, prize.Skin));
        _ = _prizeStage.PopIn().Delay(PrizeDelay);
    }

    /// <summary>Lets the best three arrive on their steps, as soon as they are known.</summary>
    /// <param name="results">Results of all characters that have died or won so far, best rank first.</param>
    public void Show(BattleRoyaleResultPlayerData[] results)
    {
        foreach (var result in results.TakeWhile(result => result.Position <= PlaceCount))
        {
            if (!_isPodiumShown)
                ShowPodium();
            var place = _places[result.Position - 1];
            if (place.IsEmpty)
                place.Show(result, (PlaceCount - result.Position) * SecondsBetweenArrivals);
        }
    }

    /// <summary>Lets the steps of the podium appear. The player's sad character makes room for them.</summary>
    void ShowPodium()
    {
        _isPodiumShown = true;
        foreach (var place in _places)
            _ = place.PopIn();
        _loser.GrowTo(LoserScaleAtPodium, StepBackSeconds);
        _loser.GlideTo(new(0, LoserYAtPodium), StepBackSeconds);
    }

    /// <summary>A step of the podium, on which a character with its name and kills arrives.</summary>
    sealed class Place : Element
    {
        /// <summary>Height of a character's middle above its feet, as a fraction of its size.</summary>
        const float FeetDepth = 0.326f;

        /// <summary>Height of a character without a hat, as a fraction of its size.</summary>
        const float CubeHeight = 0.686f;

        /// <summary>
        /// Least height of the name above a character without a hat, as a fraction of its size. The winner's crown and the fins and
        /// wings of neighbours fit below it.
        /// </summary>
        const float MinHatHeight = 0.24f;
        const float NameOffset = 52;
        const float CheerDelay = 0.5f;

        static readonly float[] FigureSizes = [290, 250, 235];
        static readonly TextStyle NameStyle = TextStyles.OnPicture(44);

        /// <summary>Height of the step's top, on which the character stands.</summary>
        readonly float _ground;

        readonly CharacterFigure _figure;
        readonly Label _name;
        readonly Label _kills;

        public Place(UiKit kit, int rank)
            : base($"Place {rank + 1}")
        {
            var step = kit.PodiumStep(rank);
            var size = FigureSizes[rank];
            _ground = step.Height - PodiumPictures.StepDepth / 2;
            SetSize(new(PodiumPictures.BlockWidth, 0));
            Add(step.At(Bottom));
            _figure = new CharacterFigure(size) { HasCrown = rank == 0 };
            Add(_figure.On(Bottom, y: _ground + size * FeetDepth));
            Tag = kit.Row(
                _name = kit.PlainText("", NameStyle),
                kit.Icon(Icons.Kill, 44),
                _kills = kit.PlainText("", NameStyle)
            );
            Tag.Spacing = 8;
        }

        /// <summary>Name and kills above the character's head.</summary>
        public StackPanel Tag { get; }

        public bool IsEmpty => !_figure.Object.IsActive;

        public void Clear() =>
            Object.IsActive = _figure.Object.IsActive = Tag.Object.IsActive = false;

        public void Show(BattleRoyaleResultPlayerData result, float delay)
        {
            _figure.Skin = result.Skin;
            var hatHeight = (result.Skin?.Pictures.Height ?? 0) / SkinPictures.Size;
            var height = CubeHeight + Math.Max(hatHeight, MinHatHeight);
            var (x, y) = (AnchoredPosition.X, AnchoredPosition.Y + _ground);
            Tag.On(Middle, x, y + _figure.Height * height + NameOffset);
            _name.Text = result.PlayerName;
            _kills.Text = result.KillCount.ToString(CultureInfo.InvariantCulture);
            _ = _figure.PopIn().Delay(delay);
            _ = Tag.PopIn().Delay(delay);
            if (result.Position == 1)
                DelayedCall.After(
                    delay + CheerDelay,
                    () => _figure.Cheer(),
                    TimeSource.Unscaled,
                    owner: this
                );
        }
    }
}
