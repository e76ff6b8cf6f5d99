using System.Text;

namespace Tolva2.Sdk;

/// <summary>
/// Notes in a file that never leaves the machine, one JSON line each. A full file is put aside and takes the place of the
/// one that was put aside before it.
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

    /// <summary>Any thread may write.</summary>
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
            // On a full disk, the last note stays unwritten.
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
    /// Without a file the game goes on without notes. It says so outside of the gate, since whoever logs may be about to write a
    /// note.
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
