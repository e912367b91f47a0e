/*
 * Makes packs from a folder of folders and lists what was written; wrong usage, pack errors and
 * file errors end in exit code 1.
 */
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Catalogues;

if (args is not [var from, var to])
{
    Console.Error.WriteLine("usage: ./run packs FOLDER-OF-FOLDERS TARGET");
    return 1;
}
try
{
    foreach (var pack in PackMaker.Write(from, to).Packs)
        Console.WriteLine($"{pack.ID} {pack.Version}: {pack.Files.Count} files, {pack.DownloadSize / 1024.0 / 1024:0.0} MB");
    return 0;
}
catch (Exception error) when (error is PackException or IOException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
