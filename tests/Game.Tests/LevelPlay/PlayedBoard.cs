using Starveil.App;
using Starveil.Audio.Synth;
using Starveil.LevelPlay;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>The real game without a window, which plays drawn boards in place of its levels, one after another.</summary>
public sealed class PlayedBoard : IDisposable
{
    /// <summary>How levels write a cell of the floor.</summary>
    private const int FloorCell = 101;

    private readonly TestApp m_App = new();

    public PlayedBoard()
    {
        var managers = m_App.Managers;
        managers.m_AudioManager.m_SoundEffectDatabase = [new(AudioManager.SoundEffectId.GAMEPLAY_DISCO_LOOP, new Hum())];
        m_App.StartOffline();
        Gameplay = m_App.Host.Root.Add(new SceneObject { Name = "Gameplay" }).AddComponent(new GameplayManagers());
        var pieces = managers.StartRoutine(managers.m_OrrinDataManager.LoadAllPiecesAsync([.. Enumerable.Range(0, 12)]));
        m_App.Host.RunUntil(() => ((IWaitable)pieces).IsDone);
        managers.m_AudioManager.Library.Prepare([.. managers.m_AudioManager.m_SoundEffectDatabase.Select(effect => effect.clip)]);
    }

    public GameplayManagers Gameplay { get; }
    public HeadlessHost Host => m_App.Host;
    public PersistentManagers Managers => m_App.Managers;
    public Simulator Simulator => Driver.m_GameSimulator!;
    internal SimulatorManager Driver => Gameplay.m_GameManager.m_SimulatorManager;

    /// <summary>Puts a board in place of the one before and lets it come to rest.</summary>
    public void Begin(Simulator simulator)
    {
        var pieces = simulator.m_Board.m_Board;
        var level = new Level { w = pieces.GetLength(0), h = pieces.GetLength(1), l = pieces.GetLength(2) };
        for (var x = 0; x < level.w; x++)
            for (var y = 0; y < level.h; y++) level.sBIDs.Add(new(x, y, 0, FloorCell));
        level.Initialize();
        Gameplay.m_VisualizationManager.Initialize(level);
        Driver.Setup(level, simulator, pieces);
        Driver.Run();
        RunToRest();
    }

    /// <summary>Until the board waits for the player and all that it has set off is over.</summary>
    public void RunToRest()
    {
        Host.RunUntil(() => Simulator.IsBoardStable());
        Host.Advance(2);
    }

    /// <summary>A disco plays its loop, the only sound here.</summary>
    public bool IsDiscoHeard()
    {
        var stereo = new float[2048];
        Host.World.Sound.Render(stereo);
        return stereo[^2] != 0;
    }

    public void Dispose() => m_App.Dispose();

    private sealed class Hum() : SoundClip("hum")
    {
        public override Stereo Render(int step, int variant)
        {
            var sound = new Stereo(Units.Samples(1));
            Array.Fill(sound.Left, 0.25f);
            return sound;
        }
    }
}
