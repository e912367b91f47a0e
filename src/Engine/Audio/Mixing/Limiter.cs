namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Turns the mix down for a moment where many sounds together would be too loud for the device.</summary>
internal sealed class Limiter
{
    /// <summary>Back to full volume within about a fifth of a second.</summary>
    private const float Recovery = 1e-4f;

    private float _volume = 1;

    public void Process(StereoBlock block)
    {
        for (int i = 0; i < StereoBlock.Length; i++)
        {
            float peak = Math.Max(Math.Abs(block.Left[i]), Math.Abs(block.Right[i]));
            _volume += (1 - _volume) * Recovery;
            if (peak * _volume > 1)
                _volume = 1 / peak;
            block.Left[i] *= _volume;
            block.Right[i] *= _volume;
        }
    }
}
