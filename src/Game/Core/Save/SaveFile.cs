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
/// Reads and writes single save files. A file begins with 16 random bytes, the initialisation vector of the cipher. The encrypted rest
/// contains a magic word, a checksum and the JSON text. The encryption reveals damage and discourages editing, but it doesn't stop a
/// determined player.
/// </summary>
public static class SaveFile
{
    /// <summary>Bytes of the magic word and the checksum.</summary>
    public const int HeaderSize = 8;
    /// <summary>Number of damaged files that are kept of each save file.</summary>
    public const int MaxCrackBackupCount = 2;

    private const int InitialisationVectorSize = 16;
    private const int BlockSize = 16;

    /// <summary>The pass phrase of the cipher, which is a setting of the build. Never log it.</summary>
    private static readonly string PassPhrase = BuildSettings.Get("SavePassPhrase");

    public static ReadOnlySpan<byte> Magic => "USV1"u8;

    public static byte[] Encode(string json)
    {
        var text = Encoding.UTF8.GetBytes(json);
        var file = new byte[GetEncodedSize(text.Length)];
        Encode(text, file);
        return file;
    }

    /// <summary>Decrypts a file. Returns false, with a text for the log, if it is damaged.</summary>
    public static bool TryDecode(byte[]? fileBytes, [NotNullWhen(true)] out string? json, [NotNullWhen(false)] out string? error)
    {
        error = DecryptAndFindDamage(fileBytes, out var plain);
        json = error == null ? Encoding.UTF8.GetString(plain.AsSpan(HeaderSize)) : null;
        return error == null;
    }

    /// <summary>Reads a save. The data is null if the file doesn't exist, is damaged or is locked.</summary>
    /// <returns>The save, whether another program has locked the file, and the file's <see cref="GetId">id</see>.</returns>
    internal static (UserData? Data, bool IsLocked, UInt128? Id) Read(string file)
    {
        if (!File.Exists(file)) return default;
        var name = Path.GetFileName(file);
        try
        {
            var bytes = File.ReadAllBytes(file);
            if (!TryDecode(bytes, out var text, out var error))
            {
                // "The file is damaged."
                Log.Warn($"[UserDataManager] '{name}' 검증 실패: {error}");
                return default;
            }
            var (data, id) = (UserDataJson.Deserialize<UserData>(text), GetId(bytes));
            // "The save contains no data."
            if (data == null) Log.Warn($"[UserDataManager] '{name}' 역직렬화 결과가 비었습니다.");
            // Older versions of the game didn't write the list of sessions (Runs, see CommonData). Count all progress of such a save as one session. A new
            // game whose progress isn't worth keeping has no sessions yet.
            else if (data is { Common.Runs.Count: 0, IsWorthless: false }) data.Common.CountOldVersionFileAsSession(id);
            return (data, false, id);
        }
        catch (Exception e)
        {
            // "The save can't be loaded."
            Log.Warn($"[UserDataManager] '{file}' 로드 실패: {e}");
            var isLocked = e is IOException or UnauthorizedAccessException;
            return (null, isLocked, null);
        }
    }

    /// <summary>
    /// Writes a file. The replaced file becomes the backup, unless another program has locked the backup. If the game crashes at any moment,
    /// there is still a complete file: at the path or, for an instant, only at the path of the backup.
    /// </summary>
    /// <param name="moveFinishedFile">Moves the finished file from its temporary path to its place, by default to <paramref name="path"/>.</param>
    public static void WriteAtomic(string path, ReadOnlySpan<byte> data, Action<string>? moveFinishedFile = null)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        var temporary = path + ".tmp";
        MoveAsideIfFolder(path);
        MoveAsideIfFolder(temporary);
        using (var stream = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None, 0))
        {
            stream.Write(data);
            stream.Flush(true);
        }
        // The caller can move the file itself, for example to keep another save that has meanwhile appeared at the path.
        if (moveFinishedFile != null) moveFinishedFile(temporary);
        else MoveIntoPlace(temporary, path);
    }

    /// <summary>Keeps a damaged file under another name, and deletes the oldest one if there are more than two. Returns false if that fails.</summary>
    public static bool BackupCracked(string path)
    {
        try
        {
            if (!File.Exists(path)) return true; // There is nothing to keep.
            // The newest damaged file is always called "crack_1". Rename the older one to "crack_2", which replaces the oldest.
            for (var number = MaxCrackBackupCount; number > 1; number--)
            {
                var younger = GetDamagedFilePath(path, number - 1);
                MoveAsideIfFolder(GetDamagedFilePath(path, number));
                if (File.Exists(younger)) File.Move(younger, GetDamagedFilePath(path, number), true);
            }
            MoveAsideIfFolder(GetDamagedFilePath(path, number: 1));
            // Pass true for "overwrite", although no file has that name. Otherwise .NET may copy the file and fail to delete the old one.
            File.Move(path, GetDamagedFilePath(path, number: 1), true);
            return true;
        }
        catch (Exception e)
        {
            // "The damaged save can't be kept."
            Log.Error("[SaveFile] 손상 세이브 보관 실패: " + e.Message);
            return false;
        }
    }

    /// <summary>Replaces the save by a complete new file. The replaced save becomes the backup.</summary>
    internal static void MoveIntoPlace(string newFile, string path)
    {
        if (File.Exists(path)) Replace(newFile, path, path + ".bak");
        else File.Move(newFile, path, true);
    }

    /// <summary>Returns the random bytes at the beginning of a file. They identify it, because they are different in each file.</summary>
    internal static UInt128 GetId(ReadOnlySpan<byte> file)
    {
        Span<byte> start = stackalloc byte[InitialisationVectorSize];
        file[..Math.Min(file.Length, InitialisationVectorSize)].CopyTo(start);
        return BinaryPrimitives.ReadUInt128LittleEndian(start);
    }

    /// <summary>Reads only the id of a file. Returns null if another program has locked the file, and 0 if the game can't have written it.</summary>
    internal static UInt128? ReadId(string path)
    {
        try
        {
            using var file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
            Span<byte> start = stackalloc byte[InitialisationVectorSize];
            RandomAccess.Read(file, start, 0);
            return GetId(start);
        }
        catch (UnauthorizedAccessException)
        {
            // The system doesn't let the game read this file, so the game can't have written it. No file of the game has the id 0.
            return 0;
        }
        catch (IOException)
        {
            // Another program has locked the file, so its id is unknown for the moment. Or there is no such file.
            return null;
        }
    }

    /// <summary>Returns the size of the file for a JSON text of a certain size, both in bytes.</summary>
    internal static int GetEncodedSize(int jsonSize) => InitialisationVectorSize + ((HeaderSize + jsonSize) / BlockSize + 1) * BlockSize;

    /// <summary>Encrypts a text into <paramref name="file"/>, whose size must be the <see cref="GetEncodedSize"/>.</summary>
    internal static void Encode(ReadOnlySpan<byte> json, Span<byte> file)
    {
        // The random initialisation vector makes the encrypted blocks after it different each time, even if the text is the same.
        Guid.NewGuid().TryWriteBytes(file);
        var plain = file[InitialisationVectorSize..];
        Magic.CopyTo(plain);
        BinaryPrimitives.WriteUInt32LittleEndian(plain[Magic.Length..], Crc32.Compute(json));
        json.CopyTo(plain[HeaderSize..]);
        // Fill the last block with padding bytes. Each contains the number of padding bytes, so that they can be removed after decrypting.
        var padding = plain[(HeaderSize + json.Length)..];
        padding.Fill((byte)padding.Length);
        RunCipher(isEncrypting: true, file);
    }

    /// <summary>Decrypts a file. Returns a description of its damage, or null if it is intact.</summary>
    private static string? DecryptAndFindDamage(byte[]? file, out byte[] plain)
    {
        // Each text describes the damage for the log: an empty file, a wrong key or damage, too few bytes, a file that isn't a save, a wrong checksum.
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
        if (data.Length <= InitialisationVectorSize || data.Length % BlockSize != 0) return false;
        byte[] file = [.. data];
        RunCipher(isEncrypting: false, file);
        // The last block was filled with padding bytes, each of which contains the number of padding bytes.
        var padding = file[^1];
        if (padding is 0 or > BlockSize || file.AsSpan(^padding..).ContainsAnyExcept(padding)) return false;
        plain = file[InitialisationVectorSize..^padding];
        return true;
    }

    /// <summary>Encrypts or decrypts with AES-256 in CBC mode. .NET's own cipher needs certain versions of OpenSSL on Linux, so a package does it.</summary>
    private static void RunCipher(bool isEncrypting, Span<byte> blocks)
    {
        var cipher = new CbcBlockCipher(AesUtilities.CreateEngine());
        cipher.Init(isEncrypting, new KeyParameter(DeriveEncryptionKey()));
        for (; !blocks.IsEmpty; blocks = blocks[BlockSize..]) cipher.ProcessBlock(blocks, blocks);
    }

    private static byte[] DeriveEncryptionKey()
    {
        var digest = new Sha256Digest();
        digest.BlockUpdate(Encoding.UTF8.GetBytes(PassPhrase));
        var key = new byte[digest.GetDigestSize()];
        digest.DoFinal(key);
        return key;
    }

    private static void Replace(string newFile, string target, string backup)
    {
        try
        {
            MoveAsideIfFolder(backup);
            File.Replace(newFile, target, backup, true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or PlatformNotSupportedException)
        {
            // Some file systems can't replace a file and keep the old one in a single step, so do it in two.
            try
            {
                File.Move(target, backup, true);
            }
            catch (Exception moveError) when (moveError is IOException or UnauthorizedAccessException)
            {
                // The backup can't be replaced. Write the save all the same, and leave the backup as it is.
            }
            File.Move(newFile, target, true);
        }
    }

    /// <summary>Renames a folder that has the name of a save file. Otherwise every write of that file would fail.</summary>
    private static void MoveAsideIfFolder(string path)
    {
        if (Directory.Exists(path)) Directory.Move(path, FindFreeName(path, "folder"));
    }

    private static string FindFreeName(string path, string suffix)
    {
        var number = 1;
        while (Path.Exists($"{path}.{suffix}_{number}")) number++;
        return $"{path}.{suffix}_{number}";
    }

    private static string GetDamagedFilePath(string path, int number) => $"{path}.crack_{number}";
}
