namespace Starveil.Engine;

/// <summary>
/// A drawn motion of an object and the parts below it, made once and played by the <see cref="ClipPlayer"/> of any number of objects.
/// Times are seconds.
/// </summary>
public sealed class Clip(string name, float length, bool loops = false)
{
    private readonly List<Track> m_Tracks = [];
    private readonly List<(float Time, Action<SceneObject> Call)> m_Calls = [];

    public string Name => name;
    public float Length { get; } = length > 0 ? length : throw new ArgumentOutOfRangeException(nameof(length), length, "A clip takes time.");
    public bool Loops => loops;

    internal IReadOnlyList<Track> Tracks => m_Tracks;

    /// <summary>Moves a property of the object itself: one curve for each of its numbers.</summary>
    public Clip Move(ClipProperty property, params AnimationCurve[] curves) => Move("", property, curves);

    /// <summary>Moves a property of the part of that name: one curve for each of its numbers.</summary>
    public Clip Move(string part, ClipProperty property, params AnimationCurve[] curves)
    {
        m_Tracks.Add(new Track(part, property, curves));
        return this;
    }

    /// <summary>Calls code at a time of the clip, with the object that it plays on.</summary>
    public Clip Call(float time, Action<SceneObject> action)
    {
        m_Calls.Add((time, action));
        return this;
    }

    /// <summary>Makes the calls between two times, the second included, in whichever direction.</summary>
    internal void MakeCalls(float from, float to, SceneObject target, FaultLog faults)
    {
        foreach (var (time, call) in m_Calls)
        {
            if (from < to ? time <= from || time > to : time >= from || time < to) continue;
            try
            {
                call(target);
            }
            catch (Exception cause)
            {
                faults.Report($"A call of the clip {name} failed on {target}", cause);
            }
        }
    }

    internal sealed class Track(string part, ClipProperty property, AnimationCurve[] curves)
    {
        public string Part => part;

        public void Apply(SceneObject target, float time, float weight)
        {
            var value = Vector4.Zero;
            for (var i = 0; i < curves.Length; i++) value[i] = curves[i].Evaluate(time);
            property.Apply(target, value, weight);
        }
    }
}
