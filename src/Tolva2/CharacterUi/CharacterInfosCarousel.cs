using Tolva2.Presentation;
using Tolva2.Skins;

namespace Tolva2.CharacterUi;

/// <summary>
/// Carousel in which the player turns to the next or previous hero. It has three pedestals, with the neighbours of the current
/// hero on those out of view.
/// </summary>
public sealed class CharacterInfosCarousel : Pager
{
    const int PedestalCount = 3;

    /// <summary>Position of a neighbouring pedestal relative to the middle one, in canvas units.</summary>
    static readonly Vector2 Neighbour = new(1350, -180);

    /// <summary>Size of a pedestal as a fraction of the carousel's height.</summary>
    const float PedestalHeightFraction = 0.8f;

    readonly CharacterPedestal[] _pedestals = new CharacterPedestal[PedestalCount];
    readonly CharacterSkewedGround _ground;

    int _previousIndex;

    public CharacterInfosCarousel()
        : base("Carousel")
    {
        (WrapsAround, ClipsChildren) = (true, false);
        Add(_ground = new CharacterSkewedGround());
        for (var i = 0; i < PedestalCount; i++)
            AddPage(_pedestals[i] = new CharacterPedestal());
        PagePlacer = TryPlacePedestalInView;
        Turned += OnPageTurned;
    }

    /// <summary>Raised when the player turns to another hero, with 1 for the next and -1 for the previous one.</summary>
    public event Action<int>? MovedToAdjacentCharacter;

    public bool CanChangeCharacter { get; set; }

    public CharacterPedestal FocusedPedestal => _pedestals[Index];

    /// <summary>Places the skins on the pedestals: the current one in the middle, and its neighbours out of view.</summary>
    public void SetSkins(SkinModel focused, SkinModel? previous, SkinModel? next)
    {
        var middle = Index;
        SetPedestalSkin(focused, 0);
        // The neighbours are out of view, so their meshes, which take a while to create, can wait.
        DelayedCall.After(0.3f, () => SetPedestalSkin(next, 1), TimeSource.Unscaled, owner: this);
        DelayedCall.After(
            0.4f,
            () => SetPedestalSkin(previous, PedestalCount - 1),
            TimeSource.Unscaled,
            owner: this
        );

        void SetPedestalSkin(SkinModel? skin, int pageOffset)
        {
            // The player may have turned to another hero since, who has other neighbours.
            if (middle != Index)
                return;
            var figure = _pedestals[(middle + pageOffset) % PedestalCount].Figure;
            if (figure.Skin != skin)
                figure.FacingDegrees = 0;
            // Needed even if the skin is the same, because its outfit may have changed.
            figure.Skin = skin;
        }
    }

    public void StopAnimations()
    {
        foreach (var pedestal in _pedestals)
            pedestal.StopAnimations();
    }

    protected override bool HandlesDrag(Vector2 movement) =>
        CanChangeCharacter && base.HandlesDrag(movement);

    protected override bool TryKeepFocus(Vector2 direction) =>
        CanChangeCharacter && base.TryKeepFocus(direction);

    protected override void OnResized()
    {
        foreach (var pedestal in _pedestals)
            pedestal?.SetSize(new(Height * PedestalHeightFraction));
        _ground.SetSize(new(Height * 2));
        base.OnResized();
    }

    void OnPageTurned(int index)
    {
        var side = (index - _previousIndex + PedestalCount) % PedestalCount == 1 ? 1 : -1;
        _previousIndex = index;
        Safely.Raise(MovedToAdjacentCharacter, side);
    }

    bool TryPlacePedestalInView(Element pedestal, float pagesFromMiddle)
    {
        var away = MathF.Abs(pagesFromMiddle);
        pedestal.AnchoredPosition = new(pagesFromMiddle * Neighbour.X, away * Neighbour.Y);
        pedestal.Alpha = Math.Clamp(2 - 2 * away, 0, 1);
        _ground.SetRotation(PagePosition);
        return away < 0.99f;
    }
}
