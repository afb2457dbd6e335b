namespace Starveil.Engine;

/// <summary>
/// An authored animation of an object and the parts below it. The <see cref="ClipPlayer"/>s of any number of objects can share
/// one clip. Times are in seconds.
/// </summary>
public sealed class Clip(string name, float length, bool loops = false)
{
    private readonly List<Track> m_Tracks = [];
    private readonly List<(float Time, Action<SceneObject> Call)> m_Calls = [];

    public string Name => name;
    public float Length { get; } = length > 0 ? length : throw new ArgumentOutOfRangeException(nameof(length), length, "A clip must have a duration.");
    public bool Loops => loops;

    internal IReadOnlyList<Track> Tracks => m_Tracks;

    /// <summary>Animates a property of the object itself, with one curve for each of the property's numbers.</summary>
    public Clip Move(ClipProperty property, params AnimationCurve[] curves) => Move("", property, curves);

    /// <summary>Animates a property of the part with this name, with one curve for each of the property's numbers.</summary>
    public Clip Move(string part, ClipProperty property, params AnimationCurve[] curves)
    {
        m_Tracks.Add(new Track(part, property, curves));
        return this;
    }

    /// <summary>Calls an action at a time of the clip, with the object that the clip plays on.</summary>
    public Clip Call(float time, Action<SceneObject> action)
    {
        m_Calls.Add((time, action));
        return this;
    }

    /// <summary>Makes the calls after one time, up to and including another, which may be earlier.</summary>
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
                faults.Report($"A callback of the clip {name} failed on {target}", cause);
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
