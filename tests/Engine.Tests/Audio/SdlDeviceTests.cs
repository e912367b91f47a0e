/*
 * Runs the real SDL output and input with the "disk" driver, which writes what is played to one
 * temporary file and reads what is recorded from another. The constructor sets the hints that
 * choose driver and files, and each test then opens its device, so the hints are in place first.
 * SDL works at its own pace here, so the tests draw frames until a condition holds instead of
 * counting time. Hints and log function belong to the whole process, hence no parallel runs and
 * the reset in Dispose.
 */
using System.Runtime.InteropServices;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Scenes;
using static SDL.SDL3;

namespace Mirevo.Engine.Tests.Audio;

/// <summary>Plays and records through SDL's own threads, with files in place of the devices.</summary>
[Collection(nameof(SdlDeviceTests))]
[CollectionDefinition(nameof(SdlDeviceTests), DisableParallelization = true)]
public sealed unsafe class SdlDeviceTests : IDisposable
{
    private readonly TestWorld _test = new();
    private readonly string _heard = Path.GetTempFileName();
    private readonly string _spoken = Path.GetTempFileName();

    public SdlDeviceTests()
    {
        SDL_SetLogOutputFunction(null, 0); // The driver announces itself as an error.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "disk"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, _heard);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_INPUT_FILE, _spoken);
    }

    public void Dispose()
    {
        _test.Dispose();
        SDL_ResetHints();
        SDL_SetLogOutputFunction(SDL_GetDefaultLogOutputFunction(), 0);
        File.Delete(_heard);
        File.Delete(_spoken);
    }

    [Fact]
    public void WhatASourcePlaysReachesTheDevice()
    {
        _test.World.Services.Add(new AudioSystem(_test.World, SdlOutput.Open()!));
        var source = new SceneObject("Source").Add<AudioSource>();
        source.Clip = Studio.Tone(0.3);
        source.Volume = 0.5f;
        source.Play();
        FrameUntil(() => !source.IsPlaying);
        // Ends the output before its file is read.
        _test.World.Dispose();

        byte[] samples = File.ReadAllBytes(_heard);
        float loudest = 0;
        for (int i = 0; i + 4 <= samples.Length; i += 4)
            loudest = Math.Max(loudest, BitConverter.ToSingle(samples, i));
        // A tone that peaks at 1, played at volume 0.5.
        Assert.Equal(0.5f, loudest, 0.01f);
    }

    [Fact]
    public void WhatTheMicrophoneHearsReachesTheClip()
    {
        // The driver reads what a device would give: floating-point numbers, 44,100 a second.
        float[] spoken = new float[5 * 44100];
        Studio.Tone(5, hertz: 400, rate: 44100).Read(spoken);
        File.WriteAllBytes(_spoken, MemoryMarshal.AsBytes<float>(spoken));
        var recorder = _test.World.Services.Add(new AudioRecorder(_test.World, new SdlInput()));
        Assert.NotEmpty(recorder.Devices);
        Assert.True(recorder.CanRecord(recorder.Devices[0]));

        var clip = recorder.Start("", seconds: 0.5f, rate: 16000, loops: false)!;
        FrameUntil(() => !recorder.IsRecording(""));

        // The second half of the clip, which holds 0.5 s x 16,000 = 8,000 samples. 0.25 s of 400
        // Hz are 100 waves, counted below by their rises through zero.
        float[] samples = new float[4000];
        clip.Read(samples, start: 4000);
        Assert.Equal(1, samples.Max(), 0.02);
        // 100 waves and 3 to 4 of them in 40 samples: the rate is right.
        Assert.InRange(samples.Zip(samples.Skip(1)).Count(static pair => pair.First < 0 && pair.Second >= 0), 99, 101);
    }

    /// <summary>
    /// The condition is asked after a frame, so at least one frame runs. After a minute without
    /// success the test fails instead of hanging.
    /// </summary>
    private void FrameUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(
        () =>
        {
            _test.Frame();
            return condition();
        },
        TimeSpan.FromMinutes(1)));
}
