using System.Text;

namespace Tolva2.Sdk;

/// <summary>
/// A log file that never leaves this computer, with one JSON object per line. A full file is renamed, and replaces the previous
/// full one.
/// </summary>
sealed class LocalLog : IDisposable
{
    readonly string _path;
    readonly long _maxBytes;
    readonly Lock _gate = new();
    StreamWriter? _file;

    public LocalLog(string folder, long maxBytes = 1 << 20)
    {
        _path = Path.Combine(folder, "notes.jsonl");
        _maxBytes = maxBytes;
        RunOrStopLogging(() =>
        {
            Directory.CreateDirectory(folder);
            Open();
        });
    }

    /// <summary>Adds an object to the log. Can be called from any thread.</summary>
    public void Write(object note) =>
        RunOrStopLogging(() =>
        {
            lock (_gate)
            {
                if (_file?.BaseStream.Length >= _maxBytes)
                    StartNewFile();
                _file?.WriteLine(Json.Serialize(note));
            }
        });

    public void Dispose()
    {
        StreamWriter? file;
        lock (_gate)
            (file, _file) = (_file, null);
        try
        {
            file?.Dispose();
        }
        catch (IOException)
        {
            // If the disk is full, the last line is lost.
        }
    }

    void Open() =>
        _file = new(
            new FileStream(_path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite),
            new UTF8Encoding(false)
        )
        {
            AutoFlush = true,
        };

    void StartNewFile()
    {
        _file!.Dispose();
        File.Move(_path, _path + ".previous", overwrite: true);
        Open();
    }

    /// <summary>
    /// Runs an action on the file. If it fails, logging stops and the game continues. The warning comes outside of the lock,
    /// because another thread could wait for the lock while it logs an error.
    /// </summary>
    void RunOrStopLogging(Action fileAction)
    {
        try
        {
            fileAction();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dispose();
            Log.Warning($"No more notes are kept in {_path}: {e.Message}");
        }
    }
}
