using System.Globalization;
using Dapper;
using Mirevo.Engine;

namespace Mirevo.LocalServices.Documents;

/// <param name="Created">As learners' devices read it, such as "2026-05-01T10:20:30.000Z".</param>
internal sealed record StoredDocument(string ID, string Name, string Created);

/// <summary>PDF files that learners brought, each in a file of its own beside the database.</summary>
internal sealed class DocumentStore(Database database, string folder)
{
    private static readonly byte[] _mark = "%PDF-"u8.ToArray();

    /// <param name="ids">None stand for all.</param>
    public IReadOnlyList<StoredDocument> Find(string owner, IReadOnlyCollection<string> ids)
    {
        using var connection = database.Open();
        var all = connection.Query<StoredDocument>("SELECT ID, Name, Created FROM Documents WHERE User = @owner ORDER BY Created DESC", new { owner });
        return [.. all.Where(document => ids.Count == 0 || ids.Contains(document.ID))];
    }

    /// <returns>Null if there is no such document. Whoever knows the id may read it.</returns>
    public string? FindFile(string id)
    {
        using var connection = database.Open();
        return connection.QuerySingleOrDefault<string>("SELECT ID FROM Documents WHERE ID = @id", new { id }) is { } known && File.Exists(PathOf(known))
            ? PathOf(known)
            : null;
    }

    /// <returns>False if it is no PDF file.</returns>
    public async Task<bool> Add(string owner, string name, Stream content, DateTime now)
    {
        var start = new byte[_mark.Length];
        if (await content.ReadAtLeastAsync(start, start.Length, throwOnEndOfStream: false) < start.Length || !start.SequenceEqual(_mark))
            return false;
        string id = Database.NewID();
        Directory.CreateDirectory(folder);
        await using (var file = File.Create(PathOf(id)))
        {
            await file.WriteAsync(start);
            await content.CopyToAsync(file);
        }
        using var connection = database.Open();
        connection.Execute(
            "INSERT INTO Documents VALUES (@id, @owner, @name, @created)",
            new { id, owner, name = Clean(name), created = now.ToUniversalTime().ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'", CultureInfo.InvariantCulture) });
        return true;
    }

    public void Delete(string owner, string id)
    {
        using var connection = database.Open();
        if (connection.Execute("DELETE FROM Documents WHERE ID = @id AND User = @owner", new { id, owner }) > 0)
            PatientFile.Delete(PathOf(id));
    }

    public void DeleteAll(string owner)
    {
        foreach (var document in Find(owner, []))
            Delete(owner, document.ID);
    }

    /// <summary>Some browsers send the whole path, with the separators of their system.</summary>
    private static string Clean(string name)
    {
        string last = string.Concat(name.Split('/', '\\')[^1].Where(static letter => !char.IsControl(letter))).Trim();
        return last.EndsWith(".pdf", StringComparison.OrdinalIgnoreCase) && last.Length > 4 ? last : $"{last}.pdf";
    }

    private string PathOf(string id) => Path.Combine(folder, $"{id}.pdf");
}
