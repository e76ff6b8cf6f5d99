using Tolva2.Stage;

if (args is ["--trial", var trial])
    return Trials.Run(trial);

return Options.TryParse(args, out var options, out var complaint)
    ? Runs.Play(options, args)
    : Fail($"{complaint}\n\n{Options.Help}");

static int Fail(string why)
{
    Console.Error.WriteLine(why);
    return 2;
}
