using Tolva2.Bench;

Bench.Run(
    args,
    [
        EngineCases.All,
        FramePacingCases.All,
        ContactCases.All,
        ServiceCases.All,
        EconomyCases.All,
        TerritoryCases.All,
        TextCases.All,
        InterfaceCases.All,
        WorldCases.All,
        SoundCases.All,
        DrawingCases.All,
        MatchCases.All,
        EventMatchCases.All,
        ScreenCases.All,
    ]
);
