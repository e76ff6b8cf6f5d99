using Tolva2.Bench;

Bench.Run(args, [EngineCases.All, ServiceCases.All, TextCases.All]);
