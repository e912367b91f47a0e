/*
 * Builds one stream in memory, record by record, with no going back. The constructor puts down the
 * header and the library, each Write adds a record, and Finish closes the stream and hands out its
 * bytes. The first record of a type describes its members; later ones only point back to it
 * through the ids kept in _known. The caller is responsible for the order: a record is followed at
 * once by the records of its class members, and BeginArray by as many items as it announced.
 */
using System.Text;

namespace Mirevo.Avatars.Motion;

/// <summary>
/// Writes plain records in the .NET Remoting Binary Format, which the framework only reads. A member whose value is a type
/// holds a record of that type, which has to be written next; an array comes after all of them.
/// </summary>
internal sealed class NrbfWriter : IDisposable
{
    private const int Library = 1;
    /// <summary>
    /// Fixed, so that a member can refer to the array before it is written. A stream therefore has
    /// room for one array.
    /// </summary>
    private const int ArrayID = 2;

    private readonly MemoryStream _stream = new();
    private readonly BinaryWriter _writer;
    /// <summary>
    /// The id of the record that described each type first.
    /// </summary>
    private readonly Dictionary<Type, int> _known = [];
    /// <summary>
    /// Counts up from 2, so the first record gets 3, the id that the header names as the root.
    /// </summary>
    private int _lastID = ArrayID;

    public NrbfWriter()
    {
        _writer = new BinaryWriter(_stream, Encoding.UTF8);
        _writer.Write((byte)Record.Header);
        foreach (int value in (ReadOnlySpan<int>)[ArrayID + 1, -1, 1, 0]) // The first record, no header, version 1.0.
            _writer.Write(value);
        _writer.Write((byte)Record.Library);
        _writer.Write(Library);
        _writer.Write(typeof(NrbfWriter).Assembly.FullName!);
    }

    /// <summary>
    /// The values are the bytes by which a reader tells the records apart, so they belong to the
    /// format and cannot be renumbered.
    /// </summary>
    private enum Record : byte
    {
        Header = 0,
        KnownClass = 1,
        Class = 5,
        Array = 7,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
    }

    /// <summary>
    /// Later records of a type carry only their id, the id of the first one and the values. A
    /// reader lays the first description over them, so each call for a type has to pass the same
    /// members in the same order and of the same kinds.
    /// </summary>
    public void Write(Type type, (string Name, object Value)[] members)
    {
        int id = ++_lastID;
        if (_known.TryGetValue(type, out int first))
        {
            _writer.Write((byte)Record.KnownClass);
            _writer.Write(id);
            _writer.Write(first);
        }
        else
        {
            _known.Add(type, id);
            Describe(id, type, members);
        }
        foreach (var (_, value) in members)
            WriteValue(value);
    }

    public void WriteNull() => _writer.Write((byte)Record.Null);

    /// <summary>Its items have to be written next.</summary>
    public void BeginArray(Type item, int length)
    {
        _writer.Write((byte)Record.Array);
        _writer.Write(ArrayID);
        _writer.Write((byte)0); // One dimension that starts at 0.
        _writer.Write(1);
        _writer.Write(length);
        // The items are of a class, the same 4 as in Describe; the class name has to follow it.
        _writer.Write((byte)4);
        WriteClassName(item);
    }

    public byte[] Finish()
    {
        _writer.Write((byte)Record.End);
        _writer.Flush();
        return _stream.ToArray();
    }

    public void Dispose() => _writer.Dispose();

    private void Describe(int id, Type type, (string Name, object Value)[] members)
    {
        _writer.Write((byte)Record.Class);
        _writer.Write(id);
        _writer.Write(type.FullName!);
        _writer.Write(members.Length);
        foreach (var (name, _) in members)
            _writer.Write(name);
        // The format wants the kinds of all members first and only then the details of each, hence
        // two loops over the same members.
        foreach (var (_, value) in members)
            _writer.Write((byte)(value is Type ? 4 : 0)); // A class, or a primitive.
        foreach (var (_, value) in members)
        {
            if (value is Type item)
                WriteClassName(item);
            else
                _writer.Write((byte)(value switch { bool => 1, int => 8, float => 11, _ => throw new NotSupportedException($"{value}") }));
        }
        _writer.Write(Library);
    }

    private void WriteClassName(Type type)
    {
        _writer.Write(type.FullName!);
        _writer.Write(Library);
    }

    private void WriteValue(object value)
    {
        switch (value)
        {
            case bool flag:
                _writer.Write(flag);
                break;
            case int number:
                _writer.Write(number);
                break;
            case float number:
                _writer.Write(number);
                break;
            // The member gets a reference to the array that comes later. For any other type
            // nothing is written here, as the record that the caller writes next is itself the
            // value.
            case Type { IsArray: true }:
                _writer.Write((byte)Record.Reference);
                _writer.Write(ArrayID);
                break;
        }
    }
}
