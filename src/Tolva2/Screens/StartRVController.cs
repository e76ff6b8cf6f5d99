using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Offers something to begin the next match with, for a short break or a ticket: more land, or a power-up.</summary>
public sealed class StartRVController : Element
{
    const float ButtonHeight = 132;
    const float IconSize = 84;

    Element _startBigger = null!;
    Element _startPowerup = null!;

    static PowerupController PowerUpsOfPlayer => ServiceController.Get<PowerupController>()!;

    static bool IsOffered =>
        FeatureManager.Configuration.EnableStartPowerups.IsEnabled
        && ServiceController.TryGet<ZandorHalvexWrapper>() is { IsRVOrSkipItsAvailable: true };

    public static StartRVController Make(Kit kit)
    {
        var offer = New<StartRVController>("Start Offer");
        offer.SetSize(new(900, ButtonHeight));
        offer.Add(offer._startBigger = MakeBigger(kit));
        offer.Add(offer._startPowerup = MakePowerUps(kit));
        offer.Hide();
        return offer;
    }

    /// <summary>Shows what is on offer now, if anything is.</summary>
    public void Enable()
    {
        Hide();
        if (IsOffered)
            (
                FeatureManager.Configuration.PowerUps.IsEnabled ? _startPowerup : _startBigger
            ).PopIn();
    }

    void Hide() => _startBigger.Object.IsActive = _startPowerup.Object.IsActive = false;

    static Element MakeBigger(Kit kit) =>
        kit.Button("StartSize", Palette.Gain, StartBigger, 470, ButtonHeight)
            .With(RvOrSkipitIconView.Make(kit, IconSize));

    static Element MakePowerUps(Kit kit) =>
        kit.Row([.. PowerUps.OfMatch.Select(bonus => MakePowerUp(kit, bonus))]);

    static Element MakePowerUp(Kit kit, BonusBase bonus) =>
        PressButton
            .Make<PressButton>(
                $"StartWith{bonus.PowerUpType}",
                new(250, ButtonHeight),
                Palette.Gain,
                () => StartWith(bonus)
            )
            .With(kit.Icon(bonus.Icon, IconSize))
            .With(RvOrSkipitIconView.Make(kit, IconSize * 0.75f));

    static void StartBigger()
    {
        Feedback.Play(HapticGroups.UiCtaClick);
        PowerUpsOfPlayer.StartBigger(Play, onCancel: null);
    }

    static void StartWith(BonusBase bonus)
    {
        Feedback.Play(HapticGroups.UiCtaClick);
        PowerUpsOfPlayer.ClaimStartPowerup(bonus.PowerUpType, Play, onCancel: null);
    }

    static void Play() => ServiceController.Get<HomeController>()!.Play();
}
