/*
 * Declares the native functions through which PocketSphinx is set up, fed with sound and asked for
 * its results. A configuration from cmd_ln_parse_r goes to ps_init, whose decoder the other ps_
 * calls take until ps_free. Sound goes in between ps_start_utt and ps_end_utt, and the words are
 * then walked with ps_seg_iter and ps_seg_next.
 */
using System.Runtime.InteropServices;

namespace Mirevo.LocalServices.Speech;

/// <summary>What is needed of PocketSphinx, by its own names.</summary>
internal static unsafe partial class SphinxLibrary
{
    public const string Sphinx = "libpocketsphinx.so.3";

    private const string Base = "libsphinxbase.so.3";

    [LibraryImport(Sphinx)]
    public static partial nint ps_args();

    [LibraryImport(Sphinx)]
    public static partial nint ps_init(nint config);

    [LibraryImport(Sphinx)]
    public static partial int ps_free(nint decoder);

    [LibraryImport(Sphinx)]
    public static partial int ps_start_stream(nint decoder);

    [LibraryImport(Sphinx)]
    public static partial int ps_start_utt(nint decoder);

    [LibraryImport(Sphinx)]
    public static partial int ps_end_utt(nint decoder);

    /// <summary>
    /// The count is in samples, not bytes. A negative result means failure.
    /// </summary>
    [LibraryImport(Sphinx)]
    public static partial int ps_process_raw(nint decoder, short* data, nuint count, int noSearch, int fullUtterance);

    /// <summary>
    /// Zero when nothing was recognised. The text belongs to the decoder, so it comes as a pointer
    /// that must not be freed.
    /// </summary>
    [LibraryImport(Sphinx)]
    public static partial nint ps_get_hyp(nint decoder, out int score);

    [LibraryImport(Sphinx)]
    public static partial nint ps_get_logmath(nint decoder);

    [LibraryImport(Sphinx)]
    public static partial nint ps_get_search(nint decoder);

    [LibraryImport(Sphinx, StringMarshalling = StringMarshalling.Utf8)]
    public static partial int ps_set_search(nint decoder, string name);

    /// <summary>
    /// Only adds the search under its name; ps_set_search makes it the active one.
    /// </summary>
    [LibraryImport(Sphinx, StringMarshalling = StringMarshalling.Utf8)]
    public static partial int ps_set_kws(nint decoder, string name, string file);

    /// <summary>
    /// Zero if the dictionary lacks the word.
    /// </summary>
    [LibraryImport(Sphinx, StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint ps_lookup_word(nint decoder, string word);

    [LibraryImport(Sphinx)]
    public static partial nint ps_seg_iter(nint decoder);

    /// <summary>
    /// Gives zero after the last segment and frees the iterator itself, so the old pointer must not
    /// be used again.
    /// </summary>
    [LibraryImport(Sphinx)]
    public static partial nint ps_seg_next(nint segment);

    [LibraryImport(Sphinx)]
    public static partial nint ps_seg_word(nint segment);

    [LibraryImport(Sphinx)]
    public static partial void ps_seg_frames(nint segment, out int start, out int end);

    /// <summary>
    /// The result is a logarithm in the decoder's own base; logmath_exp turns it into a probability
    /// with the object from ps_get_logmath.
    /// </summary>
    [LibraryImport(Sphinx)]
    public static partial int ps_seg_prob(nint segment, int* acoustic, int* language, int* backOff);

    /// <summary>
    /// Zero turns the library's log off.
    /// </summary>
    [LibraryImport(Base)]
    public static partial void err_set_logfp(nint file);

    [LibraryImport(Base)]
    public static partial nint cmd_ln_parse_r(nint config, nint definition, int count, nint* arguments, int strict);

    [LibraryImport(Base)]
    public static partial double logmath_exp(nint logmath, int value);
}
