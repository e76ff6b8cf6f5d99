using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.ArenaItems;

/// <summary>Runs twice as fast, and whoever touches the burning trail is out.</summary>
public sealed class FeverBonus : BonusBase
{
    const float FadeDelay = 0.1f;

    PlayingSound? _rush;

    public override void OnStartEffect(Player player)
    {
        player.IsInFever = true;
        player.ShowTrailColour(Color, this);
        _rush = Feedback.Play("PowerUp_Speed");
        Feedback.Play("Fever");
        Feedback.Play(HapticGroups.Fever);
    }

    public override void OnEndEffect(Player player)
    {
        player.IsInFever = false;
        player.ShowTrailColour(null, this);
        // Its own sound, since the next fever may have begun by then.
        var rush = _rush;
        Call.After(FadeDelay, () => rush?.Stop(), Pace.Unscaled);
        ServiceController.TryGet<HapticController>()?.Stop(HapticGroups.Fever);
    }
}

/// <summary>Nobody can harm the character or its trail.</summary>
public sealed class BonusDefence : BonusBase
{
    public override void OnStartEffect(Player player)
    {
        Feedback.Play("PowerUp_Water");
        player.ShowShield();
    }

    public override void OnEndEffect(Player player) => player.HideShield();
}

/// <summary>Sees much more of the arena.</summary>
public sealed class EagleEyeBonus : BonusBase
{
    static GameplayController? Match => ServiceController.TryGet<GameplayController>();

    public override void OnStartEffect(Player player)
    {
        Feedback.Play("PowerUp_Eagle");
        if (player.IsLocalPlayer)
            Match?.TriggerEagleView(Maths.Round(TotalDuration));
    }

    public override void OnEndEffect(Player player)
    {
        if (!player.IsLocalPlayer || Match is not { } match)
            return;
        match.EndEagleEye();
        match.CameraSizeOffset = 0;
        match.AdaptCamera();
    }
}

/// <summary>More land to begin with. It only has upgrades; there is nothing to start.</summary>
public sealed class StartingTerritory : BonusBase;
