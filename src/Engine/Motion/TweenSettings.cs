namespace Starveil.Engine;

/// <summary>Settings for every kind of tween, to be chained after its creation.</summary>
public static class TweenSettings
{
    /// <summary>Waits before the first round.</summary>
    public static T Delay<T>(this T tween, float seconds) where T : Tween
    {
        tween.DelaySeconds = seconds;
        return tween;
    }

    /// <summary>Plays several rounds; -1 never ends.</summary>
    public static T Loop<T>(this T tween, int rounds, LoopMode mode = LoopMode.RESTART) where T : Tween
    {
        tween.Rounds = rounds;
        tween.LoopMode = mode;
        return tween;
    }

    /// <summary>Runs in real time, even while game time is stopped.</summary>
    public static T InRealTime<T>(this T tween) where T : Tween
    {
        tween.IsInRealTime = true;
        return tween;
    }

    public static T OnFinished<T>(this T tween, Action action) where T : Tween
    {
        tween.Finished += action;
        return tween;
    }

    /// <summary>Ends all running tweens of an object.</summary>
    public static void KillTweens(this SceneObject owner, bool complete = false) => owner.World?.Tweens.Kill(owner, complete);
}
