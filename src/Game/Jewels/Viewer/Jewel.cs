using System.Numerics;
using Starveil.Menus;
using Starveil.Ui;
using RotatorMode = Starveil.Jewels.JewelRotator.RotatorMode;

namespace Starveil.Jewels;

/// <summary>A jewel on the screen: which of its steps are finished, what looks its parts have, and how it is turned.</summary>
public sealed partial class Jewel : Component
{
    private const float SecondsOfZoom = 0.25f, SecondsOfSlowZoom = 0.5f, SecondsToReturn = 1, SecondsToMeet = 0.9f, FarZoom = -0.5f;

    // Round jewels turn all around. Others only sway, because they have no back to show.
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

    /// <summary>One step of making the jewel.</summary>
    /// <param name="m_Description">The task, such as "Set the stones".</param>
    /// <param name="m_CraftingTaskPos">Where the tag of the step is around the jewel: -1 to 1, from the middle to the right and up.</param>
    public sealed record JewelStep(int m_Id, TextReference m_Description, Vector2 m_CraftingTaskPos);

    /// <summary>How the jewel is turned and zoomed.</summary>
    /// <param name="m_InitialRotationY">The pitch from which the jewel is seen, in degrees above the floor.</param>
    /// <param name="m_InitialRotationX">The angles at which the jewel may come to rest. It turns to the nearest one.</param>
    public sealed record RoatatorParameters(float m_InitialRotationY, IReadOnlyList<float> m_InitialRotationX)
    {
        public float m_InitialZoom { get; init; }

        /// <summary>The angles for working on the jewel, which show its front.</summary>
        public IReadOnlyList<float> m_CraftClosestAngleX { get; init; } = [0];

        public float m_CraftZoom { get; init; } = 0.1f;
    }

    public IReadOnlyList<JewelStep> m_Components { get; }
    public RoatatorParameters m_RotationParameters { get; }
    public JewelRotator m_Rotator { get; }

    private static ViewerUIHandler? Viewer => MenusScreenManager.Instance?.m_ViewerController.m_ViewerHandler;

    /// <summary>Whether the player is choosing looks for the jewel.</summary>
    private static bool IsDressed => Viewer?.m_Status == ViewerUIHandler.ViewerMode.CUSTOMIZATION;

    /// <summary>
    /// Whether the player is crafting the jewel or choosing looks for it. There are panels around it then, and its front must be visible.
    /// </summary>
    private static bool IsWorkedOn => IsDressed || MenusScreenManager.CraftingPopup != null;

    /// <summary>The 3D model; null until it is loaded, and without a window.</summary>
    internal JewelModel? Model { get; private set; }

    /// <summary>Increases whenever the jewel looks different, so that a cached picture can be checked.</summary>
    internal int Changes { get; private set; }

    /// <summary>Returns a template that makes a new jewel from the recipe each time.</summary>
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

    /// <summary>Whether a step is being made, which <see cref="StepMaking"/> shows in place of the viewer.</summary>
    internal bool m_IsInAnimation { get; set; }

    /// <summary>Whether the stand is drawn. Only developers hide it.</summary>
    internal bool HasStand { get; private set; } = true;

    /// <summary>False if <see cref="EnableMeshRenderers"/> has hidden the jewel.</summary>
    public bool IsJewelShown() => m_IsShown;

    public void EnableMeshRenderers(bool isShown) => m_IsShown = isShown;

    /// <summary>Builds the 3D model, which takes a moment. Does nothing without a window.</summary>
    public IEnumerator LoadShape()
    {
        if (World.Stage == null) yield break;
        var shape = JewelLibrary.Prepare(m_Recipe);
        yield return shape;
        Model = shape.Result();
    }

    /// <summary>Prepares the jewel for the screen, standing still.</summary>
    public void SetupJewel()
    {
        m_Rotator.Initialize(m_RotationParameters.m_InitialZoom, RotatorMode.BLOCKED);
        SubscribeToResolutionScale();
    }

    /// <summary>Turns the jewel to where it looks its best.</summary>
    public void SetDefaultRotation(bool instant, Action? onDone = null) =>
        m_Rotator.SetSnapMode(m_RotationParameters.m_InitialRotationY, m_RotationParameters.m_InitialRotationX, instant, onDone);

    /// <summary>Lets the jewel turn slowly to show all sides worth seeing, until it comes to rest.</summary>
    public void ShowAround()
    {
        (m_Rotator.m_IdleAutoRotateVelocityDefault, m_Rotator.m_IdleAutoRotateReach) =
            Showcase.IsRound(m_Recipe.Kind) ? (DegreesPerSecondOfShow, 180) : (DegreesPerSecondOfSway, ReachOfSway);
        m_Rotator.SetIdleMode();
        StartReturn();
    }

    /// <summary>Shows the jewel from all sides worth seeing, once. Nothing else can turn it meanwhile.</summary>
    public void Celebrate(float seconds, Action onDone)
    {
        if (Showcase.IsRound(m_Recipe.Kind)) m_Rotator.RotateYAxis(-360, seconds, onDone, Ease.IN_OUT_SINE);
        else m_Rotator.SwayYAxis(ReachOfSway, seconds, onDone);
    }

    /// <summary>Shows the jewel as the player has it: finished steps as made, the others as dreams, and each part in its chosen look.</summary>
    public void SetJewelToCurrentState(JewelData data)
    {
        ShowSteps(data);
        for (var option = 0; option < m_Recipe.Options.Count; option++)
            SetJewelCustomization(option, data.GetJewelCustomizationData(option).equippedIdx);
    }

    /// <summary>
    /// Shows which steps are finished and leaves the looks as they are, even if they are only a preview. Jewels that the player got ready-made count
    /// as finished.
    /// </summary>
    public void ShowSteps(JewelData data)
    {
        Model?.Show(step => data.IsCompleted() || data.steps.Contains(step));
        Changes++;
    }

    /// <summary>Gives the parts of an option one of its looks, or their default look if there is no choice.</summary>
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

    /// <summary>Turns the front of the jewel to the player and, if wanted, zooms in.</summary>
    public IEnumerator OnCustomJewelViewPoint(RotatorMode after, bool applyZoom, bool instant)
    {
        m_Rotator.SetSnapMode(after, m_RotationParameters.m_InitialRotationY, m_RotationParameters.m_CraftClosestAngleX, instant, onCompleted: null);
        if (applyZoom) yield return m_Rotator.AnimateZoom(m_RotationParameters.m_CraftZoom, SecondsOfZoom, instant);
    }

    /// <summary>Turns the front of the jewel to the player for the next crafting step.</summary>
    /// <param name="stop">Whether the player may turn the jewel afterwards.</param>
    public void SetCraftRotatorOnCraftOpen(bool applyZoom, bool instant, bool stop) =>
        StartRoutine(OnCustomJewelViewPoint(stop ? RotatorMode.STOPPED : RotatorMode.BLOCKED, applyZoom, instant));

    /// <summary>Turns the front of the jewel to the player, who is going to choose looks for it.</summary>
    public void SetRotatorOnCustomizationOpen(bool instant = true) =>
        StartRoutine(OnCustomJewelViewPoint(RotatorMode.STOPPED, applyZoom: true, instant));

    public void ResetZoom() => StartRoutine(m_Rotator.AnimateZoom(m_RotationParameters.m_InitialZoom, SecondsOfZoom, instant: false));

    /// <summary>Zooms in on the jewel from afar, as the player enters the gallery.</summary>
    public IEnumerator ShowGalleryEntranceAnimation()
    {
        yield return m_Rotator.AnimateZoom(FarZoom, 0, instant: true);
        yield return m_Rotator.AnimateZoom(m_RotationParameters.m_InitialZoom, SecondsToMeet, instant: false);
    }

    private void OnRotatorDragBegan()
    {
        m_Return?.Stop();
        m_Rotator.SetNextMode(RotatorMode.IDLE);
        // A turning jewel needs more room.
        if (IsDressed) StartRoutine(m_Rotator.AnimateZoom(m_RotationParameters.m_InitialZoom, SecondsOfSlowZoom, instant: false));
        if (Viewer is not { InScreenshotMode: true }) MenusScreenManager.Instance?.OnJewelRotateFadeOut();
    }

    private void OnRotatorDragEnded()
    {
        // In photo mode, the jewel stays the way that the player has turned it.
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
        // A level may have opened during the drag, and hidden the jewel.
        if (IsActive) m_Return = StartRoutine(ReturnToViewPointAfterDrag());
    }

    /// <summary>
    /// Brings the panels back when the player has looked at the jewel that they work on. Any other jewel is turned to where it looks good, after it
    /// has come to rest.
    /// </summary>
    private IEnumerator ReturnToViewPointAfterDrag()
    {
        if (!IsWorkedOn) yield return Wait.Until(() => !m_Rotator.IsMoving);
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
