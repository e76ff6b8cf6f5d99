using Tolva2.Bench;

Bench.Run(
    args,
    [
        EngineCases.All,
        ContactCases.All,
        ServiceCases.All,
        EconomyCases.All,
        TerritoryCases.All,
        TextCases.All,
        WorldCases.All,
        DrawingCases.All,
    ]
);
