/*
 * Writes a speech model file whose weights are random, small enough to make on the spot. The
 * header comes first, then the frequency filters, the words and at last the named tensors of an
 * encoder and a decoder with one block each. The local functions break blocks, attentions and
 * norms down into calls of WriteTensor, which sends its values through WriteNumbers. They share
 * one writer and one random generator, so the order of the calls settles both the layout and the
 * values.
 */
using System.Text;

namespace Mirevo.LocalServices.Tests;

/// <summary>A model of the smallest kind, which has learned nothing.</summary>
internal static class TinyWhisperModel
{
    private const int Vocabulary = 51864;

    /// <summary>Nearly as many numbers stand for texts; the others are signs of its own.</summary>
    private const int Texts = 50000;
    private const int AudioLength = 1500;
    private const int TextLength = 24;
    private const int State = 16;
    private const int Bands = 80;
    private const int Frequencies = 201;

    /// <summary>Numbers of 16 bits, but for those that are added.</summary>
    private const int HalfSize = 1;

    /// <param name="answer">What it understands, whatever is said. Without one it understands no words.</param>
    public static void Write(string path, string? answer = null)
    {
        // A fixed seed gives the same weights on each run, so that a test can be repeated.
        var random = new Random(1);
        using var file = new BinaryWriter(File.Create(path));
        file.Write(0x67676d6c);
        // These are read by position, so their order must stay, and they must agree with the
        // tensor sizes below.
        foreach (int number in new[] { Vocabulary, AudioLength, State, 1, 1, TextLength, State, 1, 1, Bands, HalfSize })
            file.Write(number);
        file.Write(Bands);
        file.Write(Frequencies);
        WriteNumbers(Bands * Frequencies);
        string[] words = [" ", " -", " '", .. Enumerable.Range('a', 26).Select(static letter => $" {(char)letter}")];
        // The 29 words above keep the numbers 0 to 28, and the answer fills 29 to 50028, so that
        // nearly any number the random weights choose reads as the answer.
        if (answer is not null)
            words = [.. words, .. Enumerable.Repeat(answer, Texts)];
        file.Write(words.Length);
        foreach (string word in words)
        {
            // The length counts characters but bytes follow, which agree for ASCII text only.
            file.Write(word.Length);
            file.Write(Encoding.ASCII.GetBytes(word));
        }

        WriteTensor("encoder.positional_embedding", State, AudioLength);
        WriteTensor("encoder.conv1.weight", 3, Bands, State);
        WriteTensor("encoder.conv1.bias", 1, State);
        WriteTensor("encoder.conv2.weight", 3, State, State);
        WriteTensor("encoder.conv2.bias", 1, State);
        WriteNorm("encoder.ln_post");
        WriteBlock("encoder.blocks.0");
        WriteTensor("decoder.positional_embedding", State, TextLength);
        WriteTensor("decoder.token_embedding.weight", State, Vocabulary);
        WriteNorm("decoder.ln");
        WriteBlock("decoder.blocks.0");
        WriteAttention("decoder.blocks.0.cross_attn");

        void WriteBlock(string name)
        {
            WriteNorm($"{name}.mlp_ln");
            WriteTensor($"{name}.mlp.0.weight", State, 4 * State);
            WriteTensor($"{name}.mlp.0.bias", 4 * State);
            WriteTensor($"{name}.mlp.2.weight", 4 * State, State);
            WriteTensor($"{name}.mlp.2.bias", State);
            WriteAttention($"{name}.attn");
        }

        void WriteAttention(string name)
        {
            WriteNorm($"{name}_ln");
            foreach (string part in new[] { "query", "key", "value", "out" })
            {
                WriteTensor($"{name}.{part}.weight", State, State);
                if (part != "key")
                    WriteTensor($"{name}.{part}.bias", State);
            }
        }

        void WriteNorm(string name)
        {
            WriteTensor($"{name}.weight", State);
            WriteTensor($"{name}.bias", State);
        }

        void WriteTensor(string name, params int[] sizes)
        {
            file.Write(sizes.Length);
            file.Write(name.Length);
            // The count of sizes alone would not do: a convolution's bias has two sizes, yet stays
            // at 32 bits.
            bool isHalfSize = sizes.Length > 1 && name.EndsWith("weight");
            file.Write(isHalfSize ? HalfSize : 0);
            foreach (int size in sizes)
                file.Write(size);
            file.Write(Encoding.ASCII.GetBytes(name));
            // For example, 3 × 80 × 16 gives 3840 numbers, in 7680 bytes at half size.
            WriteNumbers(sizes.Aggregate(static (a, b) => a * b), isHalfSize);
        }

        void WriteNumbers(int count, bool isHalfSize = false)
        {
            for (int i = 0; i < count; i++)
            {
                // Ranges from -0.5 up to, but not including, 0.5.
                float number = random.NextSingle() - 0.5f;
                if (isHalfSize)
                    file.Write((Half)number);
                else
                    file.Write(number);
            }
        }
    }
}
