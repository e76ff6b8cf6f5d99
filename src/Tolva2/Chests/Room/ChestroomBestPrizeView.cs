using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>
/// Shows the main prize of the chest room on light rays. If it is a chest, heroes look out from behind it, because it holds cards
/// for heroes.
/// </summary>
sealed class ChestroomBestPrizeView : Element
{
    const float PanelSize = 400;
    const float FrameWidth = 16;
    const float CornerRadius = 60;
    const float RewardSize = 320;
    const float ChestScale = 0.56f;
    const float HeroSize = 172;
    const float CheckMarkSize = 150;

    static readonly Vector2 ChestPosition = new(0, -86);

    /// <summary>Positions of the heroes behind the chest, measured from the centre. The last one is in front.</summary>
    static readonly Vector2[] HeroPositions = [new(-122, 34), new(122, 34), new(0, 62)];

    readonly RewardView _reward;
    readonly Element _chestAndHeroes;
    readonly ChestView _chest;
    readonly Image[] _heroes;
    readonly Image _checkMark;

    public ChestroomBestPrizeView(UiKit kit)
        : base("BestPrize")
    {
        SetSize(new(PanelSize));
        this.AddBackground(ControlPictures.ThickPanel(Palette.Gold, CornerRadius));
        var rays = new LightRaysPanel(CornerRadius - FrameWidth);
        Add(rays);
        rays.FillParent(FrameWidth);
        Add(_reward = new RewardView(kit, RewardSize));
        Add(_chestAndHeroes = kit.Layers());
        _heroes =
        [
            .. HeroPositions.Select(place =>
                kit.Icon(Icons.Gift, HeroSize).On(Middle, place.X, place.Y)
            ),
        ];
        foreach (var hero in _heroes)
            _chestAndHeroes.Add(hero);
        _chestAndHeroes.Add(
            _chest = new ChestView(kit).On(Middle, ChestPosition.X, ChestPosition.Y)
        );
        _chest.Object.LocalScale = new(ChestScale);
        Add(_checkMark = kit.Icon(Icons.CheckMark, CheckMarkSize).On(BottomRight, -40, 50));
        kit.AddTopEdgeLabel(this, "BestPrize", Palette.Danger);
    }

    public void Show(Reward prize)
    {
        _checkMark.Object.IsActive = false;
        var isChest = prize.Amount.IsChest();
        (_chestAndHeroes.Object.IsActive, _reward.Object.IsActive) = (isChest, !isChest);
        if (isChest)
            ShowChest((ChestType)prize.Amount.Quantity);
        else
            _reward.Show(prize);
        this.PopIn();
    }

    /// <summary>Shows a check mark, because the player has found the prize.</summary>
    public void MarkAsWon()
    {
        _checkMark.Object.IsActive = true;
        _checkMark.PopIn();
    }

    void ShowChest(ChestType type)
    {
        _chest.Init(type);
        _chest.SetIdleHopping(true);
        // Heroes that the player does not have yet are the most tempting ones.
        CharacterModel[] heroes =
        [
            .. ServiceController
                .Get<CharactersManager>()
                .GetAllCharacters()
                .OrderBy(hero => hero.IsUnlocked)
                .ThenBy(hero => hero.Rarity),
        ];
        for (var i = 0; i < _heroes.Length; i++)
            _heroes[i].Picture = heroes[i].Skin.Icon;
    }
}
