using Tolva2.Audio;

namespace Tolva2.Stage;

/// <summary>Writes all sounds and music loops as wave files.</summary>
static class SoundExporter
{
    public static void SaveWaveFiles(string folder)
    {
        Directory.CreateDirectory(folder);
        AudioManager.LoadSoundsAndTracks();
        Parallel.ForEach(Sounds.Names, name =>
            Sounds.Render(name).Save(Path.Combine(folder, $"{name}.wav"))
        );
        Console.WriteLine($"{Sounds.Names.Count} sounds in {folder}");
    }
}
