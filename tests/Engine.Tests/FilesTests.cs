/*
 * Checks that FileNames.ForWindows turns any of the given names into one Windows accepts, and that
 * PatientFile gets its work done although another handle holds the file for a moment. The second
 * test works on real files in a temporary folder, and each step needs what the step before it left
 * there.
 */
namespace Mirevo.Engine.Tests;

public sealed class FilesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-files-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// A refused character becomes % and its hexadecimal code, so ':' gives %3A. For a device name
    /// the first letter is enough: CON gives %43ON.
    /// </summary>
    [Theory]
    [InlineData("my talk 2.0.pdf", "my talk 2.0.pdf")]
    [InlineData("Why: \"me\"?.pdf", "Why%3A %22me%22%3F.pdf")]
    [InlineData("folder. ", "folder.%20")]
    [InlineData("CON", "%43ON")]
    [InlineData("com1.txt", "%63om1.txt")]
    [InlineData("contest", "contest")]
    [InlineData("a.con", "a.con")]
    public void NamesFromElsewhereGetOneThatWindowsTakes(string name, string expected) => Assert.Equal(expected, FileNames.ForWindows(name));

    /// <summary>Elsewhere than on Windows, nobody has to wait.</summary>
    [Fact]
    public async Task WhatSomethingHoldsForAMomentIsStillReadReplacedAndDeleted()
    {
        string held = Path.Combine(_folder, "held");
        string newer = Path.Combine(_folder, "newer");
        await File.WriteAllTextAsync(held, "old");
        await File.WriteAllTextAsync(newer, "new");

        await WhileHeld(() => Assert.Equal("old", PatientFile.ReadText(held)));
        await WhileHeld(() => PatientFile.Move(newer, held));
        Assert.Equal("new", await File.ReadAllTextAsync(held));
        await WhileHeld(() => PatientFile.MoveFolder(_folder, $"{_folder}-moved"));
        // Moved back because held and Dispose still use the old path.
        Directory.Move($"{_folder}-moved", _folder);
        await WhileHeld(() => PatientFile.Delete(held));
        Assert.False(File.Exists(held));

        async Task WhileHeld(Action work)
        {
            // FileShare.None makes other access fail on Windows until the stream is closed.
            var scanner = new FileStream(held, FileMode.Open, FileAccess.Read, OperatingSystem.IsWindows() ? FileShare.None : FileShare.ReadWrite);
            var end = Task.Delay(100).ContinueWith(_ => scanner.Dispose());
            await Task.Run(work);
            // Without this wait the next step could open the file while this stream still holds
            // it.
            await end;
        }
    }
}
