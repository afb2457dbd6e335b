namespace Starveil.Engine;

/// <summary>
/// Plays clips on its object. Each clip has a layer. If several clips animate the same property, the highest layer wins, unless a lower clip
/// was started later with <see cref="Play"/>. A clip that has ended leaves the object in its last pose.
/// </summary>
public sealed class ClipPlayer : Component
{
    private readonly Dictionary<string, State> m_Clips = [];
    private readonly List<State> m_Playing = [];
    private readonly List<State> m_Moving = [];
    private readonly List<(State Next, State[] After)> m_Queue = [];

    /// <summary>Whether any clip is playing.</summary>
    public bool IsPlaying => m_Playing.Count > 0;

    public ClipPlayer Add(Clip clip, int layer = 0)
    {
        m_Clips[clip.Name] = new State(clip, layer);
        return this;
    }

    /// <summary>Sets the speed of a clip: 1 is normal, a negative speed plays it backwards.</summary>
    public void SetSpeed(string clip, float speed) => Get(clip).Speed = speed;

    public bool IsPlayingClip(string clip) => m_Clips.TryGetValue(clip, out var state) && m_Playing.Contains(state);

    /// <summary>
    /// Plays a clip from its start and stops the others on its layer. It also overrides what higher layers are already playing: a loop there
    /// must not hide the animation with which an object disappears.
    /// </summary>
    public void Play(string clip)
    {
        var state = Get(clip);
        m_Playing.RemoveAll(other => other.Layer == state.Layer);
        Begin(state, m_Playing.Count, blendSeconds: 0);
    }

    /// <summary>Plays a clip from its start and fades it in, while the others continue.</summary>
    public void Blend(string clip, float seconds = 0.3f) => BeginOnLayer(Get(clip), seconds);

    /// <summary>Plays a clip as soon as all those that are playing now have ended.</summary>
    public void Queue(string clip) => m_Queue.Add((Get(clip), [.. m_Playing]));

    /// <summary>Continues a playing clip from another time, without the calls before it.</summary>
    public void Seek(string clip, float time)
    {
        var state = Get(clip);
        (state.Time, state.IsNew) = (time, false);
    }

    public void Stop(string clip) => m_Playing.Remove(Get(clip));

    /// <summary>Stops all clips and empties the queue.</summary>
    public void Stop()
    {
        m_Playing.Clear();
        m_Queue.Clear();
    }

    /// <summary>Shows the pose of a clip at a time, without playing it.</summary>
    public void Sample(string clip, float time) => Pose(Get(clip), time, 1);

    protected override void OnLateUpdate()
    {
        // Iterates over a copy, because calls in the clips may start and stop others.
        m_Moving.Clear();
        m_Moving.AddRange(m_Playing);
        foreach (var state in m_Moving)
            if (m_Playing.Contains(state) && !Advance(state)) m_Playing.Remove(state);

        for (var i = 0; i < m_Queue.Count; i++)
        {
            var (next, after) = m_Queue[i];
            if (Array.Exists(after, m_Playing.Contains)) continue;
            m_Queue.RemoveAt(i--);
            BeginOnLayer(next, blendSeconds: 0);
            Advance(next);
        }
    }

    private State Get(string clip) => m_Clips.TryGetValue(clip, out var state)
        ? state
        : throw new ArgumentException($"{Describe()} has no clip \"{clip}\".", nameof(clip));

    /// <param name="place">The index among the playing clips. Later clips override earlier ones.</param>
    private void Begin(State state, int place, float blendSeconds)
    {
        state.Time = state.Speed < 0 ? state.Clip.Length : 0;
        state.IsNew = true;
        state.BegunInFrame = World.Clock.FrameCount;
        state.Weight = blendSeconds > 0 ? 0 : 1;
        state.WeightPerSecond = blendSeconds > 0 ? 1 / blendSeconds : 0;
        m_Playing.Insert(place, state);
    }

    private void BeginOnLayer(State state, float blendSeconds)
    {
        m_Playing.Remove(state);
        var place = m_Playing.Count;
        while (place > 0 && m_Playing[place - 1].Layer > state.Layer) place--;
        Begin(state, place, blendSeconds);
    }

    /// <summary>Advances a clip by a frame and shows it; returns false once the clip has ended.</summary>
    private bool Advance(State state)
    {
        var (clip, speed) = (state.Clip, state.Speed);
        // The first frame shows the start.
        var delta = state.BegunInFrame == World.Clock.FrameCount ? 0 : World.Clock.DeltaTime;
        state.Weight = Math.Min(state.Weight + delta * state.WeightPerSecond, 1);

        // The start of an interval is excluded, so a new clip begins before it to make the calls at its very start.
        var from = state.IsNew ? state.Time - MathF.CopySign(1, speed) : state.Time;
        var to = state.Time + delta * speed;
        state.IsNew = false;
        while (clip.Loops && (to > clip.Length || to < 0))
        {
            var (end, start) = speed < 0 ? (0, clip.Length) : (clip.Length, 0f);
            clip.MakeCalls(from, end, Owner, World.Faults);
            from = start - MathF.CopySign(1, speed);
            to += start - end;
        }
        var isOver = !clip.Loops && (speed < 0 ? to <= 1e-5f : to >= clip.Length - 1e-5f);
        state.Time = Math.Clamp(to, 0, clip.Length);
        Pose(state, state.Time, state.Weight);
        clip.MakeCalls(from, state.Time, Owner, World.Faults);
        return !isOver;
    }

    private void Pose(State state, float time, float weight)
    {
        var tracks = state.Clip.Tracks;
        state.Parts ??= FindParts(state.Clip);
        for (var i = 0; i < tracks.Count; i++)
            if (state.Parts[i] is { IsDestroyed: false } part) tracks[i].Apply(part, time, weight);
    }

    private SceneObject?[] FindParts(Clip clip) => [.. clip.Tracks.Select(track => FindPart(clip, track.Part))];

    private SceneObject? FindPart(Clip clip, string name)
    {
        var part = name.Length == 0 ? Owner : Owner.Find(name);
        if (part == null) Owner.World?.Faults.Report($"The clip {clip.Name} moves \"{name}\", which {Owner} does not have");
        return part;
    }

    private sealed class State(Clip clip, int layer)
    {
        public Clip Clip => clip;
        public int Layer => layer;
        public float Speed { get; set; } = 1;
        public float Time { get; set; }
        public float Weight { get; set; }
        public float WeightPerSecond { get; set; }
        public bool IsNew { get; set; }
        public long BegunInFrame { get; set; }

        /// <summary>The part that each track animates, looked up once.</summary>
        public SceneObject?[]? Parts { get; set; }
    }
}
