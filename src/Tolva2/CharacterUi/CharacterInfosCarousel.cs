using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Three pedestals on a ring, of which one is seen. Whoever comes next to either side stands on the others already, so that a hand can
/// pull them in.
/// </summary>
public sealed class CharacterInfosCarousel : Pager
{
    const int PedestalCount = 3;

    /// <summary>How far a neighbour is away, and how much lower, in units of a canvas.</summary>
    static readonly Vector2 Neighbour = new(1350, -180);

    /// <summary>Of the height.</summary>
    const float PedestalHeightFraction = 0.8f;

    readonly CharacterPedestal[] _pedestals = new CharacterPedestal[PedestalCount];
    CharacterSkewedGround _ground = null!;

    int _previousIndex;

    /// <summary>Somebody else comes to the middle: 1 for whoever was next, -1 for whoever was before.</summary>
    public event Action<int>? MovedToAdjacentCharacter;

    /// <summary>Whether there is anybody else.</summary>
    public bool CanChangeCharacter { get; set; }

    public CharacterPedestal FocusedPedestal => _pedestals[Index];

    public static CharacterInfosCarousel Make()
    {
        var carousel = New<CharacterInfosCarousel>("Carousel");
        (carousel.WrapsAround, carousel.ClipsChildren) = (true, false);
        carousel.Add(carousel._ground = New<CharacterSkewedGround>("Ground"));
        for (var i = 0; i < PedestalCount; i++)
            carousel.AddPage(carousel._pedestals[i] = CharacterPedestal.Make());
        carousel.PagePlacer = carousel.TryPlacePedestalInView;
        carousel.Turned += carousel.OnPageTurned;
        return carousel;
    }

    /// <summary>Who stands in the middle, and who waits on both sides.</summary>
    public void SetSkins(SkinModel focused, SkinModel? previous, SkinModel? next)
    {
        var middle = Index;
        SetPedestalSkin(focused, 0);
        // Nobody sees them yet, and a body takes a while to be made.
        DelayedCall.After(0.3f, () => SetPedestalSkin(next, 1), TimeSource.Unscaled, owner: this);
        DelayedCall.After(
            0.4f,
            () => SetPedestalSkin(previous, PedestalCount - 1),
            TimeSource.Unscaled,
            owner: this
        );

        void SetPedestalSkin(SkinModel? skin, int pageOffset)
        {
            var figure = _pedestals[(middle + pageOffset) % PedestalCount].Figure;
            if (figure.Skin != skin)
                figure.FacingDegrees = 0;
            // It may wear something else since.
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

    protected override bool OnFocusLeaving(Vector2 direction) =>
        CanChangeCharacter
        && !SplitView.ArrowKeyLeadsToDetails(this, direction)
        && base.OnFocusLeaving(direction);

    protected override void OnResized()
    {
        foreach (var pedestal in _pedestals)
            pedestal?.SetSize(new(Height * PedestalHeightFraction));
        _ground?.SetSize(new(Height * 2));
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
