using Tolva2.Bench;

Bench.Run(
    args,
    [
        EngineBenchmarks.All,
        FramePacingBenchmarks.All,
        PhysicsBenchmarks.All,
        ServiceLookupBenchmarks.All,
        EconomyBenchmarks.All,
        LandCaptureBenchmarks.All,
        TextBenchmarks.All,
        UiBenchmarks.All,
        CountryLoadingBenchmarks.All,
        SoundBenchmarks.All,
        DrawingBenchmarks.All,
        MatchBenchmarks.All,
        EventMatchBenchmarks.All,
        ScreenOpeningBenchmarks.All,
    ]
);
