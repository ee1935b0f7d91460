using System.Security.Cryptography;
using System.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Save;

public sealed class SaveFileTests : GameTest
{
    /// <summary>The first case is the usual test value of this checksum.</summary>
    [Theory]
    [InlineData("123456789", 0, 9, 0xCBF43926)]
    [InlineData("abc", 0, 3, 0x352441C2)]
    [InlineData("..abc", 2, 99, 0x352441C2)]
    [InlineData("abc", 1, 0, 0)]
    [InlineData("abc", 3, 1, 0)]
    public void TheChecksumIsCrc32(string text, int offset, int count, uint expected) =>
        Assert.Equal(expected, Crc32.Compute(Encoding.ASCII.GetBytes(text), offset, count));

    [Fact]
    public void EachFileIsEncryptedDifferently()
    {
        foreach (var text in (string[])["", "{}", "{\"Name\": \"냥이\"}"])
        {
            // The first 16 bytes are random, and the rest is encrypted with them.
            byte[][] files = [SaveFile.Encode(text), SaveFile.Encode(text)];
            Assert.NotEqual(files[0][16..], files[1][16..]);
            foreach (var file in files)
            {
                Assert.True(SaveFile.TryDecode(file, out var decoded, out _));
                Assert.Equal(text, decoded);
            }
        }
    }

    /// <summary>Older versions of the game wrote 16 random bytes (the IV) and then the contents, encrypted with .NET's own cipher.</summary>
    [Fact]
    public void FilesCanBeExchangedWithOlderVersions()
    {
        const string Text = "{\"Name\": \"냥이\"}";
        using var aes = Aes.Create();
        aes.Key = SHA256.HashData(Encoding.UTF8.GetBytes(BuildSettings.Get("SavePassPhrase")));
        var contents = DecryptLikeOldVersion(SaveFile.Encode(Text));
        Assert.True(SaveFile.TryDecode(EncryptLikeOldVersion(contents), out var text, out _));
        Assert.Equal(Text, text);

        byte[] DecryptLikeOldVersion(byte[] file) => aes.DecryptCbc(file.AsSpan(16), iv: file.AsSpan(0, 16));

        byte[] EncryptLikeOldVersion(byte[] plain) => [.. aes.IV, .. aes.EncryptCbc(plain, aes.IV)];
    }

    [Fact]
    public void AMissingEndAndAChangedByteAreAlwaysNoticed()
    {
        var file = SaveFile.Encode(UserDataJson.Serialize(new CurrencyData { Gem = 12345 }));
        for (var i = 0; i < file.Length; i++)
        {
            Assert.False(SaveFile.TryDecode(file[..i], out var text, out var error));
            Assert.Null(text);
            Assert.NotEmpty(error);
            var withChangedBit = (byte[])file.Clone();
            withChangedBit[i] ^= (byte)(1 << i % 8);
            Assert.False(SaveFile.TryDecode(withChangedBit, out _, out _));
        }
    }

    /// <summary>
    /// The decrypted contents begin with four bytes that mark a save file (Magic), then come four bytes of checksum (CRC), and then the text. With
    /// this encryption, a change of one of the first 16 bytes of the file changes the byte at the same index of the contents.
    /// </summary>
    [Theory]
    [InlineData(0, "Magic 이 일치하지 않습니다. 세이브 파일이 아닙니다.")] // "Magic doesn't match. This isn't a save file."
    [InlineData(3, "Magic 이 일치하지 않습니다. 세이브 파일이 아닙니다.")]
    [InlineData(4, "CRC 불일치. 손상되었거나 변조되었습니다. (기록 352441C3 / 실제 352441C2)")] // "CRC mismatch. Damaged or altered. (stored … / actual …)"
    [InlineData(8, "CRC 불일치. 손상되었거나 변조되었습니다. (기록 352441C2 / 실제 ")]
    public void TheErrorSaysWhatIsDamaged(int changedByte, string expected)
    {
        var file = SaveFile.Encode("abc");
        file[changedByte] ^= 1;
        SaveFile.TryDecode(file, out _, out var error);
        Assert.StartsWith(expected, error);
    }

    /// <summary>The newest damaged file gets the ending "crack_1", and the one before it "crack_2".</summary>
    [Fact]
    public void TheLastTwoDamagedFilesAreKept()
    {
        using var folder = new TestFolder();
        var path = folder.GetFilePath("SaveData.dat");
        foreach (var content in (string[])["first", "second", "third"])
        {
            File.WriteAllText(path, content);
            SaveFile.BackupCracked(path);
        }
        Assert.Equal("third", File.ReadAllText(path + ".crack_1"));
        Assert.Equal("second", File.ReadAllText(path + ".crack_2"));
    }

    [Fact]
    public void ADamagedFileIsKeptEvenIfAFolderHasItsNewName()
    {
        using var folder = new TestFolder();
        var path = folder.GetFilePath("SaveData.dat");
        // This folder has the name that the damaged file will get. BackupCracked renames the folder first.
        Directory.CreateDirectory(path + ".crack_1");
        File.WriteAllText(path, "damaged");
        Assert.True(SaveFile.BackupCracked(path));
        Assert.Equal("damaged", File.ReadAllText(path + ".crack_1"));
    }
}
