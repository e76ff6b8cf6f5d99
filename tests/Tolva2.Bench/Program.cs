using Tolva2.Bench;

Bench.Run(
    args,
    [
        EngineBenchmarks.RunAll,
        FramePacingBenchmarks.RunAll,
        PhysicsBenchmarks.RunAll,
        ServiceLookupBenchmarks.RunAll,
        EconomyBenchmarks.RunAll,
        LandCaptureBenchmarks.RunAll,
        TextBenchmarks.RunAll,
        UiBenchmarks.RunAll,
        CountryLoadingBenchmarks.RunAll,
        SoundBenchmarks.RunAll,
        DrawingBenchmarks.RunAll,
        MatchBenchmarks.RunAll,
        EventMatchBenchmarks.RunAll,
        ScreenOpeningBenchmarks.RunAll,
    ]
);
