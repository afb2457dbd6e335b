using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>The computer's audio output. If there is none, that is not an error: the game just remains silent.</summary>
public sealed unsafe class SoundDevice : IDisposable
{
    // Static, because the library's callback does not say which stream it belongs to.
    private static SoundMixer? s_Mixer;

    private readonly AudioStream m_Stream;

    private SoundDevice(SoundMixer mixer)
    {
        s_Mixer = mixer;
        mixer.IsHeard = true;
        m_Stream = Raylib.LoadAudioStream(SoundMixer.RATE, 32, 2);
        Raylib.SetAudioStreamCallback(m_Stream, &Fill);
        Raylib.PlayAudioStream(m_Stream);
    }

    /// <summary>Connects a mixer to the audio output; returns null if there is none.</summary>
    public static SoundDevice? Open(SoundMixer mixer)
    {
        if (s_Mixer != null) throw new InvalidOperationException("The audio device is already open.");
        SilenceAlsa();
        Raylib.InitAudioDevice();
        return Raylib.IsAudioDeviceReady() ? new SoundDevice(mixer) : null;
    }

    public void Dispose()
    {
        if (s_Mixer == null) return;
        Raylib.StopAudioStream(m_Stream);
        Raylib.UnloadAudioStream(m_Stream);
        Raylib.CloseAudioDevice();
        s_Mixer.IsHeard = false;
        s_Mixer = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint count)
    {
        var stereo = new Span<float>(buffer, (int)count * 2);
        try
        {
            s_Mixer?.Render(stereo);
        }
        catch
        {
            // An exception must not reach the library's thread, where it would end the program. The player hears silence instead.
            stereo.Clear();
        }
    }

    /// <summary>Keeps the sound library of Linux from filling the console with messages if there is no sound card.</summary>
    private static void SilenceAlsa()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }
}
