using System.Numerics;
using Starveil.Menus;
using Starveil.Ui;
using RotatorMode = Starveil.Jewels.JewelRotator.RotatorMode;

namespace Starveil.Jewels;

/// <summary>A jewel that the player looks at: what of it is made, what its parts wear, and how it is turned.</summary>
public sealed partial class Jewel : Component
{
    private const float SecondsOfZoom = 0.25f, SecondsOfSlowZoom = 0.5f, SecondsToReturn = 1, SecondsToMeet = 0.9f, FarZoom = -0.5f;

    // All around, or to and fro if it has no back to show.
    private const float DegreesPerSecondOfShow = 26, DegreesPerSecondOfSway = 16, ReachOfSway = 26;

    private readonly JewelRecipe m_Recipe;
    private bool m_IsShown = true;
    private Routine? m_Return;

    private Jewel(JewelRecipe recipe)
    {
        m_Recipe = recipe;
        m_RotationParameters = new(Showcase.RestingPitch(recipe.Kind), Showcase.GoodTurns(recipe.Kind));
        m_Parts = recipe.Slots.ConvertAll(ToPart);
        m_Components = recipe.Steps.ConvertAll(step =>
            new JewelStep(step.Id, new TextReference($"JEWELRY/STEPS/TID_JEWEL_{recipe.Id}_{step.Id}", step.Task ?? ""), step.At));
        m_Rotator = new JewelRotator
        {
            m_IdleAdjustPitchAngle = m_RotationParameters.m_InitialRotationY,
            OnBeginDragEvent = OnRotatorDragBegan,
            OnEndDragEvent = OnRotatorDragEnded,
        };
    }

    /// <summary>One step of its making.</summary>
    /// <param name="m_Description">The task, such as "Set the stones".</param>
    /// <param name="m_CraftingTaskPos">Where its card lies around the jewel: -1 to 1, from the middle to the right and up.</param>
    public sealed record JewelStep(int m_Id, TextReference m_Description, Vector2 m_CraftingTaskPos);

    /// <summary>From where it is looked at.</summary>
    /// <param name="m_InitialRotationY">How far above the floor, in degrees.</param>
    /// <param name="m_InitialRotationX">The turns among which it comes to rest at the nearest.</param>
    public sealed record RoatatorParameters(float m_InitialRotationY, IReadOnlyList<float> m_InitialRotationX)
    {
        public float m_InitialZoom { get; init; }

        /// <summary>The front, where the work is done.</summary>
        public IReadOnlyList<float> m_CraftClosestAngleX { get; init; } = [0];

        public float m_CraftZoom { get; init; } = 0.1f;
    }

    public IReadOnlyList<JewelStep> m_Components { get; }
    public RoatatorParameters m_RotationParameters { get; }
    public JewelRotator m_Rotator { get; }

    private static ViewerUIHandler? Viewer => MenusScreenManager.Instance?.m_ViewerController.m_ViewerHandler;

    /// <summary>The player chooses looks for it.</summary>
    private static bool IsDressed => Viewer?.m_Status == ViewerUIHandler.ViewerMode.CUSTOMIZATION;

    /// <summary>Its front is needed, and panels lie around it.</summary>
    private static bool IsWorkedOn => IsDressed || MenusScreenManager.CraftingPopup != null;

    /// <summary>Its shape; null without a window.</summary>
    internal JewelModel? Model { get; private set; }

    /// <summary>Grows whenever it looks different, for whoever keeps a picture of it.</summary>
    internal int Changes { get; private set; }

    /// <summary>Makes the jewel of a recipe, each time a new one.</summary>
    public static Template<Jewel> FindTemplate(int id)
    {
        var recipe = JewelLibrary.FindRecipe(id);
        return new Template<Jewel>(() =>
        {
            var owner = new SceneObject { Name = recipe.Name };
            var jewel = owner.AddComponent(new Jewel(recipe));
            owner.AddComponent(jewel.m_Rotator);
            return jewel;
        });
    }

    /// <summary>A step of it is being made, which is to be seen elsewhere.</summary>
    internal bool m_IsInAnimation { get; set; }

    /// <summary>Only developers look at it without.</summary>
    internal bool HasStand { get; private set; } = true;

    /// <summary>It is not hidden by <see cref="EnableMeshRenderers"/>.</summary>
    public bool IsJewelShown() => m_IsShown;

    public void EnableMeshRenderers(bool isShown) => m_IsShown = isShown;

    /// <summary>Gives it its shape, which takes a moment. Without a window it needs none.</summary>
    public IEnumerator LoadShape()
    {
        if (World.Stage == null) yield break;
        var shape = JewelLibrary.Prepare(m_Recipe);
        yield return shape;
        Model = shape.Result();
    }

    /// <summary>Gets it ready to be looked at, standing still.</summary>
    public void SetupJewel()
    {
        m_Rotator.Initialize(m_RotationParameters.m_InitialZoom, RotatorMode.BLOCKED);
        SubscribeToResolutionScale();
    }

    /// <summary>Turns it the way it looks best.</summary>
    public void SetDefaultRotation(bool instant, Action? onDone = null) =>
        m_Rotator.SetSnapMode(m_RotationParameters.m_InitialRotationY, m_RotationParameters.m_InitialRotationX, instant, onDone);

    /// <summary>Lets it show itself from all sides worth seeing until it comes to rest.</summary>
    public void ShowAround()
    {
        (m_Rotator.m_IdleAutoRotateVelocityDefault, m_Rotator.m_IdleAutoRotateReach) =
            Showcase.IsRound(m_Recipe.Kind) ? (DegreesPerSecondOfShow, 180) : (DegreesPerSecondOfSway, ReachOfSway);
        m_Rotator.SetIdleMode();
        StartReturn();
    }

    /// <summary>
    /// Shows what the player has made of it: finished steps as they are, the others as dreams, and each part in the look that it wears.
    /// </summary>
    public void SetJewelToCurrentState(JewelData data)
    {
        ShowSteps(data);
        for (var option = 0; option < m_Recipe.Options.Count; option++)
            SetJewelCustomization(option, data.GetJewelCustomizationData(option).equippedIdx);
    }

    /// <summary>
    /// Shows which steps are finished, in the looks that the jewel wears already, although they may only be tried on. Jewels that come ready made
    /// have no steps to finish.
    /// </summary>
    public void ShowSteps(JewelData data)
    {
        Model?.Show(step => data.IsCompleted() || data.steps.Contains(step));
        Changes++;
    }

    /// <summary>Gives the parts of an option one of its choices, or without one their own look.</summary>
    public void SetJewelCustomization(int optionIndex, int? choiceIndex = null)
    {
        if (m_Recipe.Options.ElementAtOrDefault(optionIndex) is not { } option)
        {
            Log.Error("Invalid part idx.", withStackTrace: true);
            return;
        }
        var look = choiceIndex is { } choice ? option.Others.ElementAtOrDefault(choice) : option.Look;
        if (look == null)
        {
            Log.Error("Invalid customization idx.", withStackTrace: true);
            return;
        }
        Model?.Wear(option.Slots, look.Name);
        Changes++;
    }

    /// <summary>Turns it to where the work is done and, if wanted, comes closer.</summary>
    public IEnumerator OnCustomJewelViewPoint(RotatorMode after, bool applyZoom, bool instant)
    {
        m_Rotator.SetSnapMode(after, m_RotationParameters.m_InitialRotationY, m_RotationParameters.m_CraftClosestAngleX, instant, onCompleted: null);
        if (applyZoom) yield return m_Rotator.AnimateZoom(m_RotationParameters.m_CraftZoom, SecondsOfZoom, instant);
    }

    /// <summary>Turns it to where the next crafting step is made.</summary>
    /// <param name="stop">The player may turn it afterwards.</param>
    public void SetCraftRotatorOnCraftOpen(bool applyZoom, bool instant, bool stop) =>
        StartRoutine(OnCustomJewelViewPoint(stop ? RotatorMode.STOPPED : RotatorMode.BLOCKED, applyZoom, instant));

    /// <summary>Shows its front to whoever chooses looks for it.</summary>
    public void SetRotatorOnCustomizationOpen(bool instant = true) =>
        StartRoutine(OnCustomJewelViewPoint(RotatorMode.STOPPED, applyZoom: true, instant));

    public void ResetZoom() => StartRoutine(m_Rotator.AnimateZoom(m_RotationParameters.m_InitialZoom, SecondsOfZoom, instant: false));

    /// <summary>Comes to meet whoever enters the gallery.</summary>
    public IEnumerator ShowGalleryEntranceAnimation()
    {
        yield return m_Rotator.AnimateZoom(FarZoom, 0, instant: true);
        yield return m_Rotator.AnimateZoom(m_RotationParameters.m_InitialZoom, SecondsToMeet, instant: false);
    }

    private void OnRotatorDragBegan()
    {
        m_Return?.Stop();
        m_Rotator.SetNextMode(RotatorMode.IDLE);
        // What turns needs more room.
        if (IsDressed) StartRoutine(m_Rotator.AnimateZoom(m_RotationParameters.m_InitialZoom, SecondsOfSlowZoom, instant: false));
        if (Viewer is not { InScreenshotMode: true }) MenusScreenManager.Instance?.OnJewelRotateFadeOut();
    }

    private void OnRotatorDragEnded()
    {
        // Whoever takes a photograph decides how it stands.
        if (Viewer is { InScreenshotMode: true })
        {
            m_Rotator.SetStoppedMode();
            return;
        }
        if (!IsWorkedOn) MenusScreenManager.Instance?.OnJewelStopRotateFadeIn();
        StartReturn();
    }

    private void StartReturn()
    {
        m_Return?.Stop();
        // A level may have taken the screen under the player's finger.
        if (IsActive) m_Return = StartRoutine(ReturnToViewPointAfterDrag());
    }

    /// <summary>Lets the jewel swing out and the player look at it, then turns it to where it looks good, or to where the work goes on.</summary>
    private IEnumerator ReturnToViewPointAfterDrag()
    {
        yield return Wait.Until(() => !m_Rotator.IsMoving);
        yield return Wait.Seconds(SecondsToReturn);
        if (!IsWorkedOn)
        {
            SetDefaultRotation(instant: false);
            yield break;
        }
        MenusScreenManager.Instance?.OnJewelStopRotateFadeIn();
        if (IsDressed) yield return m_Rotator.AnimateZoom(m_RotationParameters.m_CraftZoom, SecondsOfSlowZoom, instant: false);
    }

    protected override void OnDestroyed()
    {
        UnsubscribeFromResolutionScale();
        Model?.Dispose();
    }
}
