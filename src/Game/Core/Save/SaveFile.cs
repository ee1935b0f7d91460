using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Lampwarren.Engine.Diagnostics;
using Org.BouncyCastle.Crypto;
using Org.BouncyCastle.Crypto.Digests;
using Org.BouncyCastle.Crypto.Modes;
using Org.BouncyCastle.Crypto.Parameters;

namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The bytes of the save file: a random vector, then the encrypted block of magic word, checksum and JSON text. The
/// cipher guards against damage and idle curiosity, not against a determined player.
/// </summary>
public static class SaveFile
{
    public const int HeaderSize = 8;
    public const int MaxCrackBackupCount = 2;

    private const int VectorSize = 16;
    private const int BlockSize = 16;

    /// <summary>The pass phrase, a setting of the build. Never log it.</summary>
    private static readonly string EncryptKey = BuildSettings.Get("SavePassPhrase");

    public static ReadOnlySpan<byte> Magic => "USV1"u8;

    public static byte[] Encode(string json)
    {
        var text = Encoding.UTF8.GetBytes(json);
        var file = new byte[EncodedSize(text.Length)];
        Encode(text, file);
        return file;
    }

    public static bool TryDecode(
        byte[]? fileBytes, [NotNullWhen(true)] out string? json, [NotNullWhen(false)] out string? error)
    {
        error = Check(fileBytes, out var plain);
        json = error == null ? Encoding.UTF8.GetString(plain.AsSpan(HeaderSize)) : null;
        return error == null;
    }

    /// <summary>Nothing where there is no file, or none that is whole.</summary>
    /// <param name="file">The file's path.</param>
    /// <returns>Held: another program holds it, and nobody knows what is in it. Mark: how it begins.</returns>
    internal static (UserData? Data, bool Held, UInt128? Mark) Read(string file)
    {
        if (!File.Exists(file)) return default;
        var name = Path.GetFileName(file);
        try
        {
            var bytes = File.ReadAllBytes(file);
            if (!TryDecode(bytes, out var text, out var error))
            {
                Log.Warn($"[UserDataManager] '{name}' 검증 실패: {error}");
                return default;
            }
            var (data, mark) = (UserDataJson.Deserialize<UserData>(text), Mark(bytes));
            if (data == null) Log.Warn($"[UserDataManager] '{name}' 역직렬화 결과가 비었습니다.");
            else if (data is { Common.Runs.Count: 0, IsWorthless: false }) data.Common.EnterOld(mark);
            return (data, false, mark);
        }
        catch (Exception e)
        {
            Log.Warn($"[UserDataManager] '{file}' 로드 실패: {e}");
            return (null, e is IOException or UnauthorizedAccessException, null);
        }
    }

    /// <summary>
    /// Puts a file in place so that a crash at any moment leaves a whole one at the path or, for an instant, only at
    /// the backup's. The replaced file becomes the backup, unless another program holds that one.
    /// </summary>
    /// <param name="put">Gets the new file when it is whole, and puts it elsewhere or in another way.</param>
    public static void WriteAtomic(string path, ReadOnlySpan<byte> data, Action<string>? put = null)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        var temporary = path + ".tmp";
        MakeWay(path);
        MakeWay(temporary);
        using (var stream = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None, 0))
        {
            stream.Write(data);
            stream.Flush(true);
        }
        if (put != null) put(temporary);
        else Put(temporary, path);
    }

    /// <summary>Moves a damaged save aside, of which the last two are kept; false where it can't.</summary>
    public static bool BackupCracked(string path)
    {
        try
        {
            if (!File.Exists(path)) return true;
            for (var generation = MaxCrackBackupCount; generation > 1; generation--)
            {
                var younger = CrackedPath(path, generation - 1);
                MakeWay(CrackedPath(path, generation));
                if (File.Exists(younger)) File.Move(younger, CrackedPath(path, generation), true);
            }
            MakeWay(CrackedPath(path, 1));
            // Allowed to replace, it renames; else it may copy, and fail only afterwards, again and again.
            File.Move(path, CrackedPath(path, 1), true);
            return true;
        }
        catch (Exception e)
        {
            Log.Error("[SaveFile] 손상 세이브 보관 실패: " + e.Message);
            return false;
        }
    }

    /// <summary>Lets a whole new file take the place of the save, which becomes the backup.</summary>
    internal static void Put(string fresh, string path)
    {
        if (File.Exists(path)) Replace(fresh, path, path + ".bak");
        else File.Move(fresh, path, true);
    }

    /// <summary>No two files ever written begin alike.</summary>
    internal static UInt128 Mark(ReadOnlySpan<byte> file)
    {
        Span<byte> start = stackalloc byte[VectorSize];
        file[..Math.Min(file.Length, VectorSize)].CopyTo(start);
        return BinaryPrimitives.ReadUInt128LittleEndian(start);
    }

    /// <summary>Null while another program holds the file.</summary>
    internal static UInt128? MarkOf(string path)
    {
        try
        {
            using var file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
            Span<byte> start = stackalloc byte[VectorSize];
            RandomAccess.Read(file, start, 0);
            return Mark(start);
        }
        catch (UnauthorizedAccessException)
        {
            return 0;
        }
        catch (IOException)
        {
            return null;
        }
    }

    internal static int EncodedSize(int jsonSize) =>
        VectorSize + ((HeaderSize + jsonSize) / BlockSize + 1) * BlockSize;

    /// <summary>Fills <paramref name="file"/>, which has exactly the encoded size.</summary>
    internal static void Encode(ReadOnlySpan<byte> json, Span<byte> file)
    {
        // A first block that is encrypted with the rest becomes its vector: random, and never the same again.
        Guid.NewGuid().TryWriteBytes(file);
        var plain = file[VectorSize..];
        Magic.CopyTo(plain);
        BinaryPrimitives.WriteUInt32LittleEndian(plain[Magic.Length..], Crc32.Compute(json));
        json.CopyTo(plain[HeaderSize..]);
        var padding = plain[(HeaderSize + json.Length)..];
        padding.Fill((byte)padding.Length);
        RunCipher(true, file);
    }

    /// <summary>Decrypts a file and tells what is wrong with it, or null.</summary>
    private static string? Check(byte[]? file, out byte[] plain)
    {
        plain = [];
        if (file == null || file.Length == 0) return "파일이 비어 있습니다.";
        if (!TryDecrypt(file, out plain)) return "복호화에 실패했습니다. (키 불일치 또는 파일 손상)";
        if (plain.Length < HeaderSize) return "데이터가 너무 짧습니다.";
        if (!plain.AsSpan().StartsWith(Magic)) return "Magic 이 일치하지 않습니다. 세이브 파일이 아닙니다.";
        var stored = BinaryPrimitives.ReadUInt32LittleEndian(plain.AsSpan(Magic.Length));
        var actual = Crc32.Compute(plain.AsSpan(HeaderSize));
        if (stored == actual) return null;
        return $"CRC 불일치. 손상되었거나 변조되었습니다. (기록 {stored:X8} / 실제 {actual:X8})";
    }

    private static bool TryDecrypt(byte[] data, out byte[] plain)
    {
        plain = [];
        if (data.Length <= VectorSize || data.Length % BlockSize != 0) return false;
        byte[] file = [.. data];
        RunCipher(false, file);
        var padding = file[^1];
        if (padding is 0 or > BlockSize || file.AsSpan(^padding..).ContainsAnyExcept(padding)) return false;
        plain = file[VectorSize..^padding];
        return true;
    }

    /// <summary>AES-256 in a chain of blocks, from a package: on Linux, .NET's own needs an OpenSSL that it knows.</summary>
    private static void RunCipher(bool encrypts, Span<byte> blocks)
    {
        var cipher = new CbcBlockCipher(AesUtilities.CreateEngine());
        cipher.Init(encrypts, new KeyParameter(GetKey()));
        for (; !blocks.IsEmpty; blocks = blocks[BlockSize..]) cipher.ProcessBlock(blocks, blocks);
    }

    private static byte[] GetKey()
    {
        var digest = new Sha256Digest();
        digest.BlockUpdate(Encoding.UTF8.GetBytes(EncryptKey));
        var key = new byte[digest.GetDigestSize()];
        digest.DoFinal(key);
        return key;
    }

    private static void Replace(string from, string to, string backup)
    {
        try
        {
            MakeWay(backup);
            File.Replace(from, to, backup, true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or PlatformNotSupportedException)
        {
            try
            {
                // Some file systems can't replace and keep in one step.
                File.Move(to, backup, true);
            }
            catch (Exception held) when (held is IOException or UnauthorizedAccessException)
            {
                // The backup's place can't be had, so it stays as old as it is.
            }
            File.Move(from, to, true);
        }
    }

    /// <summary>A folder that bears a save's name would make every write fail: it moves aside.</summary>
    private static void MakeWay(string path)
    {
        if (Directory.Exists(path)) Directory.Move(path, FreeName(path, "folder"));
    }

    private static string FreeName(string path, string why)
    {
        var n = 1;
        while (Path.Exists($"{path}.{why}_{n}")) n++;
        return $"{path}.{why}_{n}";
    }

    private static string CrackedPath(string path, int generation) => $"{path}.crack_{generation}";
}
