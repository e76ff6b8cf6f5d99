using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

public sealed class CoinFxPool : ComponentPool<CoinFX>;

/// <summary>Makes coins fly out of the player's character when it earns coins.</summary>
public sealed class CoinFxManager : Component, IService
{
    const int CoinsMin = 1;
    const int CoinsMax = 10;
    const float SpawnInterval = 0.2f;

    /// <summary>Pitch of each coin's sound, in semitones above the first coin. These notes fit the background music.</summary>
    static readonly int[] Climb = [0, 3, 5, 8, 10, 12];

    readonly CachedService<CoinFxPool> _pool = new();
    readonly CachedService<GameplayController> _match = new();

    long _coins;

    /// <summary>Throws coins out of an object as a visual effect: one coin for every two in the amount, up to ten.</summary>
    /// <param name="tossRange">How far from the source a coin may land, in world units.</param>
    public void DropCoins(SceneObject source, int amount, float scale = 1, float tossRange = 0) =>
        SprayCoins(source, Math.Clamp(amount / 2, CoinsMin, CoinsMax), scale, tossRange)
            .Forget("The effect of flying coins");

    public void OnServiceInitialize() => _match.Get().OnGameplayCurrencyChanged += OnCoinsChanged;

    void OnCoinsChanged(long coins, long total)
    {
        var gain = (int)(coins - _coins);
        _coins = coins;
        if (
            gain > 0
            && _match.Get().MainPlayer is { Object.IsActive: true, IsPumping: false } player
        )
            DropCoins(player.Object, gain);
    }

    async Task SprayCoins(SceneObject source, int count, float scale, float tossRange)
    {
        for (var i = 0; i < count && source is { IsDestroyed: false, IsActive: true }; i++)
        {
            if (_pool.Get().Get() is not { } coin)
                return;
            Feedback.Play("Coin_Pickup", Climb.GetClamped(i));
            coin.Animate(source.Position.XY(), scale, tossRange);
            if (!await Wait.Seconds(SpawnInterval).CancelIfDestroyed(this))
                return;
        }
    }
}

/// <summary>Visual effect: a coin that jumps up, spins and shrinks until it is gone.</summary>
public sealed class CoinFX : Visual
{
    /// <summary>Diameter of the coin in world units.</summary>
    const float Size = 0.9f;
    const float AnimationDuration = 0.6f;
    const float TossShare = 0.5f;
    const float TossHeight = 1.1f;
    const float TossRotation = 450;

    public static readonly Template Template = new(() =>
        new SceneObject("Coin Effect")
            .Add(new CoinFX { RenderQueue = ArenaRenderQueues.AirEffect })
            .Object
    );

    readonly CachedService<CoinFxPool> _pool = new();

    float _scale;
    float _share;
    Vector2 _toss;

    public override Bounds Bounds => Bounds.Around(Position.XY() + _toss, TossHeight + Size);

    public void Animate(Vector2 position, float scale, float tossRange)
    {
        Position = position.WithZ(0);
        _scale = scale;
        _toss = new(
            Dice.Effects.Between(-tossRange, tossRange),
            Dice.Effects.Between(-tossRange, tossRange)
        );
        Tweens
            .FromTo(0, 1, AnimationDuration, value => _share = value)
            .Ease(Ease.Linear)
            .WithTarget(this)
            .OnComplete(() => _pool.Get().Return(this));
    }

    protected override void Draw(DrawList list)
    {
        var rest = 1 - Math.Min(1, _share / TossShare);
        var height = 1 - rest * rest * rest;
        var size = _scale * Size * Math.Min(1, (1 - _share) / (1 - TossShare));
        var width = MathF.Abs(MathF.Cos(TossRotation / Maths.DegreesPerRadian * _share));
        list.AddPicture(
            Icons.Coin,
            new(size * width, size),
            Matrix4x4.CreateTranslation(
                Position
                    + _toss.WithZ(0) * height
                    + new Vector3(0, (Size + TossHeight * height) * _scale, 0)
            ),
            Colour.White
        );
    }
}
