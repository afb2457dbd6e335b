using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Jewels;

/// <summary>What the viewer shows about a finished jewel: its certificate, its dates, and how it is made.</summary>
public sealed partial class JewelSceneManager
{
    /// <summary>Shows again how the whole jewel is made.</summary>
    public void OnVideoButtonClicked()
    {
        if (GetActiveJewel() is { } jewel && !m_Crafting.IsHeld) StartRoutine(PlayAllAnimationsRoutine(jewel));
    }

    public void OpenCertificateVisorPopup()
    {
        if (GetActiveJewel() is not { } jewel) return;
        var (definition, data) = (m_JewelViewManager.GetJewelDataDef()!, m_JewelViewManager.GetJewelData()!);
        Managers.m_PopupManager.PushPopup(PopupType.CERTIFICATE_VISOR,
            onSetup: popup => popup.GetComponent<PopupCertificateVisorHandler>()!.Setup(definition, jewel, data));
    }

    /// <summary>Shows when the player finished the jewel, and since when they have owned it.</summary>
    public void OnStatsButtonClicked()
    {
        if (m_JewelViewManager.GetJewelData() is not { } jewel) return;
        List<string> lines = [];
        if (jewel.completionDate is { } finished) lines.Add($"{JewelTexts.FinishedOn}\n<b>{finished.LocalDateTime:d}</b>");
        if (jewel.collectibleData is { } collectible) lines.Add(Texts.Fill(LocalizedTexts.OwnedDate, $"{collectible.mintDate.LocalDateTime:d}"));
        GameUtils.ShowConfirmationPopup(JewelTexts.Statistics, string.Join("\n\n", lines), null, null, showConfirm: false, showCancel: false);
    }

    private IEnumerator PlayAllAnimationsRoutine(Jewel jewel)
    {
        using var making = m_Crafting.Take(nameof(PlayAllAnimationsRoutine));
        var stage = m_JewelViewManager.m_Scenery.m_Making;
        m_ViewerHandler.SetInterfaceShown(false);
        try
        {
            yield return ShowMaking(jewel, () => stage.PrepareAll(jewel), stage.PlayAll(jewel));
        }
        finally
        {
            m_ViewerHandler.SetInterfaceShown(true);
        }
    }
}
